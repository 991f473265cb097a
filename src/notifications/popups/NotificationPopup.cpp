/*
 * Runs a card that pops up: its hidden flag, the blocker over it and its animation change together
 * in Play. A tap closes the card and then follows its link, and closing reports the card's guid
 * through a shared event. The list at the end limits how many cards are made.
 */
#include "notifications/popups/NotificationPopup.h"

#include "animation/Animator.h"
#include "notifications/LinkTargets.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/ListPresenter.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "screens/layout/Mobile.h"
#include "ui/Pointer.h"

REGISTER_COMPONENT(NotificationPopup);

void NotificationPopup::Describe(Fields& f) {
    Component::Describe(f);
    f("interactionBlocker", interactionBlocker)("guidPresenter", guidPresenter);
    f("linkPresenter", linkPresenter)("animator", animator).Value("hidden", &NotificationPopup::IsHidden);
    f.Operation("Open", &NotificationPopup::Open)
        .Operation("OnCloseClicked", &NotificationPopup::OnCloseClicked);
}

// An enabled card starts in view, even if it was hidden before.
void NotificationPopup::OnEnable() {
    if (animator) animator->SetBool("isMobile", Mobile::IsMobile());
    Reset();
}

std::string NotificationPopup::GetGuid() const { return guidPresenter ? guidPresenter->GetValue() : ""; }

void NotificationPopup::Open() {
    // The card is hidden and its closing reported before anything else opens.
    Close();
    const std::string link = linkPresenter ? linkPresenter->GetValue() : "";
    link.empty() ? LinkTargets::OpenAddChild() : LinkTargets::Open(link);
}

void NotificationPopup::OnCloseClicked() {
    Pointer::AllowDoubleTap();  // who closes a pile of cards hurries
    Close();
}

void NotificationPopup::Close() {
    // Hiding comes first, so listeners that ask IsHidden already get true. Without a guid
    // presenter the card still hides, but nobody is told.
    Hide();
    if (guidPresenter) onCloseClicked(GetGuid(), true);
}

void NotificationPopup::Play(std::string_view state, bool isHidden) {
    hidden = isHidden;
    if (interactionBlocker) interactionBlocker->SetActive(isHidden);
    // The name is put together from the state and the layout: "hide" on a tablet plays
    // "notification_hide_tablet".
    if (animator)
        animator->Play("notification_" + std::string(state) + (Mobile::IsMobile() ? "_mobile" : "_tablet"));
}

// Makes cards for the first rows only, so that a flood of messages can't slow the library down. The others
// pop up at its next opening.
class NotificationPopupList : public ListPresenter {
public:
    int maxCards = 12;

    void Describe(Fields& f) override {
        ListPresenter::Describe(f);
        f("maxCards", maxCards);
    }

protected:
    int PrepareRows(const UIModel::Items& rows) override {
        // Thirty rows give twelve cards, five rows give five.
        return std::min(static_cast<int>(rows.size()), maxCards);
    }
};
REGISTER_COMPONENT(NotificationPopupList);
