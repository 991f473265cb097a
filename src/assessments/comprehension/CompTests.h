#pragma once

#include "data_model/Record.h"
#include "data_model/children/CompTest.h"
#include "screens/framework/pictures/DynamicImage.h"

// What the list, the form and the review know of comprehension tests. One without questions is no test.
namespace CompTests {

Records<Model::CompTest> GetAll(const std::string& childId);
Record<Model::CompTest> Find(const std::string& testId);  // of the active child, or the one on the dashboard

std::string GetTitle(const Model::CompTest& test);         // that of its playlist, in the app's language
int GetRightIndex(const Model::CompQuestion& question);    // -1 when the answer is none of the options
int GetScore(const Model::CompTest& test);                 // per cent of its answers; 0 without any
std::vector<int> GetBookIds(const Model::CompTest& test);  // each once, in the order of the questions
DynamicImage GetCover(int bookId);

}  // namespace CompTests
