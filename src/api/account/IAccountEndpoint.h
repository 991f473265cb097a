#pragma once

#include "api/engine/AccountHandler.h"

// Sign-in, the signed-in account and its children. Passwords are given in the clear and leave only as
// digests.
class IAccountEndpoint {
public:
    using AccountCallback = AccountHandler::AccountCallback;
    using UserCallback = AccountHandler::UserCallback;
    using ChildCallback = std::function<void(Record<Model::Child>)>;
    using TextCallback = std::function<void(const std::string&)>;
    using Callback = std::function<void()>;
    using Text = Model::Text;

    virtual ~IAccountEndpoint() = default;

    virtual void Login(AccountCallback callback, ErrorMessage errorCallback, const std::string& userName,
                       const Text& password) = 0;
    virtual void LoginWithSSO(AccountCallback callback, ErrorMessage errorCallback, const std::string& token,
                              const std::string& ssoId, const std::string& testServer = {}) = 0;

    // These answer with the address that the server leads to: an activation link.
    virtual void StartSSOLoginProcessWithClientCode(TextCallback callback, ErrorMessage errorCallback,
                                                    const std::string& ssoId,
                                                    const std::string& ssoClientCode,
                                                    const std::string& returnUrl,
                                                    const std::string& testServer = {}) = 0;
    virtual void StartSSOLoginProcessWithClientToken(TextCallback callback, ErrorMessage errorCallback,
                                                     const std::string& ssoId,
                                                     const std::string& ssoClientToken,
                                                     const std::string& returnUrl,
                                                     const std::string& testServer = {}) = 0;
    virtual void StartSSOBookLoginProcessWithClientCode(TextCallback callback, ErrorMessage errorCallback,
                                                        const std::string& bookId, const std::string& ssoId,
                                                        const std::string& ssoClientCode,
                                                        const std::string& returnUrl,
                                                        const std::string& testServer = {}) = 0;
    virtual void StartSSOBookLoginProcessWithClientToken(TextCallback callback, ErrorMessage errorCallback,
                                                         const std::string& bookId, const std::string& ssoId,
                                                         const std::string& ssoClientToken,
                                                         const std::string& returnUrl,
                                                         const std::string& testServer = {}) = 0;

    virtual void GetMe(AccountCallback callback, ErrorMessage errorCallback) = 0;
    virtual void GetMeCustomToken(AccountCallback callback, ErrorMessage errorCallback,
                                  const std::string& token) = 0;
    virtual void DeleteMe(std::function<void(bool)> callback, ErrorMessage errorCallback) = 0;
    virtual void LoginWithAccessCode(AccountCallback callback, ErrorMessage errorCallback,
                                     const std::string& accessToken) = 0;

    virtual void ReigsterChild(ChildCallback callback, ErrorMessage errorCallback, const Model::Child& child,
                               const Text& password) = 0;
    virtual void RegisterAdult(AccountCallback callback, ErrorMessage errorCallback, const Model::User& user,
                               const Text& password) = 0;
    virtual void SetChildLevel(Callback callback, ErrorMessage errorCallback, const std::string& childUserId,
                               const std::string& newLevel) = 0;
    virtual void SaveMyChild(ChildCallback callback, ErrorMessage errorCallback, const Model::Child& child,
                             const Text& password, bool usernameChanged) = 0;
    virtual void SaveMe(UserCallback callback, ErrorMessage errorCallback, const Model::User& user,
                        const Text& password, const Text& oldPassword, const Text& email) = 0;

    virtual void RefreshToken(Callback callback, ErrorMessage errorCallback) = 0;
    virtual void SetTokens(Text token, Text refreshToken) = 0;
    virtual void LogOut() = 0;
    virtual void PasswordRecovery(Callback callback, ErrorMessage errorCallback,
                                  const std::string& email) = 0;
    virtual Text GetToken() const = 0;
    virtual Text GetRefreshToken() const = 0;
    virtual void DeleteChild(Callback callback, ErrorMessage errorCallback, const std::string& childId) = 0;
};
