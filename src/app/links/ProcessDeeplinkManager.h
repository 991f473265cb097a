#pragma once

#include "api/engine/AccountHandler.h"
#include "app/links/ActivationLink.h"
#include "program/QuitHandlerManager.h"

// Carries out activation links: signs in as they ask, and opens their book or the library. A link that comes
// before the main scene waits for the choice of the first screen.
class ProcessDeeplinkManager : public Component, public Model::IQuitHandler {
public:
    static constexpr float waitTime = 0.5f;  // seconds before each step
    static constexpr float refreshTime = 7;  // seconds, at most, for a book that isn't stored
    static inline Ref<ProcessDeeplinkManager> Instance;
    static inline std::string deepLinkUrl;  // that has yet to be carried out

    // False when no link is pending, or it leads nowhere. Whether a book that isn't stored has just been
    // published is only known after a refresh: `onDeadEnd` says what to do when it wasn't.
    bool OpenPendingLink(std::function<void()> onDeadEnd = {});

    void OnMyAppQuit() override;  // opens the return address
    void OnMyAppReturned() override {}

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    // Who waits for the sign-in, when it was asked for in a form.
    struct Caller {
        AccountHandler::AccountCallback onSuccess;
        ErrorMessage onError;
    };

    void OnLinkActivated(const std::string& link);
    void Open(const ActivationLink& link);
    Routine WaitForBook(ActivationLink link, std::function<void()> onDeadEnd);
    // With the link that the service answers to a platform's token or code.
    void RefreshAppWithNewDeeplink(const std::string& link, const Caller& caller);

    Routine CarryOut(ActivationLink link, Caller caller);
    void SignInWithSSO(const ActivationLink& link, const Caller& caller);
    void StartClientSignIn(const ActivationLink& link);
    void SignInWithCustomToken(const ActivationLink& link);
    void SignInWithStudentCode(const ActivationLink& link);
    void AskGrownUp(const ActivationLink& link);  // before a child's place is taken

    void Fail(const Caller& caller, const std::string& reason,
              Model::ErrorCode code = Model::ErrorCode::InvalidData);
    Routine OpenSSOFailedWindow();
};
