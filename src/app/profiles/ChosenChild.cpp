/*
 * Remembers the child picked by a button and watches arriving user records, so that a screen
 * opened for that child does not outlast it.
 */
#include "app/profiles/ChosenChild.h"

#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/Users.h"

void ChosenChild::Choose(const StringPresenter* idPresenter) {
    if (!idPresenter || idPresenter->GetValue().empty()) return;
    if (auto child = Users::AsChild(LocalData::userProvider().GetUser(idPresenter->GetValue())))
        mChild = child;
}

void ChosenChild::LeaveWhenRemoved(Component& script) {
    LocalData::userProvider().RecordsArrived().Add(script, [this, &script] {
        // An active child's screens are always its own.
        if (!mChild || !script.IsRunning() || Users::GetActiveChild()) return;
        // Looked up by id anew, since mChild still holds its record after the child is gone from
        // the provider.
        if (!LocalData::userProvider().GetUser(mChild->GetId())) PresenterNavigator::OpenScreen("Dashboard");
    });
}
