/*
 * Runs the account forms as queries against the demo service and checks the one code that each
 * reports. The form builders give a set of fields, of which a test spoils or changes one, and
 * Submit runs it to its end. SetRules makes chosen calls of the service fail, TakeSent hands over
 * the calls made since it was last asked, and Users shows what the program holds afterwards. Most
 * tests sign in first, because the forms act on the active account.
 */
#include "screens/framework/submission/IProcess.h"
#include "screens/models/pickers/AvatarPickerItems.h"
#include "session/DemoTest.h"
#include "session/Users.h"

namespace {

class AccountRequestsTest : public DemoTest {
protected:
    // The one code that the request reports.
    int Submit(const char* query, QueryParams params) {
        std::vector<int> codes;
        const auto onEnded = [&](auto, const ProcessResponseCode& code) {
            codes.push_back(static_cast<int>(code.responseCode));
        };
        // The parameters are a copy, so the callback never gets into the caller's form, which can
        // be used again.
        params.Set(IProcess::callbackParam, std::make_shared<IProcess::Callback>(onEnded));
        PresenterSourceManager::RunQuery(query, std::make_shared<QueryParams>(params));
        RunFrames();
        // No report and more than one both give -1, which no test expects, so a form that answers
        // twice fails too.
        return codes.size() == 1 ? codes.front() : -1;
    }

    // Left as it is, this form passes the program's own checks and reaches the server, so a
    // changed field alone explains a refusal. The empty newPassword stands for no change.
    static QueryParams ChildForm(const char* field = "name", const std::string& value = "Mila Rose") {
        QueryParams form{{"targetUserId", mila},
                         {"name", "Mila"},
                         {"username", "mila.rose"},
                         {"newPassword", ""},
                         {"birthYear", "2019"}};
        form.Set(field, value);
        return form;
    }
    // SaveAdultRequest saves one part of the account at a time, and targetData says which, so the
    // other fields need not be there.
    static QueryParams PasswordForm(const char* old, const char* changed) {
        return {{"targetData", "newPassword"}, {"oldPassword", old}, {"newPassword", changed}};
    }
    static QueryParams EmailForm(const char* email, const char* password) {
        return {{"targetData", "addEmail"}, {"addEmail", email}, {"addPassword", password}};
    }
    static QueryParams Choice(const std::string& childId, const Lines& ids) {
        return {{"childId", childId}, {"selectedIds", QueryParams::ListOf(ids)}};
    }
};

TEST_F(AccountRequestsTest, AFaultyFormIsRefusedWithoutACall) {
    LogIn();
    TakeSent();
    // Each faulty field has its own code, such as 491 for the child's name and 494 for the birth
    // year. With both passwords bad the answer is 483, not 482, so the new one is blamed before
    // the old. Robin is the adult, hence the 400 where a child is asked for.
    const std::tuple<const char*, QueryParams, int> cases[]{
        {"SaveChildRequest", ChildForm("targetUserId", robin), 400},
        {"SaveChildRequest", ChildForm("name", "M"), 491},
        {"SaveChildRequest", ChildForm("username", "a b"), 492},
        {"SaveChildRequest", ChildForm("newPassword", "short"), 493},
        {"SaveChildRequest", ChildForm("birthYear", "Not chosen"), 494},
        {"SaveAdultRequest", {{"targetData", "email"}}, 400},
        {"SaveAdultRequest", {{"targetData", "name"}, {"name", " "}}, 481},
        {"SaveAdultRequest", PasswordForm("bad", "Good-one1"), 482},
        {"SaveAdultRequest", PasswordForm("bad", "bad"), 483},
        {"SaveAdultRequest", EmailForm("robin@", "Good-one1"), 485},
        {"SaveAdultRequest", EmailForm("robin@demo.example", "bad"), 486},
        {"AvatarPickerRequest", Choice(mila, {}), 400},
        {"TopicPickerRequest", Choice(robin, {"1"}), 400},
        {"AvatarPickerRequest", Choice("removed", {"1"}), 400},
        {"DeleteChildRequest", {}, 400},
        {"ModifyOTPRequest", {{"countryCode", "CN +86"}, {"mobileNumber", ""}}, 487},
        {"ModifyOTPValidateCodeRequest", {{"mobileNumber", "+44123"}}, 400},
        {"ModifyOTPValidateCodeRequest", {{"code", "246810"}}, 421},
    };
    for (const auto& [query, form, code] : cases) EXPECT_EQ(Submit(query, form), code) << query;

    SwitchUser(mila);
    // Clears the calls noted so far, so the last check tells only of the form below.
    TakeSent();
    // With a child active, even a well-formed adult form is refused.
    EXPECT_EQ(Submit("SaveAdultRequest", {{"targetData", "name"}, {"name", "Boss"}}), 400);
    EXPECT_EQ(TakeSent(), Lines());
}

TEST_F(AccountRequestsTest, ARefusalOfTheServerIsExplainedAndChangesNothing) {
    LogIn();
    const QueryParams name{{"targetData", "name"}, {"name", "Robin Hill"}};
    // The first number is the status that the server gives, the second the code that the form must
    // report. A 422 is put down to the child's name, 491, only if the form changes it: with the
    // old name "Mila" it is the general 490.
    const std::tuple<const char*, QueryParams, int, int> cases[]{
        {"SaveChildRequest", ChildForm(), 409, 495},
        {"SaveChildRequest", ChildForm(), 422, 491},
        {"SaveChildRequest", ChildForm("name", "Mila"), 422, 490},
        {"SaveChildRequest", ChildForm(), 400, 490},
        {"SaveAdultRequest", name, 422, 481},
        {"SaveAdultRequest", name, 409, 480},
        {"SaveAdultRequest", PasswordForm("Good-one1", "Good-one2"), 400, 484},
        {"SaveAdultRequest", PasswordForm("Good-one1", "Good-one2"), 409, 480},
        {"SaveAdultRequest", EmailForm("robin@demo.example", "Good-one1"), 409, 485},
        {"TopicPickerRequest", Choice(mila, {"1"}), 400, 470},
    };
    for (const auto& [query, form, status, code] : cases) {
        SetRules(R"([{"call": "PUT mobile/*", "status": )" + std::to_string(status) + "}]");
        EXPECT_EQ(Submit(query, form), code) << query << " " << status;
    }
    // The forms asked for "Robin Hill" and "Mila Rose", so the old names show that nothing was
    // taken over before the server agreed.
    EXPECT_EQ(Users::GetActive()->name, "Robin Park");
    EXPECT_EQ(Users::GetChildren().front()->name, "Mila");
}

TEST_F(AccountRequestsTest, ATroubleAfterwardsDoesNotUndoWhatTheServerHasDone) {
    // The account gets made, but the sign-in that follows it fails. The form reports 230 rather
    // than an error, and nobody is signed in.
    SetRules(R"([{"call": "POST oauth/token/password", "status": 503}])");
    EXPECT_EQ(Submit("RegisterAdultReq", {{"name", "Kim"},
                                          {"email", "kim@demo.example"},
                                          {"password", "Good-one1"},
                                          {"type", "Adult"},
                                          {"newsletter", false}}),
              230);
    EXPECT_FALSE(Users::GetLoggedIn());

    // Works only if the account was really made above.
    LogIn("kim@demo.example", "Good-one1");
    Submit("ModifyOTPRequest", {{"countryCode", "CN +86"}, {"mobileNumber", "13800138000"}});
    // The number is confirmed, and only the reading of the user afterwards fails, which must not
    // turn the 200 into an error.
    SetRules(R"([{"call": "GET mobile/users/me", "times": -1, "status": 500}])");
    EXPECT_EQ(
        Submit("ModifyOTPValidateCodeRequest", {{"code", "246810"}, {"mobileNumber", "+8613800138000"}}),
        200);
}

TEST_F(AccountRequestsTest, OnlyAnAddressThatTheServerRefusesIsBlamed) {
    // A 405 or 429 gives 450, which blames the address, while a 500 or 503 is the server's own
    // trouble and gives the general 400.
    for (const auto& [status, code] : {std::pair(405, 450), {429, 450}, {500, 400}, {503, 400}}) {
        SetRules(R"([{"call": "POST mobile/password_recovery", "times": -1, "status": )" +
                 std::to_string(status) + "}]");
        EXPECT_EQ(Submit("PasswordRecoveryRequest", {{"email", "family@demo.example"}}), code) << status;
    }
}

TEST_F(AccountRequestsTest, WhatIsOptionalCanBeLeftOut) {
    const QueryParams form{
        {"name", "Kim"}, {"countryCode", "CN +86"}, {"mobileNumber", "13800138000"}, {"password", ""}};
    // The password stays empty in both rounds, and the address is empty in the first.
    for (const char* email : {"", "kim@demo.example"}) {
        QueryParams sent = form;
        sent.Set("email", email);
        EXPECT_EQ(Submit("RegisterAdultOTPReq", sent), 200) << email;
    }
    // The blank after the code must do no harm.
    EXPECT_EQ(Submit("LoginCodeRequest", {{"accessCode", "THEO07 "}}), 220);
}

TEST_F(AccountRequestsTest, AChildsUnchangedSignInIsNotSent) {
    LogIn();
    TakeSent();
    // Sends the name that the child already has, along with the empty password of ChildForm.
    EXPECT_EQ(Submit("SaveChildRequest", ChildForm("username", *Users::GetChildren().front()->username)),
              290);
    const Lines sent = TakeSent();
    // The call itself is still made, for the rest of the form. ASSERT, because sent[0] is read
    // next.
    ASSERT_EQ(sent.size(), 1u);
    // Searched with its quotes, so that the field's key is meant and not some value that contains
    // the word.
    EXPECT_EQ(sent[0].find("\"username\""), std::string::npos);
    EXPECT_EQ(sent[0].find("\"password\""), std::string::npos);
    EXPECT_EQ(Users::GetChildren().front()->age, 7);
}

TEST_F(AccountRequestsTest, AChildPicksOnlyForItselfAndOnlyOneAnimal) {
    LogIn();
    SwitchUser(theo);
    const Lines animals = Column(Run<ScreenModel::AvatarPickerItems>("AvatarPicker"), "id");
    // ASSERT, since the entries 6 and 7 are used below and a shorter list would be read past its
    // end.
    ASSERT_GE(animals.size(), 8u);
    // Theo is active, yet the form names Mila and two animals. The choice must go to Theo, and
    // only the first animal counts.
    EXPECT_EQ(Submit("AvatarPickerRequest", Choice(mila, {animals[7], animals[6]})), 260);
    EXPECT_EQ(Users::GetActiveChild()->avatar->GetId(), animals[7]);
    // The first child is Mila, whose avatar must not have become the chosen one.
    EXPECT_NE(Users::GetChildren().front()->avatar->GetId(), animals[7]);
}

}  // namespace
