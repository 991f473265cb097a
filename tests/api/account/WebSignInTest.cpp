/*
 * Drives two sign-ins that run through a web page, without showing a page. The fixture replaces
 * the helpers' openers with functions that keep the address in `page`, and writes names, error
 * codes and deep links into `heard`. A test starts a login, plays the page's part itself, and then
 * compares what was heard with the requests that were sent. The login has to come first, because
 * the state that the redirect needs is read out of `page`.
 */
#include "api/ServiceTest.h"
#include "api/account/ClasseraLoginHelper.h"
#include "api/account/OAuthLoginHelper.h"
#include "base/Clock.h"
#include "device/Application.h"
#include "net/HttpClient.h"

namespace {

class WebSignInTest : public ServiceTest {
protected:
    // These hooks are static and capture this fixture, so they work only while it lives; the next
    // fixture puts its own in their place.
    WebSignInTest() {
        const auto open = [this](const std::string& address, ErrorMessage) { page = address; };
        OAuthLoginHelper::openWebViewForAppleLogin = open;
        ClasseraLoginHelper::openWebViewForClasseraLogin = open;
        ClasseraLoginHelper::activeAppWithDeeplink = [this](const std::string& link, auto&&...) {
            heard.push_back(link);
        };
    }

    // Names and error codes go into the same list, so one comparison shows which callback ran and
    // how often.
    auto HearAccount() {
        return [this](const Record<Model::User>& user, auto&&) { heard.push_back(user->GetName()); };
    }
    ErrorMessage HearError() {
        return [this](const std::string&, Model::ErrorCode code) {
            heard.push_back(std::to_string(static_cast<int>(code)));
        };
    }

    // What Apple's page does once the user is signed in there.
    void FinishPage() {
        // 7 is the length of "&state=". The state is taken up to the end of the address, so it has
        // to be the last parameter there.
        const std::string state = page.substr(page.find("&state=") + 7);
        HttpClient::Send(*this->subscriber,
                         {.address = address + "api/oauth/apple/redirect?code=1&state=" + state},
                         [](auto&&) {});
        RunFrames();
    }

    std::string page;
    std::unique_ptr<Subscriber> subscriber = std::make_unique<Subscriber>();
};

TEST_F(WebSignInTest, SignsInWithAppleOnReturn) {
    OAuthLoginHelper::LoginStandaloneApple(HearAccount(), HearError());
    EXPECT_NE(page.find("?url="), std::string::npos);
    const std::size_t place =
        page.find("?client_id=demo.reader&redirect_uri=" + address +
                  "api/oauth/apple/redirect&response_type=code&response_mode=query&state=state_");
    EXPECT_NE(place, std::string::npos) << page;
    FinishPage();
    // Drops the requests made so far, so that the list below holds only what the return to the app
    // sets off.
    TakeSent();
    // Focus is lost once and gained twice, yet one name and one token request are expected: the
    // second return must not sign in again.
    Application::EventFocus()(false);
    Application::EventFocus()(true);
    Application::EventFocus()(true);
    EXPECT_EQ(TakeHeard(), Lines{"Robin Park"});
    EXPECT_EQ(TakeSent(), (Lines{R"(POST /api/oauth/apple/standalone {"client_id":2,)"
                                 R"("client_secret":"demo000000000000000000000000000000000app","state":")" +
                                     page.substr(page.find("&state=") + 7) + R"("})",
                                 "GET /api/mobile/children"}));
}

TEST_F(WebSignInTest, AsksAgainUntilItGivesUp) {
    OAuthLoginHelper::LoginStandaloneApple(HearAccount(), HearError());
    OAuthLoginHelper::SendRequestApple();
    EXPECT_EQ(TakeHeard(), Lines{"404"});
    // With no page finished, one call ends in a single 404 after seven requests.
    EXPECT_EQ(TakeWhole().size(), 7u);
    OAuthLoginHelper::SendRequestApple();  // nobody waits for it any more
    EXPECT_EQ(TakeHeard(), Lines{});
    EXPECT_EQ(TakeWhole().size(), 0u);

    Clock::SetDate(DateTime::FromDate(2026, 12, 24));
    OAuthLoginHelper::LoginStandaloneApple(HearAccount(), HearError());
    // 0 to 120 makes 121 rounds of four quarter steps, 121 seconds in all. After that wait one
    // request is enough to give up, not seven.
    for (int second = 0; second <= 120; ++second) {
        for (int i = 0; i < 4; ++i) Clock::Advance(0.25f);
    }
    OAuthLoginHelper::SendRequestApple();
    EXPECT_EQ(TakeHeard(), Lines{"404"});
    EXPECT_EQ(TakeWhole().size(), 1u);
    // The set date would otherwise stay for the tests that run later.
    Clock::UseSystemDate();
}

TEST_F(WebSignInTest, TurnsASchoolsTokenIntoALink) {
    ClasseraLoginHelper::LoginWithClassera("https://school.example/", HearAccount(), HearError());
    EXPECT_EQ(page, "https://school.example/");
    ClasseraLoginHelper::SendClasseraRequest("demo-family");
    EXPECT_EQ(TakeHeard(), Lines{"lirrareading://?ssoId=classera&token=demo-family-server"});
    EXPECT_EQ(TakeSent(), Lines{"GET /api/oauth/sso/app/login/classera?token=demo-family"});
    // The token in the link begins with the same text, so this finds either of them in the log.
    EXPECT_EQ(log.find("demo-family"), std::string::npos);

    ClasseraLoginHelper::LoginWithClassera("https://school.example/", HearAccount(), HearError());
    // A blank token is refused with 400 before anything is sent.
    ClasseraLoginHelper::SendClasseraRequest(" ");
    EXPECT_EQ(TakeHeard(), Lines{"400"});
    EXPECT_EQ(TakeSent(), Lines{});
}

}  // namespace
