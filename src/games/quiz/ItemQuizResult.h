#pragma once

#include "scene/Component.h"

class Image;
class Text;
struct Sprite;

// A row of the panel that shows how a quiz went.
class ItemQuizResult : public Component {
public:
    void Describe(Fields& fields) override;

    void SetRightToLeft(bool aIsRightToLeft) { mIsRightToLeft = aIsRightToLeft; }  // before the texts
    void Setup(bool aGoodAnswer, const std::string& aQuestion, const std::string& aUserAnswer,
               const std::string& aCorrectAnswer);
    // Of answers without a text; none for the others.
    void ShowPictures(const std::shared_ptr<Sprite>& aUserAnswer,
                      const std::shared_ptr<Sprite>& aCorrectAnswer);

private:
    void ShowText(Text& aWidget, const std::string& aText, int aMaxLength) const;

    Ref<SceneObject> mImageGoodAnswer;
    Ref<SceneObject> mImageBadAnswer;
    Ref<Text> mTextQuestion;
    Ref<Text> mTextAnswerGood;
    Ref<Text> mTextAnswerBad;
    Ref<Image> mPictureGood;
    Ref<Image> mPictureBad;
    int mMaxLengthQuestion = 64;
    int mMaxLengthAnswer = 40;
    bool mIsRightToLeft = false;
};
