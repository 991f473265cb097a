#pragma once

#include "scene/Component.h"

class Text;

// A row of the panel that shows how a quiz went.
class ItemQuizResult : public Component {
public:
    void Describe(Fields& fields) override;

    void Setup(bool aGoodAnswer, const std::string& aQuestion, const std::string& aUserAnswer,
               const std::string& aCorrectAnswer);

private:
    Ref<SceneObject> mImageGoodAnswer;
    Ref<SceneObject> mImageBadAnswer;
    Ref<Text> mTextQuestion;
    Ref<Text> mTextAnswerGood;
    Ref<Text> mTextAnswerBad;
    int mMaxLengthQuestion = 64;
    int mMaxLengthAnswer = 40;
};
