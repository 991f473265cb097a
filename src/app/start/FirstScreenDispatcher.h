#pragma once

#include "data_model/providers/IUserProvider.h"
#include "scene/Component.h"

// Decides, each time that its screen is shown, where the user really goes.
class FirstScreenDispatcher : public Component {
public:
    static constexpr const char* firstTimePreference = "FIRSTTIMEOPENING";

    void Describe(Fields& f) override;

    static void SetFirstScreen(LoginState state);  // an error leaves what was known
    static void OpenFirstScreen();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnLoaded() { mIsDue = true; }

    static inline std::optional<bool> isSignedIn;

    bool mIsDue = false;
};
