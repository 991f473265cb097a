#pragma once

#include "data_model/catalogue/Book.h"
#include "screens/models/library/Shelf.h"

// The titled shelves that tabs and rows are made of, each for the active user. One that doesn't apply to this
// user keeps its title and has no tiles.
namespace Query {

using ShelfPointer = std::shared_ptr<ScreenModel::Shelf>;

ShelfPointer MakeShelf(const Records<Model::Book>& books, std::string title = "");

ShelfPointer GetRecommendedBooksShelf();                  // by the child's grown-ups
ShelfPointer GetRecommendedCountedBooksShelf(int limit);  // by the child's topics, else by chance
ShelfPointer GetAssignedBooksShelf();                     // books and playlists, with their deadlines
ShelfPointer GetAvailableOfflineBooksShelf();
ShelfPointer GetFavouriteBooksShelf();  // a grown-up sees those of the dashboard's child
ShelfPointer GetReadLaterBooksShelf();
ShelfPointer GetContinueBooksShelf();
ShelfPointer GetInterestedTopicShelf(const std::string& topicId);  // of all levels

// Only one that has tiles.
void AddShelf(ScreenModel::ScreenShelves& screen, ShelfPointer shelf);
// Only to one that has none.
ShelfPointer ApplyNoBookText(ShelfPointer shelf, std::string noBookText);

}  // namespace Query
