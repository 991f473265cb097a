/*
 * Runs a one-way sequence of at most two views, steered by two flags that are read from the
 * presenters whenever the panel is enabled. The idle timer and the back operation end in the same
 * handler, which either clears the first flag and shows the second view, or opens the
 * recommendation screen. A cleared flag stays local: the presenters are not written, so enabling
 * the panel again starts from their values.
 */
#include "base/Clock.h"
#include "book_runtime/player/Book.h"
#include "reader/launch/BookEnding.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "ui/Pointer.h"

// Shows what the book has won, then the playlist's badge, and leads on to the next book: at a touch, or by
// itself once nobody has touched the screen for a while.
class BookRewardsPanel : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("bookSeriesIdPresenter", bookSeriesIdPresenter)("bookPlaylistsIdPresenter",
                                                          bookPlaylistsIdPresenter);
        f("rewardObjects", rewardObjects)("rewardPlaylistObjects", rewardPlaylistObjects);
        f("rewardShownPresenter", rewardShownPresenter);
        f("rewardPlaylistShownPresenter", rewardPlaylistShownPresenter)("targetDeltaTime", targetDeltaTime);
        f.Operation("OnButtonBackClicked", &BookRewardsPanel::OnButtonBackClicked);
    }

protected:
    void OnEnable() override {
        rewardShown = rewardShownPresenter->GetValue();
        rewardPlaylistShown = rewardPlaylistShownPresenter->GetValue();
        UpdateRewards();
    }

    void OnFrame() override {
        // A held pointer keeps the time at zero, so the wait counts from the release. With the
        // default of 6 and frames of 0.5 s, the twelfth frame without a press takes the next step.
        elapsedTime = Pointer::IsPressedNow() ? 0 : elapsedTime + Clock::GetDelta();
        if (elapsedTime >= targetDeltaTime) OnButtonBackClicked();
    }

private:
    void UpdateRewards() {
        for (const auto& object : rewardObjects) object->SetActive(rewardShown);
        for (const auto& object : rewardPlaylistObjects) object->SetActive(!rewardShown);
        elapsedTime = 0;
    }

    void OnButtonBackClicked() {
        // With both flags true, the first call clears rewardShown and restarts the wait, and the
        // second goes on. With only one of them true, the first call already leaves.
        if (rewardShown && rewardPlaylistShown) {
            rewardShown = false;
            return UpdateRewards();
        }
        // Without this, OnFrame would find the time still over the limit and open the screen again
        // in the next frame.
        elapsedTime = 0;
        const ChosenBook book{Book::Instance ? Book::Instance->GetBookID() : "",
                              bookSeriesIdPresenter ? bookSeriesIdPresenter->GetValue() : "",
                              bookPlaylistsIdPresenter ? bookPlaylistsIdPresenter->GetValue() : ""};
        const auto params = std::make_shared<QueryParamList>();
        book.AddToRecommendations(*params);
        PresenterNavigator::OpenScreen("BookRecommend", params);
    }

    Ref<StringPresenter> bookSeriesIdPresenter;
    Ref<StringPresenter> bookPlaylistsIdPresenter;
    std::vector<Ref<SceneObject>> rewardObjects;
    std::vector<Ref<SceneObject>> rewardPlaylistObjects;
    Ref<BoolPresenter> rewardShownPresenter;
    Ref<BoolPresenter> rewardPlaylistShownPresenter;
    bool rewardShown = false;
    bool rewardPlaylistShown = false;
    float targetDeltaTime = 6;  // seconds
    float elapsedTime = 0;
};

REGISTER_COMPONENT(BookRewardsPanel);
