#pragma once

#include "scene/Component.h"

class Text;

// Says below a form why the server refused it.
class ServerError : public Component {
public:
    enum class ErrorType {
        LoginCode,
        Login,
        LoginOTPPhone,
        RegistrationAdult,
        RegistrationChild,
        ResetPassword,
        RegistrationMobileNumber,
        OTPCodeVerification
    };

    void Describe(Fields& f) override;

    // Shown by the first label of that type on the screen, or else kept until one appears or a newer message
    // takes its place.
    static void Set(std::string text, ErrorType type);
    static const std::string& Get();  // what is kept

    void SetErrorText();  // takes the kept message, if that is of its type
    void ClearErrorText() { Show(""); }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Show(const std::string& text);

    Ref<Text> mErrorText;
    Ref<SceneObject> mRoot;  // shown while there is a message
    ErrorType mDisplayedErrorType = ErrorType::LoginCode;
};

template <>
struct EnumNames<ServerError::ErrorType> {
    static constexpr std::array names{"LoginCode",
                                      "Login",
                                      "LoginOTPPhone",
                                      "RegistrationAdult",
                                      "RegistrationChild",
                                      "ResetPassword",
                                      "RegistrationMobileNumber",
                                      "OTPCodeVerification"};
};
