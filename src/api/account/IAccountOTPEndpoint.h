#pragma once

#include "api/engine/AccountHandler.h"

// Sign-in, registration and change of a mobile number by codes that the server texts to it. Codes that an
// answer carries are neither logged nor shown.
class IAccountOTPEndpoint {
public:
    using AccountCallback = AccountHandler::AccountCallback;
    using TextCallback = std::function<void(const std::string&)>;
    using Callback = std::function<void()>;
    using RegistrationCallback = std::function<void(const Model::Text& code, const Model::Text& mobileToken)>;

    virtual ~IAccountOTPEndpoint() = default;

    virtual void OTPLoginSendCode(TextCallback callback, ErrorMessage errorCallback,
                                  const std::string& mobileNumber) = 0;
    virtual void OTPLoginValidateCode(AccountCallback callback, ErrorMessage errorCallback,
                                      const std::string& mobileNumber, const std::string& code) = 0;
    virtual void OTPModSendCode(TextCallback callback, ErrorMessage errorCallback,
                                const std::string& mobileNumber) = 0;
    virtual void OTPModValidateCode(Callback callback, ErrorMessage errorCallback,
                                    const std::string& mobileNumber, const std::string& code) = 0;
    virtual void OTPRegMe(RegistrationCallback callback, ErrorMessage errorCallback, const Model::User& user,
                          const Model::Text& password) = 0;
    virtual void OTPRegResend(TextCallback callback, ErrorMessage errorCallback,
                              const std::string& mobileToken) = 0;
    virtual void OTPRegValidate(TextCallback callback, ErrorMessage errorCallback,
                                const std::string& mobileToken, const std::string& code) = 0;
    virtual void OTPRegCancel(Callback callback, ErrorMessage errorCallback,
                              const std::string& mobileToken) = 0;
    virtual void OTPLoginMobilePassword(AccountCallback callback, ErrorMessage errorCallback,
                                        const std::string& mobileToken,
                                        const std::string& mobileTokenPass) = 0;
};
