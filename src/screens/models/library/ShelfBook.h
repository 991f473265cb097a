#pragma once

#include "data_model/Record.h"
#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace Model {
struct Book;
}
struct BookPlaylistsCacheItem;
struct BookSeriesCacheItem;

namespace ScreenModel {

// The tile of a book.
struct ShelfBook : UIModelOf<ShelfBook> {
    PROPERTY(std::string, id);
    PROPERTY(std::string, title);
    PROPERTY(DynamicImage, coverImage);
    PROPERTY(bool, isFaded);  // no query sets it
    PROPERTY(bool, hasAssignedSign);
    PROPERTY(bool, hasReadSign);
    PROPERTY(bool, hasNewSign);
    PROPERTY(bool, hasLearningMaterial);
    PROPERTY(bool, readable);
    PROPERTY(bool, favourite);
    PROPERTY(float, progress);  // 0 to 1
    PROPERTY(bool, inProgress);
    PROPERTY(float, customCoverHeight);
    PROPERTY(float, customCoverWidth);
    PROPERTY(float, originalCoverHeight);  // without the pile of a series or playlist
    PROPERTY(float, customGradientHeight);
    PROPERTY(std::string, publishedDate);
    PROPERTY(bool, hasSuccessRate);
    PROPERTY(std::string, successRate);  // per cent, without the sign
    PROPERTY(float, successRateFill);
    PROPERTY(bool, showSuccessAsStar);
    PROPERTY(bool, showSuccessAsBlue);
    PROPERTY(bool, showSuccessAsRed);
    PROPERTY(std::string, assignedDaysRemaining);  // "3d"
    PROPERTY(std::string, assignedDaysDeadline);   // "Mar. 05."
    PROPERTY(bool, deadlineDistant);
    PROPERTY(bool, deadlineNear);
    PROPERTY(bool, deadlineLate);
    PROPERTY(bool, isSeries);
    PROPERTY(bool, isPlaylists);
    PROPERTY(bool, outlined);  // the next to read in its series or playlist
    PROPERTY(int, pathType);   // the piece of a playlist's path that leads to it; -1 for none

    Record<Model::Book> plainBookModel;  // to sort by
};

struct ShelfBookVariantSeries : UIModelOf<ShelfBookVariantSeries, ShelfBook> {
    Record<BookSeriesCacheItem> bookSeriesItem;
};

struct ShelfBookVariantPlaylists : UIModelOf<ShelfBookVariantPlaylists, ShelfBook> {
    Record<BookPlaylistsCacheItem> bookPlaylistsItem;
};

}  // namespace ScreenModel
