/*
 * Holds what a screen shows of one book as flat properties, ready for display: numbers mostly
 * arrive as finished text, and choices of look as separate flags. Nothing is worked out here, so
 * whoever fills the model must keep properties that belong together in step.
 */
#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// All that is told of a book before it is opened.
struct BookDetails : UIModelOf<BookDetails> {
    PROPERTY(std::string, id);
    PROPERTY(std::string, title);
    PROPERTY(std::string, description);
    PROPERTY(bool, isFavourite);
    PROPERTY(bool, isReadLater);
    PROPERTY(std::string, author);
    PROPERTY(std::string, illustratorName);
    PROPERTY(std::string, credits);         // both, as one line
    PROPERTY(std::string, taxonomyTitle1);  // two lines of facts, a name and its terms; no query sets them
    PROPERTY(std::string, taxonomyTerms1);
    PROPERTY(std::string, taxonomyTitle2);
    PROPERTY(std::string, taxonomyTerms2);
    PROPERTY(DynamicImage, coverImage);
    PROPERTY(bool, hasLearningMaterial);  // for teachers
    PROPERTY(std::string, learningMaterialLink);
    PROPERTY(bool, hasBadge);
    PROPERTY(std::string, badgeTitle);
    PROPERTY(bool, badgeClaimed);
    PROPERTY(DynamicImage, badgeImage);
    PROPERTY(bool, hasAssignedSign);
    PROPERTY(bool, hasReadSign);
    PROPERTY(bool, readable);  // always
    PROPERTY(Color, levelColor);
    PROPERTY(std::string, level);
    PROPERTY(std::string, lexileLevel);  // "650L"
    // Not derived from the text above it: a level set without its flag still counts as absent. The
    // same goes for the other flags of this kind.
    PROPERTY(bool, hasLexileLevel);
    PROPERTY(std::string, cefrLevel);
    PROPERTY(bool, hasCefrLevel);
    PROPERTY(std::string, readTime);  // "01:35"
    PROPERTY(bool, hasReadTime);
    PROPERTY(std::string, experiencePoints);
    PROPERTY(std::string, avgRating);
    PROPERTY(bool, hasSuccessRate);
    PROPERTY(std::string, successRate);
    // The rate as a number beside its text; changing one does not change the other.
    PROPERTY(float, successRateFill);
    // Nothing here stops two of these three from being true at once, so set them together.
    PROPERTY(bool, showSuccessAsStar);
    PROPERTY(bool, showSuccessAsBlue);
    PROPERTY(bool, showSuccessAsRed);
    PROPERTY(bool, hasAssignedDaysDeadline);
    PROPERTY(std::string, assignedDaysDeadline);
    // Three flags for one state, again to be set together.
    PROPERTY(bool, deadlineDistant);
    PROPERTY(bool, deadlineNear);
    PROPERTY(bool, deadlineLate);
    PROPERTY(std::string, bookSeriesId);
    PROPERTY(std::string, bookPlaylistsId);
    PROPERTY(bool, isFree);  // no query sets it
};

}  // namespace ScreenModel
