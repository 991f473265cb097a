/*
 * Turns from one page to the next in steps spread over several frames. `TurnToPage` swaps the two
 * views and asks for the loading picture, `LoadingScreenLoaded` hands over the page and starts the
 * movement, and `OnFrame` waits for both views to rest and the page to load before `FinishTurn`
 * shows it. `mIsTurning` spans the whole turn, while `mNextPage` is set only until a view has
 * taken the page.
 */
#include "book_runtime/player/PageTurner.h"

#include "book_runtime/player/LoadingScreen.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/player/ResourceHandler.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Button.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(PageTurner);

void PageTurner::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("previousPageView", mPeviousPageView)("nextPageView", mNextPageView)(
        "loadingScreen", mNextLoadingScreen)("nextButton", mNextButton)("previousButton", mPreviousButton);
    fields.Value("isLoaded", &PageTurner::IsLoaded);
}

void PageTurner::SetLoadingScreens(Vec2 aSize) { mNextLoadingScreen->GetRect().SetSizeDelta(aSize); }

void PageTurner::SetButtons(Button* aPrevious, Button* aNext) {
    mPreviousButton = aPrevious;
    mNextButton = aNext;
}

void PageTurner::TurnToPage(Page* aPage, TurnDirection aDirection, const LoadingImage& aLoadingImage) {
    SetButtonsInteractable(false);
    if (mNextPage) {
        mNextPage->GetObject().Destroy();  // asked for and replaced before it reached a slot
    } else {
        // The view in use becomes the previous one. When a page is still waiting, this has been
        // done already, and a second swap would undo it.
        std::swap(mPeviousPageView, mNextPageView);
    }
    mIsTurning = true;
    mCurrentDirection = aDirection;
    mNextPage = aPage;
    mNextPageView->GetObject().SetAsLastSibling();

    mNextLoadingScreen->Clear();
    mNextLoadingScreen->GetObject().SetParent(mNextPageView->GetObject(), false);
    mNextLoadingScreen->SetPlace(aLoadingImage.size, aLoadingImage.position, aLoadingImage.calculatedWidth);
    // Removed first so that a replaced request doesn't leave the handler registered twice, and
    // added before `LoadTexture` in case the picture is ready at once.
    mNextLoadingScreen->EventLoadFinished.Remove(this, &PageTurner::LoadingScreenLoaded);
    mNextLoadingScreen->EventLoadFinished.Add(this, &PageTurner::LoadingScreenLoaded);
    mNextLoadingScreen->LoadTexture(aLoadingImage.guid);
}

void PageTurner::LoadingScreenLoaded() {
    mNextLoadingScreen->EventLoadFinished.Remove(this, &PageTurner::LoadingScreenLoaded);
    if (!mNextPage) return;  // the book was closed meanwhile, and nothing would take the picture away again
    // Any direction other than backward counts as forward.
    const bool isForward = mCurrentDirection != TurnDirection::backward;
    mNextPageView->TurnIn(isForward, mNextPage.Get());
    if (mPeviousPageView->HasPage()) {
        mNextLoadingScreen->Show();
        mPeviousPageView->TurnOut(isForward);
    } else {
        mNextPageView->EndTurn();  // a book that is opened has no page to turn or to cover
    }
    // Lets `OnFrame` go on, which has to wait until the views have begun to turn.
    mNextPage = nullptr;
}

// True whenever no turn is under way, so also before the first one.
bool PageTurner::IsLoaded() const { return !mIsTurning; }

void PageTurner::OnFrame() {
    if (!mIsTurning || mNextPage || mPeviousPageView->IsTurning() || mNextPageView->IsTurning()) return;
    // By now it is covered, and the next page may need its memory.
    mPeviousPageView->ResetPage();
    // Reached again in each frame until the next page has loaded, so this call and the reset above
    // must bear repeating.
    ResourceHandler::Instance->EndPageTurn();
    if (mNextPageView->IsLoaded()) FinishTurn();
}

void PageTurner::FinishTurn() {
    mIsTurning = false;
    mNextPageView->ShowPage();
    mNextLoadingScreen->Hide();
    SetButtonsInteractable(true);
}

void PageTurner::SetButtonsInteractable(bool aAreInteractable) {
    // Either button may be missing.
    if (mNextButton) mNextButton->SetInteractable(aAreInteractable);
    if (mPreviousButton) mPreviousButton->SetInteractable(aAreInteractable);
}
