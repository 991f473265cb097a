#pragma once

#include "data_model/ErrorCode.h"
#include "scene/Component.h"

class Button;
class Slider;
class StringPresenter;

// The one place on a screen that is Download, then the download's progress, then Play.
class DownloadControls : public Component {
public:
    Ref<StringPresenter> mBookIdPresenter;
    Ref<Button> mDownloadButton;
    Ref<Button> mPlayButton;
    Event<> onError;

    void Describe(Fields& f) override;

    virtual void Download() = 0;
    virtual void Play() = 0;
    void Press();  // whichever of the two is shown

    void OnProgressRecived(float progress);  // the bar never moves backwards
    void OnErrorRecived(const std::string& message, Model::ErrorCode code) {
        Fail(message, code, State::Failed);
    }

protected:
    enum class State { Missing, Failed, Downloading, Stored, StoredButFailed };

    void OnCreate() override;

    void Fail(const std::string& message, Model::ErrorCode code, State state);
    void Show(State state);
    void Show(bool isDownloaded, bool isDownloading);
    float GetProgress() const { return mProgress; }

private:
    void SetProgress(float progress);

    bool addClickListeners = true;
    Ref<SceneObject> mProgressRoot;
    Ref<Slider> mProgressBar;
    Ref<SceneObject> mFailedSign;
    float mProgress = 0;
};
