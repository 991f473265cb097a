#pragma once

#include <optional>
#include <string>

#include "book_runtime/player/PageView.h"
#include "scene/Component.h"

class Button;
class LoadingScreen;
class Page;

// Shows the change from one page to the next: two slots take turns, one moving out with the old page and one
// moving in with the new, which a loading screen covers until it is ready.
class PageTurner : public Component {
public:
    enum class TurnDirection { forward, backward, samePlace };

    struct LoadingImage {
        std::string guid;
        Vec2 size{1, 1};
        Vec2 position;
        std::optional<float> calculatedWidth;  // with it, the height follows from the picture
    };

    void Describe(Fields& fields) override;

    void SetLoadingScreens(Vec2 aSize);
    // They are blocked during a turn. For buttons on a screen, which a scene file can't name from outside.
    void SetButtons(Button* aPrevious, Button* aNext);
    void TurnToPage(Page* aPage, TurnDirection aDirection, const LoadingImage& aLoadingImage);
    // False from `TurnToPage` until both slots have settled.
    bool IsLoaded() const;

protected:
    void OnFrame() override;

private:
    void LoadingScreenLoaded();
    void FinishTurn();
    void SetButtonsInteractable(bool aAreInteractable);

    Ref<PageView> mPeviousPageView;
    Ref<PageView> mNextPageView;
    Ref<LoadingScreen> mNextLoadingScreen;
    Ref<Button> mNextButton;
    Ref<Button> mPreviousButton;
    Ref<Page> mNextPage;  // waits for its loading image
    TurnDirection mCurrentDirection = TurnDirection::forward;
    bool mIsTurning = false;
};
