/*
 * Holds the splash until the tables are loaded, the login is settled, the version is new enough
 * and no maintenance is reported. OnFrame polls these conditions and opens the gate by setting
 * mIsReleased. The LoadScene routine loads the next scene meanwhile, waits for the gate and is the
 * one place that lets that scene appear. API errors are collected from creation on, but shown only
 * once the loader has failed.
 */
#include "app/start/SplashScreen.h"

#include "api/engine/APIRequestHandler.h"
#include "api/side/RegionProvider.h"
#include "app/start/FirstScreenDispatcher.h"
#include "app/start/LoaderManeger.h"
#include "app/start/MaintenanceChecker.h"
#include "base/Clock.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "base/Unicode.h"
#include "data_model/providers/IConfigDataProvider.h"
#include "data_model/providers/IUserProvider.h"
#include "device/Application.h"
#include "local_db/LocalData.h"
#include "program/ProgramVersion.h"
#include "scene/ComponentType.h"
#include "scene/SceneLoad.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"
#include "ui_kit/forms/PhoneInput.h"

REGISTER_COMPONENT(SplashScreen);

namespace {

std::string GetConfig(const std::string& key) {
    return LocalData::configDataTable().GetString(key).value_or("");
}
std::string MinVersion() { return GetConfig("min_android_version"); }
std::string UpdateUrl() { return GetConfig("update_android_url"); }

bool IsMaintenance() { return MaintenanceChecker::Instance && MaintenanceChecker::Instance->isMaintenance; }

std::string Pad(std::string_view text, char filler) {
    constexpr std::size_t width = 10;
    // "7" with '0' becomes "0000000007". The min keeps the unsigned difference from wrapping, so
    // longer text stays whole.
    return std::string(width - std::min(text.size(), width), filler).append(text);
}

// "CN/D - CN - v1.0"
std::string GetVersionLine() {
    constexpr std::array originLetters{"", "I", "D", "M"};
    const bool isChinese = RegionProvider::CurrentRegion() == RegionProvider::Region::Chinese;
    // The origin's number picks the letter, so the array must follow the order of that enum; at
    // throws for a number beyond it.
    return std::string(isChinese ? "CN/" : "INT/") +
           originLetters.at(static_cast<std::size_t>(RegionProvider::CurrentOrigin())) + " - " +
           Unicode::ToUpper(RegionProvider::CurrentLocation()) + " - v" + programVersion;
}

void SetShown(SceneObject* object, bool isShown) {
    if (object) object->SetActive(isShown);
}

}  // namespace

void SplashScreen::Describe(Fields& f) {
    Component::Describe(f);
    f("delay", mDelay)("animLength", mAnimLength)("versionDelay", mVersionDelay)("sceneToLoad", mSceneToLoad);
    f("loaderManeger", mLoaderManeger)("versionInfoText", mVersionInfoText);
    f("noInternetWindow", mNoInternetWindow)("noInternetText", mNoInternetText);
    f("appMaintenanceWindow", mAppMaintenanceWindow);
    f("updateWindow", mUpdateWindow)("updateButton", mUpdateButton);
    f.Operation("OnUpdateButtonClick", &SplashScreen::OnUpdateButtonClick);
}

// Makes a key that can be compared as plain text: padding puts "1.12" above "1.9". Only the first
// two parts count, so "1.12.3" equals "1.12", and an empty text ranks like "0".
std::string SplashScreen::VersionConvert(std::string_view version) {
    const std::string text = Unicode::ToUpper(version);
    const std::size_t dot = std::min(text.find('.'), text.size());
    std::string minor = dot < text.size() ? text.substr(dot + 1) : "";
    minor = minor.substr(0, minor.find('.'));
    // Finds a letter at the end of the second part. "1.12b" has it at 2 and gives
    // "0000000001.0000000012---------B". "1.12" has none, so ten dashes follow, and as '-' sorts
    // before letters it ranks below "1.12b".
    const std::size_t suffix = std::min(minor.find_last_not_of("0123456789"), minor.size());
    return Pad(text.substr(0, dot), '0') + "." + Pad(minor.substr(0, suffix), '0') +
           Pad(minor.substr(suffix), '-');
}

void SplashScreen::OnUpdateButtonClick() { Application::OpenAddress(UpdateUrl()); }

void SplashScreen::OnCreate() { APIRequestHandler::eventError().Add(this, &SplashScreen::OnApiError); }

void SplashScreen::OnApiError(const std::string& error) {
    LogInfo("SPLASH API ERROR: " + error);
    mApiErrors += (mApiErrors.empty() ? "" : " / ") + error;
    UpdateFailureDetails();
}

void SplashScreen::OnStart() {
    mStartTime = Clock::GetTime();
    PhoneInput::defaultCountryCode = RegionProvider::DeviceRegionCountry2Letter;
    mVersionInfoText->SetText(GetVersionLine());
    // The answer may come after the splash has gone, hence the Ref; the dispatcher gets the state
    // even then. Any state makes the user ready, an error included, so a failed query doesn't
    // block the gate.
    LocalData::userProvider().IsLoggedIn([splash = Ref<SplashScreen>(this)](LoginState state) {
        LogInfo("OnLoginStateChanged");
        FirstScreenDispatcher::SetFirstScreen(state);
        if (splash) splash->mUserReady = true;
    });
    StartRoutine(LoadScene());
}

double SplashScreen::GetSeconds() const { return Clock::GetTime() - mStartTime; }

void SplashScreen::OnFrame() {
    const double seconds = GetSeconds();
    // If the query stays silent this long, a user who is already known counts as signed in.
    // Without one the wait goes on.
    if (seconds >= silenceTime && !mUserReady && LocalData::userProvider().GetLoggedInUser()) {
        FirstScreenDispatcher::SetFirstScreen(LoginState::LoggedIn);
        mUserReady = true;
    }
    if (seconds >= mDelay) TestReleaseGate();
    // A failure brings the version line forward, ahead of its delay.
    mVersionInfoText->GetObject().SetActive(seconds >= mVersionDelay || mLoaderManeger->StartLoadFailed);
    if (mLoaderManeger->StartLoadFailed) ShowNoInternet();
    if (IsMaintenance()) SetShown(mAppMaintenanceWindow.Get(), true);
}

void SplashScreen::TestReleaseGate() {
    // Once open, the gate isn't tested again.
    if (mIsReleased || IsMaintenance() || !mLoaderManeger->StartLoadDone || !mUserReady) return;
    // The tables are usable by now, but a running refresh may still bring a newer minimum version.
    // It is waited for only until refreshTime, counted from OnStart.
    if (GetSeconds() < refreshTime && mLoaderManeger->IsRefreshing()) return;
    // While the program is too old this stays false, and the test runs again in the next frame.
    mIsReleased = VersionConvert(programVersion) >= VersionConvert(MinVersion());
    if (mIsReleased) return;
    SetShown(mUpdateWindow.Get(), true);
    // Without an address the button would have nothing to open.
    SetShown(mUpdateButton.Get(), !UpdateUrl().empty());
}

void SplashScreen::ShowNoInternet() {
    // OnFrame calls this in every frame after a failure; a second pass would add the listener
    // again.
    if (std::exchange(mHasFailed, true)) return;
    SetShown(mNoInternetWindow.Get(), true);
    mLoaderManeger->EventTableAnswered.Add(this, &SplashScreen::UpdateFailureDetails);
    UpdateFailureDetails();
}

void SplashScreen::UpdateFailureDetails() {
    // API errors call this before any failure as well. Their text waits in mApiErrors until the
    // window is there.
    if (!mHasFailed || !mNoInternetText) return;
    mNoInternetText->SetText(TranslationManager::GetTranslation("splash_check_connection") +
                             "\n<size=26>A: " + mApiErrors + "\nT: " + mLoaderManeger->GetTableStateInfo() +
                             "</size>");
}

Routine SplashScreen::LoadScene() {
    // Reading the scene's files shows nothing and changes nothing, so it needn't wait.
    const auto load = SceneLoad::Start(mSceneToLoad);
    // The animation gets its full time even when everything else is ready.
    co_await Seconds{mAnimLength};
    co_await WaitForMaintenanceAnswer();
    // The gate may have opened before the answer "maintenance" came.
    while (!mHasTimedOut && (!mIsReleased || IsMaintenance())) co_await NextFrame();
    // A timeout ends the wait above whatever the gate says, so this is also reached without a
    // release.
    load->AllowActivation();
}

// Without a connection no answer will come, and nobody waits for it who has all else.
Routine SplashScreen::WaitForMaintenanceAnswer() {
    const double start = Clock::GetRealTime();
    const auto isOver = [this] {
        const auto& checker = MaintenanceChecker::Instance;
        // No checker means no answer to wait for, and a usable answer ends the wait at once,
        // whatever it says. A failed request or a long silence ends it only when the gate is open.
        return !checker || checker->receivedApiResponse ||
               (mIsReleased && (checker->hasFailed || GetSeconds() >= silenceTime));
    };
    while (!isOver()) {
        co_await NextFrame();
        // This limit counts from the start of this wait, after the animation, while GetSeconds
        // counts from OnStart.
        if (Clock::GetRealTime() - start <= APIRequestHandler::TIMEOUT) continue;
        LogError(std::to_string(APIRequestHandler::TIMEOUT) +
                 " timeout reached on SplashScreen waiting for Maintenance API checker response");
        // Tells LoadScene not to wait for the gate any more.
        mHasTimedOut = true;
        break;
    }
    LogInfo("Response in " + Numbers::ToText(static_cast<float>(Clock::GetRealTime() - start)) + " sec");
}
