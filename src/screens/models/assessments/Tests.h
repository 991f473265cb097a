#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

// The card of a comprehension test.
struct Test : UIModelOf<Test> {
    PROPERTY(std::string, title);
    PROPERTY(std::string, id);
    PROPERTY(std::string, type);
    PROPERTY(std::string, resultPercentage);
    PROPERTY(float, resultPercentageFill);
    PROPERTY(bool, isResultPerfect);
    PROPERTY(bool, isResultYellow);
    PROPERTY(bool, isResultRed);
    PROPERTY(std::string, exp);  // the deadline
    PROPERTY(std::string, timeOfCompletion);
    PROPERTY(bool, isDueDateRed);
    PROPERTY(bool, isDueDateGreen);
    PROPERTY(bool, isDueDateYellow);
    PROPERTY(bool, isPlaceholder);  // stands between those to take and the finished ones
    PROPERTY(bool, isTestReady);    // finished
    PROPERTY(bool, isTestAllowedToReview);
};

// Rows: `Test`.
struct Tests : UIModelOf<Tests> {
    PROPERTY(bool, hasTests);
    PROPERTY(bool, hasTestsToTake);
    PROPERTY(bool, hasFinishedTests);
    PROPERTY(bool, childAndHasTestsOrLexile);
};

}  // namespace ScreenModel
