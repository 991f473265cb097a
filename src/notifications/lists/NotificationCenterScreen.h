#pragma once

#include "notifications/lists/NotificationRows.h"

// The screen of messages: whose are shown, and the way back.
class NotificationCenterScreen : public NotificationRows {
public:
    void Describe(Fields& f) override;

    // The chosen child while it is one of the active grown-up's, else the active user.
    static Record<Model::User> GetCurrentUser();
    static void SetUser(Record<Model::User> user) { currentUser = std::move(user); }

    void SetUserFromPresenter(const StringPresenter* idPresenter);
    void ResetUser() { Show(nullptr); }
    void OpenBackScreen();

protected:
    Record<Model::User> GetOwner() const override { return GetCurrentUser(); }
    void OpenLink(const std::string& link) const override;
    void Reload(PresenterScreen& screen) const override;

private:
    void Show(Record<Model::User> user);  // from the newest message on

    static inline Record<Model::User> currentUser;
};
