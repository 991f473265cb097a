#include "notifications/NotificationPopupCenter.h"

#include <algorithm>

#include "notifications/popups/NoChildrenCard.h"
#include "notifications/popups/NotificationPopup.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/models/notifications/NotificationPopups.h"

REGISTER_COMPONENT(NotificationPopupCenter);

using ScreenModel::NotificationPopupData;

void NotificationPopupCenter::Describe(Fields& f) {
    Component::Describe(f);
    f("notificationInitialHideInterval", notificationInitialHideInterval);
    f("notificationLaterHideInterval", notificationLaterHideInterval)("haltBonusTime", haltBonusTime);
    f("cardsInView", cardsInView);
    f.Operation("OnPresenterScreenLoaded", &NotificationPopupCenter::OnPresenterScreenLoaded);
}

void NotificationPopupCenter::OnCreate() {
    NotificationPopup::onCloseClicked.Add(*this, [this](const std::string& guid, bool manual) {
        SetNotificationAsShown(guid, manual);
        FillView();
    });
}

void NotificationPopupCenter::OnEnable() {
    haltAutomaticHiding = false;
    afterOnEnable = true;
    for (NotificationPopup* card : GetCards(true)) card->Reset();
    FillView();
    StartRoutine(HideOneByOne());
}

void NotificationPopupCenter::OnFieldsSet() {
    if (IsRunning()) FillView();
}

// The list hands its rows to the cards that it has, so hidden ones now stand for other messages.
void NotificationPopupCenter::OnPresenterScreenLoaded() {
    if (std::exchange(afterOnEnable, false)) return;
    for (NotificationPopup* card : GetCards(true)) card->TabReset();
    FillView();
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
    const auto popup = *found;
    shownPopups.erase(found);
    if (manual) haltAutomaticHiding = true;
    if (popup->typeNoChildren) return NoChildrenCard::RememberClosing();

    Notifications seen = GetAllNotifications();
    std::erase_if(seen,
                  [&](const auto& each) { return each.GetLinkAndAssigner() != popup->linkAndAssigner; });
    SaveReceivedNotifications(seen);
}

std::vector<NotificationPopup*> NotificationPopupCenter::GetCards(bool hidden) const {
    std::vector<NotificationPopup*> cards = GetObject().GetAllBelow<NotificationPopup>();
    std::erase_if(cards, [&](const NotificationPopup* card) { return card->IsHidden() != hidden; });
    return cards;
}

void NotificationPopupCenter::FillView() {
    int place = 0;
    for (NotificationPopup* card : GetCards(false)) card->GetObject().SetActive(place++ < cardsInView);
}

Routine NotificationPopupCenter::HideOneByOne() {
    co_await Seconds{notificationInitialHideInterval};
    for (;;) {
        if (std::exchange(haltAutomaticHiding, false)) {
            co_await Seconds{haltBonusTime};
            continue;
        }
        if (const auto cards = GetCards(false); !cards.empty()) {
            cards.front()->Hide();
            SetNotificationAsShown(cards.front()->GetGuid(), false);
            FillView();
        }
        co_await Seconds{notificationLaterHideInterval};
    }
}
