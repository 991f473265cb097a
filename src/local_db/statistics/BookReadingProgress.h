#pragma once

#include "data_model/children/BookUserData.h"
#include "data_model/results/BookReadingData.h"

// How far a child is through a book. It is read once as many pages were visited as it has, and not too fast.
namespace BookReadingProgress {

struct ProgressData {
    std::vector<int> pagesVisited;
    float timeSpent = 0;  // seconds
};

float Get(const Model::Book& book, const ProgressData& data);  // from 0 to 1

ProgressData MakeProgressData(const Model::BookUserData& data);

// The record, if any, with one more reading.
Model::BookUserData AddReadingData(const Model::BookUserData* data, const Model::BookReadingData& reading);

}  // namespace BookReadingProgress
