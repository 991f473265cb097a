#pragma once

#include <string>

#include "data_model/catalogue/Book.h"

// Books that resemble one, closest first, and in a new random order among equals at each call. For an
// unknown book any will do.
namespace SimilarBooks {

// The book that it features, then those of its level that share a topic, a genre, or nothing more.
Records<Model::Book> Find(const std::string& bookId, int limit);

// After a book was read: also its related books, and by the active child's own level and interests.
Records<Model::Book> FindForReader(const std::string& bookId, int limit);

// What the recommendation service has named, if it was asked.
Records<Model::Book> FindRecommended(const std::string& bookId, int limit);

}  // namespace SimilarBooks
