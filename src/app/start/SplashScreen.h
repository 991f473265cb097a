#pragma once

#include "scene/Component.h"

class LoaderManeger;
class Text;

// Shows the splash while the tables, the sign-in and the maintenance flag are fetched, and lets the main
// scene begin when all of them allow it. Otherwise a window says why not.
class SplashScreen : public Component {
public:
    void Describe(Fields& f) override;

    // A form in which versions compare as texts: "1.2b" gives "0000000001.0000000002---------B".
    static std::string VersionConvert(std::string_view version);

    void OnUpdateButtonClick();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    // While it is quick, the first screens show today's data instead of yesterday's.
    static constexpr double refreshTime = 3;  // seconds, at most
    // A network that accepts and never answers counts as none, for whoever has all that it takes.
    static constexpr double silenceTime = 7;

    double GetSeconds() const;  // since the start
    void OnApiError(const std::string& error);
    void TestReleaseGate();
    void ShowNoInternet();
    void UpdateFailureDetails();

    Routine LoadScene();
    Routine WaitForMaintenanceAnswer();

    float mDelay = 3;  // seconds, at least, until the main scene
    float mAnimLength = 7;
    float mVersionDelay = 6;
    std::string mSceneToLoad = "app";
    Ref<LoaderManeger> mLoaderManeger;
    Ref<SceneObject> mNoInternetWindow;
    Ref<SceneObject> mAppMaintenanceWindow;
    Ref<SceneObject> mUpdateWindow;
    Ref<SceneObject> mUpdateButton;
    Ref<Text> mVersionInfoText;
    Ref<Text> mNoInternetText;

    double mStartTime = 0;
    bool mUserReady = false;
    bool mHasFailed = false;
    bool mIsReleased = false;
    bool mHasTimedOut = false;  // the main scene then begins whatever the gates say
    std::string mApiErrors;
};
