/*
 * Shows a word's meaning on a card that fades in beside the word and closes with the next touch.
 * `Init` fills the texts and restarts the fade; each frame then raises the alpha and places the
 * card anew, so it follows a word that moves. A touch is judged in two steps: `OnPointerDown`
 * remembers the button behind the window in `mTouched`, and `OnPointerClick` closes the card and
 * passes the click on if it still fits.
 */
#include "book_runtime/text/WordTooltipWindow.h"

#include "base/Clock.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "book_runtime/screen_fit/UIScaler.h"
#include "book_runtime/text/WordTooltipTemplate.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"
#include "ui/Button.h"
#include "ui/CanvasGroup.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(WordTooltipWindow);

namespace {

Button* FindButtonBehind(Vec2 point) {
    for (const auto* hit : Pointer::FindHits(point)) {
        // The first hit outside the window decides, even if it belongs to no button, so a button
        // covered by something else isn't found.
        if (!hit->GetAbove<WordTooltipWindow>()) return hit->GetAbove<Button>();
    }
    return nullptr;
}

}  // namespace

void WordTooltipWindow::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("word", mTextWord)("wordClass", mTextWordClass)("explanation", mTextExplanation);
    fields("anchorTopLeft", mAnchorTopLeft)("anchorTopRight", mAnchorTopRight);
    fields("anchorBottomLeft", mAnchorBottomLeft)("anchorBottomRight", mAnchorBottomRight);
    fields("positioner", mPositioner)("window", mWindow);
    fields("backgroundUp", mBackgroundUp)("backgroundDown", mBackgroundDown)("alphaSpeed", mAlphaSpeed);
}

void WordTooltipWindow::OnCreate() { mCanvasGroup = GetObject().Get<CanvasGroup>(); }

void WordTooltipWindow::Init(WordTooltipTemplate* aTooltip) {
    mTooltip = aTooltip;
    if (!mTooltip) return;
    if (UIScaler::Instance) {
        const Vec2 area = UIScaler::Instance->GetBookCleanArea();
        LogInfo("BookCleanArea: " + Numbers::ToText(area.x) + ", " + Numbers::ToText(area.y));
    }
    const WordTooltip& word = mTooltip->GetWordTooltip();
    mTextWord->SetText(word.word);
    mTextWordClass->SetText(word.wordClass);
    mTextWordClass->GetObject().SetActive(!word.wordClass.empty());
    mTextExplanation->SetText(word.explanation);
    // Called directly so that the fade also starts over when the card is already open and gets
    // another word.
    OnEnable();
}

// A touch closes the card, and one beside it also reaches the button for which it was meant, such as another
// word or the next page. A swipe is meant for none, and neither is a touch that only calls hidden controls.
void WordTooltipWindow::OnPointerDown(const PointerEvent& event) {
    const bool isOnCard = mWindow->GetScreenRect().Contains(event.position);
    mTouched = isOnCard ? nullptr : FindButtonBehind(event.position);
}

void WordTooltipWindow::OnPointerClick(const PointerEvent& event) {
    // A tap on the word that the card explains only closes it; passed on, the click would open the
    // same card again.
    const bool isOwnWord = mTouched && mTooltip && &mTouched->GetObject() == &mTooltip->GetObject();
    const bool isMeant = mTouched && !isOwnWord && FindButtonBehind(event.position) == mTouched.Get();
    // Must come before the click: if another word was tapped, `Click` opens this window again, and
    // hiding it afterwards would close the new card.
    GetObject().SetActive(false);
    if (isMeant) mTouched->Click();
}

void WordTooltipWindow::OnEnable() {
    mAlpha = 0;
    // No time passes, but the card is placed at once and so doesn't first appear at its old
    // position.
    FadeIn(0);
}

void WordTooltipWindow::OnFrame() { FadeIn(Clock::GetDelta()); }

void WordTooltipWindow::FadeIn(float aSeconds) {
    // The speed is alpha per second: at 4 the card is opaque after a quarter of a second.
    mAlpha = std::min(mAlpha + mAlphaSpeed * aSeconds, 1.0f);
    mCanvasGroup->SetAlpha(mAlpha);
    if (mTooltip) Place();
}

void WordTooltipWindow::Place() {
    const Rect word = mTooltip->GetRect().GetScreenRect();
    const Vec2 middle = GetRect().GetScreenRect().Center();
    // Screen y grows upwards. For a word in the lower half the card is hung on the word's top
    // edge, otherwise on its bottom edge, so it extends towards the middle where there is more
    // room.
    const bool isBelow = word.Center().y < middle.y;
    const bool isRight = word.Center().x > middle.x;

    SceneObject& background = isBelow ? *mBackgroundDown : *mBackgroundUp;
    mBackgroundDown->SetActive(isBelow);
    mBackgroundUp->SetActive(!isBelow);
    background.GetRect().SetScale({isRight ? 1.0f : -1.0f, 1});

    const RectTransform& anchor = isBelow ? (isRight ? *mAnchorBottomRight : *mAnchorBottomLeft)
                                          : (isRight ? *mAnchorTopRight : *mAnchorTopLeft);
    const Vec2 point{word.Center().x, isBelow ? word.Top() : word.y};
    // Moves by the distance between anchor and word, which needs no knowledge of where the anchor
    // sits on the card.
    mPositioner->SetPosition(mPositioner->GetPosition() + point - anchor.GetPosition());

    // At the edge of the screen the card gives way, and its tip stays at the word.
    const Rect card = mWindow->GetScreenRect();
    const Rect screen = GetRect().GetScreenRect();
    // A card from -20 to 280 on a screen from 0 to 800 gets a shift of 20; one that fits gets 0.
    const Vec2 way{std::max(screen.x - card.x, 0.0f) + std::min(screen.Right() - card.Right(), 0.0f),
                   std::max(screen.y - card.y, 0.0f) + std::min(screen.Top() - card.Top(), 0.0f)};
    mPositioner->SetPosition(mPositioner->GetPosition() + way);
    // Reset first because this runs each frame and the shifts would otherwise add up. Then the
    // sideways shift is taken back for the background alone, which keeps its tip at the word.
    background.GetRect().SetAnchoredPosition({});
    background.GetRect().SetPosition(background.GetRect().GetPosition() - Vec2{way.x, 0});
}
