#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

// What to read next. Rows: `ShelfBook`.
struct BookRecommend : UIModelOf<BookRecommend> {
    PROPERTY(std::string, targetBookId);
    PROPERTY(std::string, header);
};

// Its only row, if any, is the next book.
struct BookRecommendSeries : UIModelOf<BookRecommendSeries> {
    PROPERTY(std::string, bookSeriesId);
    PROPERTY(bool, hasNextBookInSeries);
    PROPERTY(std::string, nextBookId);
};

// Its only row, if any, is the next book.
struct BookRecommendPlaylists : UIModelOf<BookRecommendPlaylists> {
    PROPERTY(std::string, bookPlaylistsId);
    PROPERTY(bool, hasNextBookInPlaylists);
    PROPERTY(std::string, nextBookId);
};

}  // namespace ScreenModel
