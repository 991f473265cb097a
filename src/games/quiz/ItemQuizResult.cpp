/*
 * Fills one row of a quiz's results: a mark for right or wrong, the question, and the answers as
 * texts or pictures. Setup has to come first, since ShowPictures reads from the mark it switched
 * whether the answer was wrong. Texts are cut to a length before they are shown.
 */
#include "games/quiz/ItemQuizResult.h"

#include "base/Utf16.h"
#include "book_runtime/text/ArabicUtils.h"
#include "draw/Image.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"

REGISTER_COMPONENT(ItemQuizResult);

namespace {

// What is read last goes. In a right-to-left text, the end of each line is stored first, as it is seen.
std::string Shorten(const std::string& aText, int aMaxLength, bool aIsRightToLeft) {
    // Lengths count UTF-16 units, so an Arabic letter counts as one and the cut can't fall between
    // its two UTF-8 bytes.
    const std::u16string units = ToUtf16(aText);
    const auto length = static_cast<std::size_t>(std::max(aMaxLength, 0));
    if (units.size() <= length) return aText;
    if (!aIsRightToLeft) return ToUtf8(units.substr(0, length)) + "...";
    // Without a line break, rfind gives npos, and adding 1 wraps it to 0, the start of the text.
    // With length 6, "abc\ndefghij" has lineStart 4, lineEnd 11 and rest 2, which makes
    // "abc\n...ij"; later lines are dropped.
    const std::size_t lineStart = units.substr(0, length).rfind(u'\n') + 1;
    const std::size_t lineEnd = std::min(units.find(u'\n', length), units.size());
    const std::size_t rest = length - lineStart;
    return ToUtf8(units.substr(0, lineStart)) + "..." + ToUtf8(units.substr(lineEnd - rest, rest));
}

}  // namespace

void ItemQuizResult::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("goodMark", mImageGoodAnswer)("badMark", mImageBadAnswer)("question", mTextQuestion)(
        "goodAnswer", mTextAnswerGood)("badAnswer", mTextAnswerBad)("goodPicture", mPictureGood)(
        "badPicture", mPictureBad)("maxLengthQuestion", mMaxLengthQuestion)("maxLengthAnswer",
                                                                            mMaxLengthAnswer);
}

void ItemQuizResult::Setup(bool aGoodAnswer, const std::string& aQuestion, const std::string& aUserAnswer,
                           const std::string& aCorrectAnswer, bool aIsRightToLeft) {
    const auto show = [=](Text& widget, const std::string& text, int maxLength) {
        ArabicUtils::Show(widget, Shorten(text, maxLength, aIsRightToLeft), aIsRightToLeft);
    };
    mImageGoodAnswer->SetActive(aGoodAnswer);
    mImageBadAnswer->SetActive(!aGoodAnswer);
    show(*mTextQuestion, aQuestion, mMaxLengthQuestion);
    show(*mTextAnswerGood, aCorrectAnswer, mMaxLengthAnswer);
    show(*mTextAnswerBad, aUserAnswer, mMaxLengthAnswer);
    mTextAnswerGood->GetObject().SetActive(!aCorrectAnswer.empty());
    // After a right answer, the user's own would only repeat the correct one.
    mTextAnswerBad->GetObject().SetActive(!aGoodAnswer && !aUserAnswer.empty());
}

void ItemQuizResult::ShowPictures(const std::shared_ptr<Sprite>& aUserAnswer,
                                  const std::shared_ptr<Sprite>& aCorrectAnswer) {
    const auto show = [](Image& image, const std::shared_ptr<Sprite>& picture) {
        image.GetObject().SetActive(picture != nullptr);
        image.SetSprite(picture);
    };
    // The null makes the choice a new pointer, which the reference keeps alive to the end of the
    // method.
    const auto& wrongAnswer = mImageBadAnswer->IsActive() ? aUserAnswer : nullptr;
    show(*mPictureGood, aCorrectAnswer);
    show(*mPictureBad, wrongAnswer);
    mPictureGood->GetObject().GetParent()->SetActive(aCorrectAnswer || wrongAnswer);
}
