#pragma once

#include "base/Event.h"
#include "data_model/ErrorCode.h"
#include "data_model/TableState.h"
#include "data_model/users/Child.h"

enum class LoginState { LoggedIn, Error, LoginNeeded };
enum class SavedState { Saved, Error };
enum class RegisteredState { Registered, Error };
enum class RecoveryState { RecoverySent, Error };
enum class DeleteState { Deleted, Error };

// How far the program knows who is signed in.
enum class UsertableInnerState {
    NoInformation,  // the stored sign-in has not been read yet
    NotLoggedIn,
    LogintSent,
    TokenUpdateSent,
    TokenArrived,
    Local_LoggedIn,   // as stored; the server has yet to confirm it
    Online_LoggedIn,  // confirmed by the server
};

// The account that is signed in, its children, and which of them uses the program. Callbacks may run before
// the call returns. Their code is absent on success; else it is a `Model::ErrorCode` or 4091, an invalid
// e-mail address.
class IUserProvider {
public:
    using Code = std::optional<std::int64_t>;
    template <class State>
    using Callback = std::function<void(State, Code)>;
    using TextCallback = std::function<void(const std::string&)>;
    using AccountCallback = std::function<void(Record<Model::User>, const Records<Model::Child>&)>;

    virtual ~IUserProvider() = default;

    virtual Records<Model::Child> GetMyChildren() const = 0;
    virtual Record<Model::User> GetMe() const = 0;  // the active user
    virtual Record<Model::User> GetLoggedInUser() const = 0;
    virtual Record<Model::User> GetActiveUser() const = 0;
    virtual Record<Model::User> GetUser(const std::string& id) const = 0;  // of this account
    virtual void SwitchUser(const std::string& id) = 0;
    // What the server had counted of a child before a reading that it has still not taken. None when all is
    // taken: then the child's own record has it.
    virtual Record<Model::UserStatistic> GetEarlierStatistics(const std::string& childId) const = 0;
    // In seconds. Earlier goals are known for as long as a reading of their days may wait.
    virtual int GetGoalOn(const DateTime& day, const std::string& childId) const = 0;
    // The server's records have taken the place of those on this device.
    virtual Event<>& RecordsArrived() = 0;

    // Stores a changed record in place of the one with its id.
    virtual void OnSaved(Record<Model::User> user) = 0;
    virtual void SaveMe(const Model::User& user, const Model::Text& password, const Model::Text& oldPassword,
                        const Model::Text& email, Callback<SavedState> callback) = 0;
    virtual void SaveChild(const Model::Child& child, const Model::Text& password,
                           Callback<SavedState> callback, bool usernameChanged) = 0;

    virtual void Login(Callback<LoginState> callback, const std::string& userName,
                       const std::string& password) = 0;
    virtual void LoginWithSSO(Callback<LoginState> callback, const std::string& token,
                              const std::string& ssoId, AccountCallback okayCb) = 0;
    // The four below hand on an activation link that goes on with the sign-in.
    virtual void StartSSOLoginProcessWithClientCode(TextCallback onSuccess, ErrorMessage errorCallback,
                                                    const std::string& ssoId,
                                                    const std::string& ssoClientCode,
                                                    const std::string& returnUrl) = 0;
    virtual void StartSSOLoginProcessWithClientToken(TextCallback onSuccess, ErrorMessage errorCallback,
                                                     const std::string& ssoId,
                                                     const std::string& ssoClientToken,
                                                     const std::string& returnUrl) = 0;
    virtual void StartSSOBookLoginProcessWithClientCode(TextCallback onSuccess, ErrorMessage errorCallback,
                                                        const std::string& bookId, const std::string& ssoId,
                                                        const std::string& ssoClientCode,
                                                        const std::string& returnUrl) = 0;
    virtual void StartSSOBookLoginProcessWithClientToken(TextCallback onSuccess, ErrorMessage errorCallback,
                                                         const std::string& bookId, const std::string& ssoId,
                                                         const std::string& ssoClientToken,
                                                         const std::string& returnUrl) = 0;
    virtual void LoginWithAccessToken(Callback<LoginState> callback, const std::string& accessToken) = 0;
    virtual void LoginWithOTP(Callback<LoginState> callback, const std::string& mobileNumber,
                              const std::string& code) = 0;
    virtual void LoginOTPMobilePassword(Callback<LoginState> callback, const std::string& mobileToken,
                                        const std::string& mobileTokenPass) = 0;
    virtual void LoginWithWebLibraryToken(Callback<LoginState> callback,
                                          const std::string& webLibraryToken) = 0;
    virtual void LoginWithClassera(Callback<LoginState> callback) = 0;
    virtual void LoginWithApple(Callback<LoginState> callback) = 0;
    virtual void LogOut() = 0;

    virtual void RegisterAdultOTP(
        const Model::User& user, const Model::Text& password,
        std::function<void(const Model::Text& code, const Model::Text& mobileToken, Code)> callback) = 0;
    virtual void RegisterAdult(const Model::User& user, const Model::Text& password,
                               Callback<RegisteredState> callback) = 0;
    virtual void RegisterChild(const Model::Child& child, const Model::Text& password,
                               Callback<RegisteredState> callback) = 0;
    virtual void PasswordRecovery(Callback<RecoveryState> callback, const std::string& email) = 0;
    virtual void DeleteChild(const std::string& childId, Callback<DeleteState> callback) = 0;

    virtual SyncState GetState() const = 0;
    virtual LoginState GetLoginState() const = 0;
    virtual UsertableInnerState InnerState() const = 0;
    virtual Event<UsertableInnerState>& InnerStateChanged() = 0;
    // Answers once it is known. Only the latest question is remembered.
    virtual void IsLoggedIn(std::function<void(LoginState)> callback) = 0;
    virtual bool IsUserHavePermission(const std::string& userId) const = 0;  // whether it is of this account
};
