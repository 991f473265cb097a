#pragma once

#include <string>

#include "data_model/children/BookUserData.h"

// What is known of a child and a book.
Record<Model::BookUserData> FindBookUserData(const std::string& bookId, const std::string& childId);

// A record to be changed and saved: a copy of what is known, or a new one with nothing but the two ids.
Model::BookUserData CopyBookUserData(const std::string& bookId, const std::string& childId);

// Each turns a mark of the active child on or off. Nothing happens for anyone else, or for an unknown book.
void SwapFavourite(const std::string& bookId);
void SwapReadLater(const std::string& bookId);
