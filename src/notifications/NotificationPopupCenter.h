#pragma once

#include "base/DateTime.h"
#include "scene/Component.h"

class NotificationPopup;

namespace ScreenModel {
struct NotificationPopupData;
struct NotificationPopups;
}  // namespace ScreenModel

// Looks after the cards that pop up below it: they are shown one after another while no window covers the
// screen, and what a child has seen doesn't pop up again.
class NotificationPopupCenter : public Component {
public:
    // A message of the active child, with its link taken apart.
    struct NotificationData {
        std::string assigner;
        std::string createdTime;
        std::string title;
        std::string childID;
        std::string link;
        std::optional<DateTime> expirationDate;
        std::optional<std::string> bookId;  // of a book link, or of the recording
        std::optional<std::string> voiceRecordingId;
        std::optional<float> voiceRecordingResult;  // from 0 to 1
        std::optional<DateTime> voiceRecordingDateTime;

        void Describe(Fields& f);  // what is stored
        bool IsSame(const NotificationData& other) const;
        std::string GetLinkAndAssigner() const { return link + "_" + assigner; }
    };
    using Notifications = std::vector<NotificationData>;

    float notificationInitialHideInterval = 10;
    float notificationLaterHideInterval = 1;
    float haltBonusTime = 4;             // after a card was closed by hand, or the screen was loaded again
    std::vector<Ref<SceneObject>> pile;  // edges behind the card in view, one for each that waits

    void Describe(Fields& f) override;

    // Those with a link, the newest first; none unless a child is active.
    static Notifications GetAllNotifications();
    static Notifications GetNewNotifications();  // that have not popped up yet

    static void AddShownNotifications(const ScreenModel::NotificationPopups& popups);  // in place of the last
    static void SetNotificationAsShown(const std::string& guid, bool manual);

    void OnPresenterScreenLoaded();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override { StopRoutines(); }

private:
    static Notifications GetReceivedNotifications();
    static void SaveReceivedNotifications(const Notifications& toSave);
    static void HandleReceivedNotificationsFromEarlierPrefs();

    std::vector<NotificationPopup*> GetCards(bool hidden) const;
    int CountOpenCards() const;
    bool IsUncovered() const;
    void Restart();
    void OnPresenterScreenRenewed();
    void TakeNewRows();
    void ShowFirstCard();
    Routine HideOneByOne();

    static inline std::vector<std::shared_ptr<ScreenModel::NotificationPopupData>> shownPopups;
    static inline bool haltAutomaticHiding = false;
    bool afterOnEnable = false;
    bool mIsShowing = false;
};
