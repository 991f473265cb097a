/*
 * On start, the two configured texts go to the user provider's login, and the answer is logged as
 * the name of its state, followed by the code if there is one.
 */
#include "base/Logging.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"

// For a developer's scene: signs in at its start, and logs how that went.
class AutomaticLogin : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("userName", mUserName)("password", mPassword);
    }

protected:
    void OnStart() override {
        const auto onAnswer = [](LoginState state, IUserProvider::Code code) {
            // The numeric value of the state picks the name, so this order has to follow that of
            // LoginState.
            constexpr std::array names{"LoggedIn ", "Error ", "LoginNeeded "};
            LogInfo(names[static_cast<std::size_t>(state)] + (code ? std::to_string(*code) : ""));
        };
        LocalData::userProvider().Login(onAnswer, mUserName, mPassword);
    }

private:
    std::string mUserName;
    std::string mPassword;
};

REGISTER_COMPONENT(AutomaticLogin);
