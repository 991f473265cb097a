#include <gtest/gtest.h>
#include <unicode/locid.h>

#include "api/engine/ServiceSettings.h"
#include "app/logs/LoggingHelp.h"
#include "app/start/DateHandler.h"
#include "app/start/DesktopLanguage.h"
#include "app/start/PrivacyPolicyScene.h"
#include "app/start/SplashScreen.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "base/Preferences.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "local_db/LocalData.h"
#include "net/HttpClient.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"

namespace {

TEST(SplashScreen, ComparesVersionsByTheirFirstTwoParts) {
    const std::pair<const char*, const char*> cases[] = {
        {"2.13", "0000000002.0000000013----------"}, {"2", "0000000002.0000000000----------"},
        {"1.2b", "0000000001.0000000002---------B"}, {"1.2.3", "0000000001.0000000002----------"},
        {"1.b", "0000000001.0000000000---------B"},  {"", "0000000000.0000000000----------"},
    };
    for (const auto& [version, form] : cases) EXPECT_EQ(SplashScreen::VersionConvert(version), form);
}

TEST(DateHandler, ReadsADaytimeReply) {
    EXPECT_EQ(DateHandler::ParseReply("\n60436 24-05-06 14:03:22 50 0 0 UTC(NIST) *"),
              DateTime::FromDate(2024, 5, 6, 14, 3, 22).AddSeconds(0.5));
    EXPECT_FALSE(DateHandler::ParseReply("\n60436 24-05-06"));
    EXPECT_FALSE(DateHandler::ParseReply("Monday, May 6, 2024 14:03:22-UTC"));
}

TEST(DesktopLanguage, IsTakenIfItIsOneOfOurs) {
    const icu::Locale earlier = icu::Locale::getDefault();
    const std::pair<const char*, const char*> cases[] = {
        {"en_GB", "en"}, {"en_US_POSIX", "en"}, {"zh_CN", "cn"}, {"fr_FR", "cn"}};
    for (const auto& [desktop, language] : cases) {
        UErrorCode status = U_ZERO_ERROR;
        icu::Locale::setDefault(icu::Locale(desktop), status);
        TakeDesktopLanguage();
        EXPECT_EQ(Translations::GetName(LocalData::settingsDatabase().Settings().language), language)
            << desktop;
    }
    UErrorCode status = U_ZERO_ERROR;
    icu::Locale::setDefault(earlier, status);
    LocalData::settingsDatabase().Settings().language = Translations::defaultLanguage;
}

class LoggingHelpTest : public testing::Test {
protected:
    LoggingHelpTest() {
        Folders::SetAssets("assets");
        ServiceSettings::Get().sideAddress = "http://127.0.0.1:1/";
        Preferences::Remove("applicationSuccessfulQuit");
        Files::Remove(Folders::GetData() + "/debug.log");
    }
    ~LoggingHelpTest() override { Scene::Clear(); }

    static LoggingHelp& StartRun() {
        Scene::Clear();
        return SceneObject::Create("Log").Add<LoggingHelp>();
    }
    static std::string Read(const std::string& name) {
        return Files::Read(Folders::GetData() + "/" + name).value_or("");
    }
};

TEST_F(LoggingHelpTest, ReportsARunThatEndedSuddenlyOnceConsentIsGiven) {
    Preferences::Remove(PrivacyPolicyScene::consentPreference);
    StartRun();
    StartRun().OnMyAppQuit();
    Preferences::Set(PrivacyPolicyScene::consentPreference, 1);
    StartRun();
    EXPECT_FALSE(HttpClient::IsBusy());
    StartRun();
    EXPECT_TRUE(HttpClient::IsBusy());
}

TEST_F(LoggingHelpTest, KeepsTwoRunsAndTheirNewestLines) {
    StartRun();
    LogWarning("first run");
    StartRun();
    EXPECT_TRUE(Read("debug_prev.log").starts_with("LOG STARTED\n--------\n"));
    EXPECT_NE(Read("debug_prev.log").find("Z - first run\n--------\n"), std::string::npos);

    for (int i = 0; i < 120; ++i) LogInfo(std::to_string(i) + std::string(1000, '.'));
    LogInfo(std::string(2 * LoggingHelp::MaxFileLengthInBytes, '.'));
    const std::string log = Read("debug.log");
    EXPECT_LE(log.size(), LoggingHelp::MaxFileLengthInBytes);
    EXPECT_EQ(log.find(" - 0."), std::string::npos);
    EXPECT_NE(log.find(" - 119."), std::string::npos);
}

}  // namespace
