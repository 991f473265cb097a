#include <gtest/gtest.h>

#include "app/sign_in/FormRequests.h"
#include "app/sign_in/web/SampleWebView.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "device/Application.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "screens/framework/queries/QueryType.h"
#include "ui_kit/forms/PhoneInput.h"

namespace {

TEST(AccountForms, ReportTheirFirstFaultAtOnce) {
    Folders::SetAssets("assets");
    const std::string mail = "kim@demo.example", word = "Good-word1";
    const QueryParams adult{
        {"name", "Kim"}, {"email", mail}, {"password", word}, {"type", "Adult"}, {"newsletter", false}};
    const QueryParams child{
        {"name", "Noa"}, {"username", "noa.lee"}, {"password", word}, {"birthYear", "2019"}};
    const auto with = [](QueryParams params, const char* name, Value value) {
        params.Set(name, std::move(value));
        return params;
    };
    const std::tuple<const char*, QueryParams, int> cases[]{
        {"LoginRequest", {{"userName", mail}, {"policiesAccepted", false}}, 400},
        {"LoginRequest", {{"userName", "x"}, {"password", "x"}, {"policiesAccepted", false}}, 411},
        {"LoginRequest", {{"userName", "x"}, {"password", word}}, 410},
        {"LoginCodeRequest", {{"accessCode", "12345"}}, 420},
        {"LoginOTPRequest", {{"countryCode", "+44"}, {"mobileNumber", ""}}, 421},
        {"LoginOTPValidateCodeRequest", {{"mobileNumber", "+441"}}, 400},
        {"LoginOTPValidateCodeRequest", {{"code", "123456"}, {"mobileNumber", ""}}, 421},
        {"PasswordRecoveryRequest", {{"email", "kim"}}, 450},
        {"RegisterAdultReq", with(with(adult, "name", ""), "email", ""), 431},
        {"RegisterAdultReq", with(adult, "email", "kim"), 432},
        {"RegisterAdultReq", with(adult, "password", "short"), 433},
        {"RegisterAdultReq", with(adult, "type", "Teacher"), 434},
        {"RegisterAdultOTPReq", {{"name", "Kim"}, {"countryCode", "+44"}, {"mobileNumber", ""}}, 435},
        {"RegisterOTPValidateCodeRequest", {{"code", "123456"}}, 400},
        {"RegisterChildReq", with(child, "username", "noa"), 442},
        {"RegisterChildReq", with(with(child, "birthYear", "1999"), "password", ""), 445},
        {"RegisterChildReq", with(child, "password", ""), 444},
    };
    for (auto [query, params, expected] : cases) {
        std::vector<int> codes;
        params.Set(IProcess::callbackParam,
                   std::make_shared<IProcess::Callback>([&](auto, const ProcessResponseCode& code) {
                       codes.push_back(static_cast<int>(code.responseCode));
                   }));
        QueryType::Find(query)->Run(params);
        EXPECT_EQ(codes, std::vector{expected}) << query;
    }
}

TEST(AccountForms, TakeTheDialCodeFromAnyLabel) {
    for (const char* label : {"+44", " +44 ", "GB +44", "+44 United Kingdom"})
        EXPECT_EQ(FormRequests::GetFullNumber({{"countryCode", label}, {"mobileNumber", " 207 "}}), "+44207")
            << label;
}

TEST(AccountForms, LeaveOutAPrefixThatIsOnlyDialledAtHome) {
    Folders::SetAssets("assets");
    for (const auto& [country, typed, sent] : {
             std::tuple("GB", "07700900123", "+447700900123"),
             std::tuple("GB", "7700900123", "+447700900123"),
             std::tuple("IT", "0612345678", "+390612345678"),
             std::tuple("HU", "06201234567", "+36201234567"),
             std::tuple("RU", "89123456789", "+79123456789"),
             std::tuple("AG", "12015550123", "+12015550123"),
         }) {
        const auto& countries = CountryInfos::GetPacked();
        const auto chosen = std::ranges::find(countries, country, &CountryInfo::id);
        PhoneInput::selectedCountryInfo = *chosen;
        const QueryParams params{{"countryCode", "+" + chosen->countryCode}, {"mobileNumber", typed}};
        EXPECT_EQ(FormRequests::GetFullNumber(params), sent);
    }
    PhoneInput::selectedCountryInfo.reset();
}

// Loads whatever it is asked to.
struct InstantWebView : WebView {
    void Place(Rect) override {}
    void TakeKeys() override { ++timesOfKeys; }
    void SetTextZoom(int) override {}
    void RunScript(const std::string&) override {}
    void Load(const std::string& address) override {
        reports = {{Report::Kind::Started, address},
                   {Report::Kind::Hooked, address},
                   {Report::Kind::Loaded, address}};
    }
    std::vector<Report> TakeReports() override { return std::exchange(reports, {}); }

    std::vector<Report> reports;
    static inline int timesOfKeys = 0;
};

class SampleWebViewTest : public testing::Test {
protected:
    ~SampleWebViewTest() override {
        Scene::Clear();
        WebView::GetFactory() = formerFactory;
        Folders::SetAssets("assets");
    }

    WebView::Factory formerFactory =
        std::exchange(WebView::GetFactory(), [] { return std::make_unique<InstantWebView>(); });
    SampleWebView& view = SceneObject::Create("Page").Add<SampleWebView>();
};

TEST_F(SampleWebViewTest, LogsNoMoreOfAnAddressThanItsHost) {
    std::string log;
    Subscriber listener;
    EventLogged().Add(listener, [&](const LogLine& line) { log += line.text + "\n"; });
    for (const char* address :
         {"https://school.example/token:SECRET", "https://me:SECRET@school.example?a=SECRET",
          "https://school.example#SECRET"}) {
        ASSERT_TRUE(view.StartLoading(address));
        FrameLoop::RunFrame(0.1f);
    }
    EXPECT_NE(log.find("CallOnLoaded[https://school.example]"), std::string::npos);
    EXPECT_EQ(log.find("SECRET"), std::string::npos) << log;
}

TEST_F(SampleWebViewTest, TakesTheKeysWhenItAppearsAndWhenTheWindowReturns) {
    InstantWebView::timesOfKeys = 0;
    ASSERT_TRUE(view.StartLoading("https://school.example"));
    EXPECT_EQ(InstantWebView::timesOfKeys, 1);
    Application::EventFocus()(false);
    Application::EventFocus()(true);
    EXPECT_EQ(InstantWebView::timesOfKeys, 2);
    view.Close();
    Application::EventFocus()(true);
    EXPECT_EQ(InstantWebView::timesOfKeys, 2);
}

TEST_F(SampleWebViewTest, TellsACrashFromAClosedPage) {
    std::string told;
    Subscriber listener;
    view.webViewFailed.Add(listener, [&] { told += "failed "; });
    view.webViewGone.Add(listener, [&] { told += "gone "; });
    for (const auto kind : {WebView::Report::Kind::Gone, WebView::Report::Kind::Closed}) {
        WebView::GetFactory() = [kind] {
            struct EndingWebView : InstantWebView {
                void Load(const std::string&) override {}
            };
            auto ending = std::make_unique<EndingWebView>();
            ending->reports = {{kind, ""}};
            return ending;
        };
        ASSERT_TRUE(view.StartLoading("https://school.example"));
        FrameLoop::RunFrame(0.1f);
    }
    EXPECT_EQ(told, "failed gone ");
}

TEST_F(SampleWebViewTest, UnpacksOnlyPagesAmongTheAssets) {
    const std::string data = Folders::GetData();
    Folders::SetAssets(data + "/packed");
    for (const char* file : {"/packed/help.html", "/packed/help.js", "/outside.html"})
        Files::Write(data + file, "x");
    EXPECT_TRUE(view.StartLoading("help.html"));
    EXPECT_TRUE(Files::Exists(data + "/help.js"));
    for (const std::string& path : {std::string("../outside.html"), data + "/outside.html", std::string()})
        EXPECT_FALSE(view.StartLoading(path)) << path;
}

}  // namespace
