/*
 * Shows a screen's notification cards one at a time and hides them by a timer. Restart takes the
 * cards out of view and starts HideOneByOne, which waits for a calm screen, brings in the first
 * card and then hides one after another. Closing by hand and hiding by the timer both pass through
 * SetNotificationAsShown, which records the message as seen. mIsShowing says whether cards may be
 * in view, and haltAutomaticHiding puts off the next hiding once.
 */
#include "notifications/NotificationPopupCenter.h"

#include <algorithm>

#include "notifications/popups/NoChildrenCard.h"
#include "notifications/popups/NotificationPopup.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/pictures/LazyLoader.h"
#include "screens/models/notifications/NotificationPopups.h"
#include "ui/Pointer.h"

REGISTER_COMPONENT(NotificationPopupCenter);

using ScreenModel::NotificationPopupData;

void NotificationPopupCenter::Describe(Fields& f) {
    Component::Describe(f);
    f("notificationInitialHideInterval", notificationInitialHideInterval);
    f("notificationLaterHideInterval", notificationLaterHideInterval)("haltBonusTime", haltBonusTime);
    f("pile", pile).Value("openCards", &NotificationPopupCenter::CountOpenCards);
    f.Operation("OnPresenterScreenLoaded", &NotificationPopupCenter::OnPresenterScreenLoaded);
    f.Operation("OnPresenterScreenRenewed", &NotificationPopupCenter::OnPresenterScreenRenewed);
}

void NotificationPopupCenter::OnCreate() {
    NotificationPopup::onCloseClicked.Add(*this, [this](const std::string& guid, bool manual) {
        SetNotificationAsShown(guid, manual);
        ShowFirstCard();
    });
}

void NotificationPopupCenter::OnEnable() {
    haltAutomaticHiding = false;
    afterOnEnable = true;
    for (NotificationPopup* card : GetCards(true)) card->Reset();
    Restart();
}

void NotificationPopupCenter::OnFrame() {
    // Restart clears mIsShowing, so a covered screen causes one restart and not one in each frame;
    // the new routine then waits until the screen is uncovered.
    if (mIsShowing && !IsUncovered()) Restart();
}

void NotificationPopupCenter::Restart() {
    mIsShowing = false;
    ShowFirstCard();
    StopRoutines();
    StartRoutine(HideOneByOne());
}

void NotificationPopupCenter::OnPresenterScreenLoaded() {
    // The first load after OnEnable is passed over, as OnEnable has just reset the cards and
    // restarted. The exchange clears the flag, so later loads take the new rows.
    if (!std::exchange(afterOnEnable, false)) TakeNewRows();
}

// What has just arrived comes in as after an opening, unless another card is in view.
void NotificationPopupCenter::OnPresenterScreenRenewed() {
    // Looked up before TakeNewRows, which changes what is hidden and what is active.
    const auto cards = GetCards(false);
    const bool isCardInView =
        std::ranges::any_of(cards, [](const auto* card) { return card->GetObject().IsActiveInTree(); });
    TakeNewRows();
    if (!isCardInView) Restart();
}

// The list hands its rows to the cards that it has, so hidden ones now stand for other messages.
void NotificationPopupCenter::TakeNewRows() {
    for (NotificationPopup* card : GetCards(true)) card->TabReset();
    ShowFirstCard();
    haltAutomaticHiding = true;
}

void NotificationPopupCenter::AddShownNotifications(const ScreenModel::NotificationPopups& popups) {
    shownPopups.clear();
    for (const auto& item : popups.items)
        shownPopups.push_back(std::static_pointer_cast<NotificationPopupData>(item));
}

void NotificationPopupCenter::SetNotificationAsShown(const std::string& guid, bool manual) {
    const auto found = std::ranges::find(shownPopups, guid, &NotificationPopupData::notificationGUID);
    if (found == shownPopups.end()) return;
    // The shared pointer is copied before the erasure, which makes found invalid.
    const auto popup = *found;
    shownPopups.erase(found);
    if (manual) haltAutomaticHiding = true;
    if (popup->typeNoChildren) return NoChildrenCard::RememberClosing();

    Notifications seen = GetAllNotifications();
    // Goes by link and assigner and not by guid, so closing one card also records other
    // notifications that share both.
    std::erase_if(seen,
                  [&](const auto& each) { return each.GetLinkAndAssigner() != popup->linkAndAssigner; });
    SaveReceivedNotifications(seen);
}

std::vector<NotificationPopup*> NotificationPopupCenter::GetCards(bool hidden) const {
    std::vector<NotificationPopup*> cards = GetObject().GetAllBelow<NotificationPopup>();
    std::erase_if(cards, [&](const NotificationPopup* card) { return card->IsHidden() != hidden; });
    return cards;
}

int NotificationPopupCenter::CountOpenCards() const { return static_cast<int>(GetCards(false).size()); }

bool NotificationPopupCenter::IsUncovered() const {
    const auto* screen = GetObject().GetAbove<PresenterScreen>();
    return !screen || PresenterNavigator::IsActiveScreen(*screen);
}

void NotificationPopupCenter::ShowFirstCard() {
    const auto cards = GetCards(false);
    for (std::size_t i = 0; i < cards.size(); ++i) cards[i]->GetObject().SetActive(mIsShowing && i == 0);
    // The pile stands for the cards behind the first: 3 open cards activate pieces 0 and 1, a
    // single card none. Adding to i avoids subtracting from an unsigned size of 0.
    for (std::size_t i = 0; i < pile.size(); ++i) pile[i]->SetActive(mIsShowing && i + 1 < cards.size());
}

Routine NotificationPopupCenter::HideOneByOne() {
    // A greeting opens just after the covers of its screen, or after another window.
    const Until isCalm{[this] { return IsUncovered() && !LazyLoader::HasWaitingRequests(); }};
    // The calm must still hold after the half second; if a picture request or another window came
    // meanwhile, the wait begins again.
    do {
        co_await isCalm;
        co_await Seconds{0.5f};
    } while (!isCalm.condition());
    mIsShowing = true;
    ShowFirstCard();
    co_await Seconds{notificationInitialHideInterval};
    // A card stays under the finger that is about to open it.
    const Until isUntouched{[] { return !Pointer::IsDown(); }};
    for (;;) {
        co_await isUntouched;
        // The exchange uses the halt up, so it delays by one haltBonusTime; a new halt during that
        // time adds another.
        if (std::exchange(haltAutomaticHiding, false)) {
            co_await Seconds{haltBonusTime};
            continue;
        }
        // An empty list doesn't end the loop, so cards that arrive later are hidden in their turn.
        if (const auto cards = GetCards(false); !cards.empty()) {
            // Hidden before ShowFirstCard, which counts the cards anew, so that the next one moves
            // up.
            cards.front()->Hide();
            SetNotificationAsShown(cards.front()->GetGuid(), false);
            ShowFirstCard();
        }
        co_await Seconds{notificationLaterHideInterval};
    }
}
