#pragma once

#include "api/account/IAccountOTPEndpoint.h"

class AccountOTPEndpoint : public IAccountOTPEndpoint {
public:
    void OTPLoginSendCode(TextCallback callback, ErrorMessage errorCallback,
                          const std::string& mobileNumber) override;
    void OTPLoginValidateCode(AccountCallback callback, ErrorMessage errorCallback,
                              const std::string& mobileNumber, const std::string& code) override;

    void OTPModSendCode(TextCallback callback, ErrorMessage errorCallback,
                        const std::string& mobileNumber) override;
    void OTPModValidateCode(Callback callback, ErrorMessage errorCallback, const std::string& mobileNumber,
                            const std::string& code) override;

    void OTPRegMe(RegistrationCallback callback, ErrorMessage errorCallback, const Model::User& user,
                  const Model::Text& password) override;
    void OTPRegResend(TextCallback callback, ErrorMessage errorCallback,
                      const std::string& mobileToken) override;
    void OTPRegValidate(TextCallback callback, ErrorMessage errorCallback, const std::string& mobileToken,
                        const std::string& code) override;
    void OTPRegCancel(Callback callback, ErrorMessage errorCallback, const std::string& mobileToken) override;
    void OTPLoginMobilePassword(AccountCallback callback, ErrorMessage errorCallback,
                                const std::string& mobileToken, const std::string& mobileTokenPass) override;
};
