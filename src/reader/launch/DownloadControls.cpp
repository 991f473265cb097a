/*
 * Switches one place on the screen between its download button, progress bar, play button and
 * failure sign. Derived classes supply Download and Play and report what happens through Show,
 * Fail and the progress and error handlers. Show(State) is where the parts are switched, and a
 * part that the scene leaves out is skipped.
 */
#include "reader/launch/DownloadControls.h"

#include "base/Logging.h"
#include "scene/SceneObject.h"
#include "screens/framework/presenters/ValuePresenters.h"
#include "ui/Button.h"
#include "ui/Slider.h"

void DownloadControls::Describe(Fields& f) {
    Component::Describe(f);
    f("bookIdPresenter", mBookIdPresenter)("downloadButton", mDownloadButton)("playButton", mPlayButton);
    f("progressRoot", mProgressRoot)("progressBar", mProgressBar);
    f("failedSign", mFailedSign)("addClickListeners", addClickListeners)("onError", onError);
    f.Value("progress", &DownloadControls::GetProgress);
    f.Operation("Download", &DownloadControls::Download).Operation("Play", &DownloadControls::Play);
    f.Operation("Press", &DownloadControls::Press);
}

void DownloadControls::OnCreate() {
    Show(State::Missing);
    if (!addClickListeners) return;
    if (mDownloadButton) mDownloadButton->onClick.Add(this, &DownloadControls::Download);
    if (mPlayButton) mPlayButton->onClick.Add(this, &DownloadControls::Play);
}

void DownloadControls::Press() {
    // When neither button is running, as during a download, a press does nothing.
    if (mPlayButton && mPlayButton->IsRunning()) return Play();
    if (mDownloadButton && mDownloadButton->IsRunning()) Download();
}

void DownloadControls::OnProgressRecived(float progress) {
    // After 0.6, a late 0.4 is dropped.
    if (progress > mProgress) SetProgress(progress);
}

void DownloadControls::Fail(const std::string& message, Model::ErrorCode code, State state) {
    LogError(Model::GetName(code) + " : " + message);
    Show(state);
    onError();
}

void DownloadControls::Show(bool isDownloaded, bool isDownloading) {
    // A running download outranks a stored file.
    Show(isDownloading ? State::Downloading : isDownloaded ? State::Stored : State::Missing);
}

void DownloadControls::Show(State state) {
    // Without this, a second download would show no progress until it had passed the first one's
    // last value.
    SetProgress(0);
    // These comparisons rely on the order of State: up to Failed there is Download, from Stored on
    // there is Play, and Downloading between them has neither.
    if (mDownloadButton) mDownloadButton->GetObject().SetActive(state <= State::Failed);
    if (mFailedSign) mFailedSign->SetActive(state == State::Failed || state == State::StoredButFailed);
    if (mProgressRoot) mProgressRoot->SetActive(state == State::Downloading);
    if (mPlayButton) mPlayButton->GetObject().SetActive(state >= State::Stored);
}

void DownloadControls::SetProgress(float progress) {
    mProgress = progress;
    if (mProgressBar) mProgressBar->SetValue(progress);
}
