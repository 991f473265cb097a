#pragma once

#include "api/account/IAccountEndpoint.h"

class AccountEndpoint : public IAccountEndpoint {
public:
    void Login(AccountCallback callback, ErrorMessage errorCallback, const std::string& userName,
               const Text& password) override;
    void LoginWithSSO(AccountCallback callback, ErrorMessage errorCallback, const std::string& token,
                      const std::string& ssoId, const std::string& testServer) override;
    void LoginWithAccessCode(AccountCallback callback, ErrorMessage errorCallback,
                             const std::string& accessToken) override;

    void StartSSOLoginProcessWithClientCode(TextCallback callback, ErrorMessage errorCallback,
                                            const std::string& ssoId, const std::string& ssoClientCode,
                                            const std::string& returnUrl,
                                            const std::string& testServer) override;
    void StartSSOLoginProcessWithClientToken(TextCallback callback, ErrorMessage errorCallback,
                                             const std::string& ssoId, const std::string& ssoClientToken,
                                             const std::string& returnUrl,
                                             const std::string& testServer) override;
    void StartSSOBookLoginProcessWithClientCode(TextCallback callback, ErrorMessage errorCallback,
                                                const std::string& bookId, const std::string& ssoId,
                                                const std::string& ssoClientCode,
                                                const std::string& returnUrl,
                                                const std::string& testServer) override;
    void StartSSOBookLoginProcessWithClientToken(TextCallback callback, ErrorMessage errorCallback,
                                                 const std::string& bookId, const std::string& ssoId,
                                                 const std::string& ssoClientToken,
                                                 const std::string& returnUrl,
                                                 const std::string& testServer) override;

    static void GetChildren(const AccountCallback& callback, const ErrorMessage& errorCallback) {
        AccountHandler::FetchChildren(callback, errorCallback);
    }
    void GetMe(AccountCallback callback, ErrorMessage errorCallback) override;
    void GetMeCustomToken(AccountCallback callback, ErrorMessage errorCallback,
                          const std::string& token) override;
    void RegisterAdult(AccountCallback callback, ErrorMessage errorCallback, const Model::User& user,
                       const Text& password) override;
    void SaveMe(UserCallback callback, ErrorMessage errorCallback, const Model::User& user,
                const Text& password, const Text& oldPassword, const Text& email) override;
    void DeleteMe(std::function<void(bool)> callback, ErrorMessage errorCallback) override;
    void PasswordRecovery(Callback callback, ErrorMessage errorCallback, const std::string& email) override;

    void ReigsterChild(ChildCallback callback, ErrorMessage errorCallback, const Model::Child& child,
                       const Text& password) override;
    void SaveMyChild(ChildCallback callback, ErrorMessage errorCallback, const Model::Child& child,
                     const Text& password, bool usernameChanged) override;
    void SetChildLevel(Callback callback, ErrorMessage errorCallback, const std::string& childUserId,
                       const std::string& newLevel) override;
    void DeleteChild(Callback callback, ErrorMessage errorCallback, const std::string& childId) override;

    void RefreshToken(Callback callback, ErrorMessage errorCallback) override;
    void SetTokens(Text token, Text refreshToken) override;
    Text GetToken() const override { return AccountHandler::GetAccessToken(); }
    Text GetRefreshToken() const override { return AccountHandler::GetRefreshToken(); }
    void LogOut() override { AccountHandler::LogOut(); }
};
