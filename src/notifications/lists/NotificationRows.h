#pragma once

#include "data_model/users/User.h"
#include "scene/Component.h"

class PresenterScreen;
class StringPresenter;

// What the rows of a list of messages do. It stands above them.
class NotificationRows : public Component {
public:
    void Describe(Fields& f) override;

    void OpenNotification(const StringPresenter* linkPresenter);
    // The app's own notices have no link: their ids tell where they lead.
    void OpenNotice(const StringPresenter* idPresenter);
    // Marks it read, and takes its row away.
    void OnDeleteNotification(const StringPresenter* idPresenter);

protected:
    virtual Record<Model::User> GetOwner() const = 0;
    virtual void OpenLink(const std::string& link) const = 0;
    virtual void Reload(PresenterScreen& screen) const = 0;
};
