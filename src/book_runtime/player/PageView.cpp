/*
 * Moves a page into or out of a slot by playing one of four clips, then puts the page into view.
 * `TurnIn` stores the page and starts a clip; `OnFrame` waits until the clip has ended and the
 * page has stopped loading, and calls `ShowPage`, which moves the page under this object and sends
 * `Loaded`.
 */
#include "book_runtime/player/PageView.h"

#include <limits>

#include "animation/AnimationPlayer.h"
#include "book_runtime/player/Page.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(PageView);

void PageView::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("inLeft", mInAnimationClipLeft)("inRight", mInAnimationClipRight)(
        "outLeft", mOutAnimationClipLeft)("outRight", mOutAnimationClipRight);
    fields.Value("isLoaded", &PageView::IsLoaded);
}

void PageView::OnCreate() { mAnimation = GetObject().Get<AnimationPlayer>(); }
void PageView::OnDestroy() { ResetPage(); }

void PageView::TurnIn(bool aForward, Page* aPage) {
    SetPage(aPage);
    // Arms `ShowPage` for this turn; left true from the turn before, the new page would never come
    // into view.
    mLoadedEventSent = false;
    PlayClip(aForward ? mInAnimationClipRight : mInAnimationClipLeft);
}

void PageView::TurnOut(bool aForward) { PlayClip(aForward ? mOutAnimationClipRight : mOutAnimationClipLeft); }

void PageView::EndTurn() { mAnimation->SetTime(std::numeric_limits<float>::max()); }

void PageView::PlayClip(const std::string& aClip) {
    mAnimation->Stop();
    mAnimation->Play(aClip);
}

void PageView::SetPage(Page* aPage) {
    // Setting the page that is already held must not destroy it.
    if (mCurrentPage != aPage) ResetPage();
    mCurrentPage = aPage;
}

void PageView::ResetPage() {
    if (mCurrentPage) mCurrentPage->GetObject().Destroy();
    mCurrentPage = nullptr;
}

bool PageView::IsTurning() const { return mAnimation->IsPlaying(); }

bool PageView::IsLoaded() const { return !IsTurning() && (!mCurrentPage || !mCurrentPage->IsLoading()); }

void PageView::OnFrame() {
    if (mCurrentPage && !mLoadedEventSent && IsLoaded()) ShowPage();
}

// Below everything else in the slot, so that the loading screen stays over it.
void PageView::ShowPage() {
    if (!mCurrentPage || mLoadedEventSent) return;
    // Set before `Loaded` is sent, so that a handler which calls `ShowPage` again returns at once.
    mLoadedEventSent = true;
    mCurrentPage->GetObject().SetParent(GetObject(), false);
    mCurrentPage->GetObject().SetSiblingIndex(0);
    Loaded();
}
