#include "app/profiles/ChosenChild.h"

#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "session/Users.h"

void ChosenChild::Choose(const StringPresenter* idPresenter) {
    if (!idPresenter || idPresenter->GetValue().empty()) return;
    if (auto child = Users::AsChild(LocalData::userProvider().GetUser(idPresenter->GetValue())))
        mChild = child;
}
