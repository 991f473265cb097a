#include "api/endpoints/EndpointProvider.h"
#include "api/engine/AccountHandler.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/submission/PresenterProcess.h"
#include "screens/framework/submission/ProcessModal.h"
#include "session/DashboardChild.h"

// Deletes the account that is signed in, for good.
class DeleteAccount : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("OnDeleteClick", &DeleteAccount::OnDeleteClick);
    }

protected:
    // A link closes the overlay, which may be another form's by the time of the answer.
    void OnCreate() override {
        PresenterNavigator::EventFullScreenOpening.Add(*this, [] { isBusy = false; });
    }

private:
    void OnDeleteClick() {
        SetBusy(true);
        EndpointProvider::AccountEndpoint().DeleteMe(OnDeleted, OnFailed);
    }

    // A link may have signed in somebody else meanwhile, whom the answer doesn't concern.
    static void OnDeleted(bool) {
        SetBusy(false);
        if (AccountHandler::IsOutdated()) return;
        DashboardChild::current = nullptr;
        LocalData::userProvider().LogOut();
        PresenterNavigator::OpenScreen("Login");
    }

    static void OnFailed(const std::string&, Model::ErrorCode) {
        SetBusy(false);
        if (!AccountHandler::IsOutdated()) PresenterNavigator::OpenScreen("DeleteAccountError");
    }

    static void SetBusy(bool value) {
        if (std::exchange(isBusy, value) == value) return;
        if (auto* overlay = PresenterProcess::GetProcessModalByName(""))
            value ? overlay->Open() : overlay->Close();
    }

    static inline bool isBusy = false;
};

REGISTER_COMPONENT(DeleteAccount);
