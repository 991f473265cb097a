/*
 * Follows sign-in and registration by codes for a mobile number. A first call brings back the code
 * and a second sends it in to be checked; registration adds a token that ties its steps together
 * and, once the code is accepted, a pass that serves to sign in. A step needs what the one before
 * it brought, so the tests wait with TakeHeard or RunFrames in between.
 */
#include "api/ServiceTest.h"
#include "api/account/AccountOTPEndpoint.h"
#include "data_model/users/Adult.h"

namespace {

// Stands twice in the bodies of OTPLoginValidateCode and OTPLoginMobilePassword, before and after
// their own members.
const std::string codeCredentials =
    R"("client_id":2,"client_secret":"demo000000000000000000000000000000000app")";

class OneTimeCodeTest : public ServiceTest {
protected:
    auto HearText() {
        return [this](const std::string& text) { heard.push_back(text); };
    }
    auto HearAccount() {
        return [this](const Record<Model::User>& user, auto&&) { heard.push_back(user->GetName()); };
    }

    AccountOTPEndpoint codes;
};

TEST_F(OneTimeCodeTest, SignsInByAMobileNumber) {
    codes.OTPLoginSendCode(HearText(), Fail(), "+442000000001");
    EXPECT_EQ(TakeHeard(), Lines{"246810"});
    codes.OTPLoginValidateCode(HearAccount(), Fail(), "+442000000001", "246810");
    EXPECT_EQ(TakeHeard(), Lines{"Robin Park"});
    codes.OTPModSendCode(HearText(), Fail(), "+442000000009");
    EXPECT_EQ(TakeHeard(), Lines{"246810"});
    codes.OTPModValidateCode([this] { heard.push_back("changed"); }, Fail(), "+442000000009", "246810");
    EXPECT_EQ(TakeHeard(), Lines{"changed"});
    EXPECT_EQ(
        TakeSent(),
        (Lines{R"(POST /api/oauth/OTPLoginSendCode {"mobileNumber":"+442000000001"})",
               "POST /api/oauth/OTPLoginValidateCode {" + codeCredentials +
                   R"(,"mobileNumber":"+442000000001","code":"246810",)" + codeCredentials + "}",
               "GET /api/mobile/children",
               R"(POST /api/oauth/OTPModSendCode {"mobileNumber":"+442000000009"})",
               R"(POST /api/oauth/OTPModValidateCode {"mobileNumber":"+442000000009","code":"246810"})"}));
}

TEST_F(OneTimeCodeTest, RegistersByAMobileNumber) {
    Model::Adult adult;
    adult.name = "Sam";
    adult.type = "Adult";
    // The quotes show that the number is escaped in the body.
    adult.mobileNumber = "+44 \"1\"";
    std::string token;
    // The callback fills token by reference when the answer comes, so the TakeHeard below must run
    // before token is used. No password is given, and the body then has no member for one.
    codes.OTPRegMe(
        [&](const Model::Text& code, const Model::Text& mobileToken) {
            heard.push_back(*code);
            token = *mobileToken;
        },
        Fail(), adult, {});
    EXPECT_EQ(TakeHeard(), Lines{"246810"});
    codes.OTPRegResend(HearText(), Fail(), token);
    EXPECT_EQ(TakeHeard(), Lines{"246810"});
    codes.OTPRegValidate(HearText(), Fail(), token, "246810");
    // What the check returns takes the place of a password in the next call.
    const std::string pass = TakeHeard().at(0);
    codes.OTPLoginMobilePassword(HearAccount(), Fail(), token, pass);
    EXPECT_EQ(TakeHeard(), Lines{"Sam"});
    EXPECT_EQ(
        TakeSent(),
        (Lines{R"(POST /api/mobile/users/OTPRegMe {"mobileNumber":"+44 \"1\"","name":"Sam","type":"Adult",)"
               R"("IsUserSSO":false,"IsOfflineAvailable":true,"IsViewRestricted":false,)"
               R"("IsCloseButtonNeeded":false,"IsStayLoggedIn":false,)"
               R"("consentMarketing":true,"consentChildStats":true})",
               R"(POST /api/mobile/users/OTPRegResend {"mobileToken":")" + token + R"("})",
               R"(POST /api/mobile/users/OTPRegValidate {"mobileToken":")" + token + R"(","code":"246810"})",
               "POST /api/oauth/OTPLoginMobilePassword {" + codeCredentials + R"(,"mobileToken":")" + token +
                   R"(","mobileTokenPass":")" + pass + R"(",)" + codeCredentials + "}",
               "GET /api/mobile/children"}));
    // Neither the code nor the token may show up in the log, though both went out in requests.
    EXPECT_EQ(log.find("246810"), std::string::npos);
    EXPECT_EQ(log.find(token), std::string::npos);
}

TEST_F(OneTimeCodeTest, CancelsARegistration) {
    Model::Adult adult;
    adult.type = "Adult";
    std::string token;
    codes.OTPRegMe([&](auto&&, const Model::Text& mobileToken) { token = *mobileToken; }, Fail(), adult,
                   "secret");
    // Until the answer is in, token is empty and the cancellation would go out without it.
    RunFrames();
    codes.OTPRegCancel([this] { heard.push_back("cancelled"); }, Fail(), token);
    EXPECT_EQ(TakeHeard(), Lines{"cancelled"});
    // The request at 0 is the registration itself.
    EXPECT_EQ(TakeSent().at(1), R"(POST /api/mobile/users/OTPRegCancel {"mobileToken":")" + token + R"("})");
}

TEST_F(OneTimeCodeTest, AnswersWithoutACode) {
    // A result without a code isn't an error: the callback hears an empty text.
    SetRules(R"([{"call": "POST oauth/OTPLoginSendCode", "body": {"result": {}}}])");
    codes.OTPLoginSendCode(HearText(), Fail(), "+442000000001");
    EXPECT_EQ(TakeHeard(), Lines{""});
}

}  // namespace
