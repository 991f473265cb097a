#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// What a child has won at the end of a book.
struct BookRewards : UIModelOf<BookRewards> {
    PROPERTY(bool, hasBadge);
    PROPERTY(std::string, badgeTitle);
    PROPERTY(std::string, bookTotalCount);  // no query sets it
    PROPERTY(DynamicImage, badgeImage);
    PROPERTY(bool, hasPlaylistBadge);
    PROPERTY(std::string, playlistBadgeTitle);
    PROPERTY(DynamicImage, playlistBadgeImage);
    PROPERTY(std::string, earnedTokens);  // "20x"
    PROPERTY(bool, alreadyClaimed);
    PROPERTY(bool, rewardsShown);
    PROPERTY(bool, rewardsShownPlaylist);
    PROPERTY(Vec2, youMayAlsoLikePosition);  // no query sets it
    PROPERTY(bool, letsPracticeShown);       // no query sets it
    PROPERTY(bool, letsReadShown);           // no query sets it
    PROPERTY(std::string, bookSeriesId);
    PROPERTY(std::string, bookPlaylistsId);
};

}  // namespace ScreenModel
