#pragma once

#include "screens/models/library/ShelfBook.h"

// The tiles of all lists of books, with the signs of the active user. A record draws one of the cover shapes
// that it has a picture for, and keeps it; `onlyRectPicture` asks for the square one.
namespace Query {

std::shared_ptr<ScreenModel::ShelfBook> ConvertBookToShelfBook(const Record<Model::Book>& book,
                                                               bool onlyRectPicture = false);
std::shared_ptr<ScreenModel::ShelfBookVariantSeries> ConvertBookSeriesCahceItemToShelfBook(
    const Record<BookSeriesCacheItem>& series, bool onlyRectPicture = false);
std::shared_ptr<ScreenModel::ShelfBookVariantPlaylists> ConvertBookPlaylistsCahceItemToShelfBook(
    const Record<BookPlaylistsCacheItem>& playlist, bool onlyRectPicture = false);

// One tile for each, in their order.
void AddShelfBooks(UIModel::Items& target, const Records<Model::Book>& books, bool onlyRectPicture = false);
void AddShelfBookSeriesCaches(UIModel::Items& target, const Records<BookSeriesCacheItem>& series);
void AddShelfBookPlaylistsCaches(UIModel::Items& target, const Records<BookPlaylistsCacheItem>& playlists);

// The square cover. Without a connection any other shape will do that was seen before.
DynamicImage GetCoverImage(const Model::Book& book);

// The height of a cell whose picture keeps the proportions of `width` and `height` inside a margin.
float GetCoverHeight(float width, float height, float margin);

}  // namespace Query
