#pragma once

#include "screens/framework/UIModel.h"
#include "screens/framework/pictures/DynamicImage.h"

namespace ScreenModel {

// A question with the child's answer and the right one.
struct AICompTestReviewQAItem : UIModelOf<AICompTestReviewQAItem> {
    PROPERTY(std::string, question);
    PROPERTY(std::string, userAnswer);
    PROPERTY(int, userAnswerIndex);
    PROPERTY(std::string, correctAnswer);
    PROPERTY(int, correctAnswerIndex);  // -1 when the answer is none of the options
    PROPERTY(bool, isCorrect);
    PROPERTY(std::string, optionA);
    PROPERTY(std::string, optionB);
    PROPERTY(std::string, optionC);
    PROPERTY(std::string, optionD);
    PROPERTY(bool, isSelectedOptionA);
    PROPERTY(bool, isSelectedOptionB);
    PROPERTY(bool, isSelectedOptionC);
    PROPERTY(bool, isSelectedOptionD);
    PROPERTY(bool, isCorrectOptionA);
    PROPERTY(bool, isCorrectOptionB);
    PROPERTY(bool, isCorrectOptionC);
    PROPERTY(bool, isCorrectOptionD);
    PROPERTY(bool, isVisibleOptionA);
    PROPERTY(bool, isVisibleOptionB);
    PROPERTY(bool, isVisibleOptionC);
    PROPERTY(bool, isVisibleOptionD);
    PROPERTY(std::string, bookId);
    PROPERTY(int, bookIdInt);
    PROPERTY(DynamicImage, imageBookCoverDynamic);
    PROPERTY(std::string, id);  // no query sets it
};

// Rows: `AICompTestReviewQAItem`.
struct AICompTestReview : UIModelOf<AICompTestReview> {
    PROPERTY(bool, hasAnswers);
};

}  // namespace ScreenModel
