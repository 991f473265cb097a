#pragma once

#include "scene/Component.h"

class Image;
class Text;
struct Sprite;

// A row of the panel that shows how a quiz went.
class ItemQuizResult : public Component {
public:
    void Describe(Fields& fields) override;

    void Setup(bool aGoodAnswer, const std::string& aQuestion, const std::string& aUserAnswer,
               const std::string& aCorrectAnswer, bool aIsRightToLeft = false);
    // Of answers without a text; none for the others.
    void ShowPictures(const std::shared_ptr<Sprite>& aUserAnswer,
                      const std::shared_ptr<Sprite>& aCorrectAnswer);

private:
    Ref<SceneObject> mImageGoodAnswer;
    Ref<SceneObject> mImageBadAnswer;
    Ref<Text> mTextQuestion;
    Ref<Text> mTextAnswerGood;
    Ref<Text> mTextAnswerBad;
    Ref<Image> mPictureGood;
    Ref<Image> mPictureBad;
    int mMaxLengthQuestion = 64;
    int mMaxLengthAnswer = 40;
};
