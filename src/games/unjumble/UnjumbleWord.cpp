/*
 * Moves, fades and reports for one tile. Outside a pause, OnFrame brings it closer to
 * targetPosition, which follows the finger during a drag and otherwise leads to the slot. The
 * sentence sets the slot, inPostion and the two report flags; Arrive hands the reports back once
 * the target is reached. Setup has to come first, since the other steps reach the game and the
 * sentence through the references it stores.
 */
#include "games/unjumble/UnjumbleWord.h"

#include "animation/Animator.h"
#include "base/Clock.h"
#include "book_runtime/player/AudioEffect.h"
#include "draw/Image.h"
#include "games/common/MixColors.h"
#include "games/unjumble/UnjumbleSentence.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(UnjumbleWord);

void UnjumbleWord::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("animator", animator)("background", background)("rightBackground", correctBackground)("text",
                                                                                                 text);
    fields("leftDropZone", dragTargetLeft)("rightDropZone", dragTargetRight);
    fields("positioningSpeed", positioningSpeed)("positioningMinimum", positioningMinimum)("alphaSpeed",
                                                                                           alphaSpeed);
    fields.Value("word", &UnjumbleWord::GetWord);
}

void UnjumbleWord::Setup(UnjumbleSentences& aGame, UnjumbleSentence& aSentence, int aWordIndex) {
    unjumble = &aGame;
    unjumbleSentence = &aSentence;
    // wordIndex stays the tile's word in the deal for good, while currentWordIndex changes with
    // the drops.
    wordIndex = currentWordIndex = aWordIndex;
    // The deal leaves fixed words at their own index, so an index in the deal can be used here for
    // the sentence.
    fixedPosition = aSentence.GetSentence().IsFixed(aWordIndex);
    GetObject().SetName("Word " + GetWord());
    const UnjumbleSentences::Data& data = aGame.GetData();
    data.textBg.ShowSprite(background.Get());
    data.correctTextBg.ShowSprite(correctBackground.Get());
    // Both start transparent, and InPositionAnim fades in the one that applies. A fixed word has
    // neither.
    for (const auto& image : {background, correctBackground}) {
        if (image) image->SetAlpha(0);
        if (image && fixedPosition) image->GetObject().SetActive(false);
    }
    SetupText();
    if (animator) animator->PlayFrom("unjumb_o_intro", 0);
}

void UnjumbleWord::SetupText() {
    const UnjumbleSentences::Data& data = unjumble->GetData();
    text->SetColor((fixedPosition ? data.fixedTextColor : data.textColor).WithAlpha(0));
    text->SetSize(static_cast<float>(data.textFontSize));
    text->SetFont(FindGameFont(data.textFont));
    text->SetText(GetWord());
    // Read after font, size and text are set, as the width depends on them. A text 200 wide with a
    // paddingX of 10 makes a tile of 220.
    originalSize = {text->GetRect().GetWidth() + 2 * data.paddingX,
                    GetRect().GetHeight() + 2 * data.paddingY};
    GetRect().SetSize(originalSize);
}

std::string UnjumbleWord::GetWord() const {
    return unjumbleSentence->GetSentence().jumbledWords[static_cast<std::size_t>(wordIndex)];
}

void UnjumbleWord::Show() {
    GetObject().SetActive(true);
    // Worked out anew, as the board may have been rescaled since the layout. The tile starts in
    // its slot instead of gliding there.
    SetTargetPosition(GetSlotPosition());
    GetRect().SetPosition(targetPosition);
}

void UnjumbleWord::PlayEndAnim() {
    if (animator) animator->SetBool("hide", true);
}

// Places

void UnjumbleWord::SetPlace(Vec2 aPosition, float aHeight, bool isAtOnce) {
    GetRect().SetHeight(aHeight);
    if (isAtOnce) GetRect().SetLocalPosition(aPosition);
    // Kept in the board's units; GetSlotPosition converts it when needed, so a new scale of the
    // board is followed.
    currentLocalPosition = aPosition;
    // It reports first, and sets out in a frame after that.
    SetTargetPosition(GetRect().GetPosition());
}

void UnjumbleWord::SetDropZones(float aGap, float aHeight) {
    // For a tile 200 wide and a gap of 20, each zone is 110 wide and shifted outwards by 10.
    const Vec2 size{(originalSize.x + aGap) / 2, aHeight};
    const auto place = [&](const Ref<SceneObject>& zone, float x) {
        if (!zone) return;
        zone->GetRect().SetSize(size);
        zone->GetRect().SetAnchoredPosition({x, zone->GetRect().GetAnchoredPosition().y});
    };
    place(dragTargetLeft, -aGap / 2);
    place(dragTargetRight, aGap / 2);
}

const RectTransform& UnjumbleWord::GetDropZone(bool isLeft) const {
    return (isLeft ? dragTargetLeft : dragTargetRight)->GetRect();
}

Vec2 UnjumbleWord::GetSlotCenter() const {
    // The local position is the upper left corner and y points up: a tile of 200 by 80 at 0, 0 has
    // its center at 100, -40.
    return currentLocalPosition + Vec2{GetRect().GetWidth(), -GetRect().GetHeight()} / 2;
}

Vec2 UnjumbleWord::GetSlotPosition() const {
    return unjumbleSentence->GetRect().ToScreen(currentLocalPosition);
}

void UnjumbleWord::SetTargetPosition(Vec2 aPosition) {
    targetPosition = aPosition;
    isTargeting = true;
}

// Dragging. The tile hovers just above the finger, so that the word can be read.

void UnjumbleWord::OnBeginDrag(const PointerEvent&) {
    if (isInteracting || fixedPosition || inPostion || unjumble->IsPaused()) return;
    isInteracting = true;
    // This changes only the order among siblings; the order of the words lives in
    // currentWordIndex.
    GetObject().SetAsLastSibling();
    const Vec2 size = GetRect().GetSize();
    // Puts the middle of the tile's lower edge at the finger: -100, 80 for a tile of 200 by 80 at
    // full scale. Taken between two screen points, it includes the board's scale.
    interactOffset = GetRect().ToScreen({-size.x / 2, size.y}) - GetRect().GetPosition();
    if (animator) animator->SetBool("drag", true);
    BoardGame::PlaySound(unjumble->soundDragStartEffect);
}

void UnjumbleWord::OnDrag(const PointerEvent& event) {
    if (isInteracting) SetTargetPosition(event.position + interactOffset);
}

void UnjumbleWord::OnEndDrag(const PointerEvent&) {
    if (!isInteracting) return;
    // After a miss this target stays, so the tile glides home and reports there. A drop that hits
    // a place replaces it through SetPlace, and the report comes before the glide.
    SetTargetPosition(GetSlotPosition());
    unjumbleSentence->ProcessDragEnd(*this);
    isInteracting = false;
    if (animator) animator->SetBool("drag", false);
}

void UnjumbleWord::OnFrame() {
    if (unjumble->IsPaused()) return;
    // Starts the glide after a report and keeps a resting tile on its slot if the board moves. A
    // tile held under a still finger has also arrived, but must not fly home.
    if (!isTargeting && !isInteracting) SetTargetPosition(GetSlotPosition());
    MoveTowards();
    InPositionAnim();
}

void UnjumbleWord::MoveTowards() {
    const Vec2 position = GetRect().GetPosition();
    const Vec2 way = targetPosition - position;
    if (way.Length() <= positioningMinimum) return Arrive();
    // Covers a part of what is left: at speed 20 a frame of 0.02 seconds takes 0.4 of the way. The
    // clamp keeps a long frame from overshooting.
    GetRect().SetPosition(position + way * std::clamp(positioningSpeed * Clock::GetDelta(), 0.0f, 1.0f));
    if (isInteracting) unjumbleSentence->ProcessDrag(*this);
}

void UnjumbleWord::Arrive() {
    // The flag is cleared before the call, because DraggedCorrect asks IsSolved, which takes a
    // word with this flag for unsolved.
    if (std::exchange(fireDraggedCorrect, false)) unjumbleSentence->DraggedCorrect(*this);
    if (std::exchange(fireDraggedIncorrect, false)) unjumbleSentence->DraggedIncorrect(*this);
    GetRect().SetPosition(targetPosition);
    isTargeting = false;
}

// Fades between the looks of a word that is in place and one that isn't.
void UnjumbleWord::InPositionAnim() {
    const UnjumbleSentences::Data& data = unjumble->GetData();
    const float part = std::clamp(alphaSpeed * Clock::GetDelta(), 0.0f, 1.0f);
    // A look that fades out keeps its colour and loses only its alpha. At alphaSpeed 5, a frame of
    // 0.02 seconds covers a tenth of the difference.
    const auto fade = [&](Graphic* graphic, Color goal, bool isSeen) {
        if (graphic)
            graphic->SetColor(MixColors(graphic->GetColor(), isSeen ? goal : goal.WithAlpha(0), part));
    };
    fade(correctBackground.Get(), data.correctTextBg.color, inPostion);
    fade(background.Get(), data.textBg.color, !inPostion);
    fade(text.Get(),
         fixedPosition ? data.fixedTextColor
         : inPostion   ? data.correctTextColor
                       : data.textColor,
         true);
}
