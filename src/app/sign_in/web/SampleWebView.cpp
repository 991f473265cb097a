/*
 * Puts a native web view over the component's rectangle. A load request replaces the view, each
 * frame moves it and drains its reports, and those become log lines, events or the end of the
 * view. An empty mView means that no page is open, and the frame and focus work is then skipped.
 * Events fire in the middle of a frame, so a listener may close the view or load another page.
 */
#include "app/sign_in/web/SampleWebView.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "base/Replace.h"
#include "device/Application.h"
#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(SampleWebView);

namespace {

// Tokens stand in the path and the query, and the log leaves the device.
std::string GetSchemeAndHost(const std::string& address) {
    const std::size_t slashes = address.find("://");
    if (slashes == std::string::npos) return address.substr(0, address.find(':'));
    const std::string host =
        address.substr(slashes + 3, address.find_first_of("/?#", slashes + 3) - slashes - 3);
    return address.substr(0, slashes + 3) + host.substr(host.rfind('@') + 1);
}

// Copies the page, with the picture and the script of its name, to the data folder. "" when there is none.
std::string UnpackPage(const std::string& path) {
    // The names of the picture and the script are made from the ending, so it is required. A ".."
    // could lead the copies out of the data folder.
    if (!path.ends_with(".html") || path.starts_with('/') || path.find("..") != std::string::npos) return "";
    bool isWritten = false;
    // Each round overwrites isWritten, so the last one, for the page itself, decides. A missing
    // picture or script does no harm; keep ".html" at the end.
    for (const char* extension : {".jpg", ".js", ".html"}) {
        const std::string file = ReplaceAll(path, ".html", extension);
        const auto content = Folders::ReadAsset(file);
        isWritten = content && Files::Write(Folders::GetData() + "/" + file, *content);
    }
    return isWritten ? "file://" + Folders::GetData() + "/" + path : "";
}

}  // namespace

void SampleWebView::Describe(Fields& f) {
    Component::Describe(f);
    f("textZoom", mTextZoom);
}

// The old view goes first, so after a false answer no view is open, not even the earlier one.
bool SampleWebView::StartLoading(const std::string& url) {
    LogWarning("SampleWebView Is Started");
    Close();
    const std::string address = url.starts_with("http") ? url : UnpackPage(url);
    if (address.empty() || !WebView::GetFactory()) return false;
    mView = WebView::GetFactory()();
    if (!mView) return false;

    LogWarning("Set Margin");
    // An empty place differs from every rectangle. Otherwise a new view over an unmoved rectangle
    // would never be placed.
    mPlace.reset();
    FollowRectangle();
    mView->TakeKeys();
    mView->SetTextZoom(mTextZoom);
    mView->Load(ReplaceAll(address, " ", "%20"));
    return true;
}

void SampleWebView::OnCreate() {
    // The window system gives the keys to the whole window.
    Application::EventFocus().Add(*this, [this](bool hasFocus) {
        if (hasFocus && mView) mView->TakeKeys();
    });
}

void SampleWebView::OnFrame() {
    if (!mView) return;
    FollowRectangle();
    for (const WebView::Report& report : mView->TakeReports()) {
        if (mView) Handle(report);  // a listener may have closed it
    }
}

void SampleWebView::FollowRectangle() {
    const Rect place = GetRect().GetScreenRect();
    // Stores the new rectangle and compares the old one in one step, so the view is only touched
    // after a change.
    if (std::exchange(mPlace, place) != place) mView->Place(place);
}

// Needs an open view, which OnFrame checks before each report.
void SampleWebView::Handle(const WebView::Report& report) {
    using enum WebView::Report::Kind;
    switch (report.kind) {
        case Started:
            return LogInfo("CallOnStarted[" + GetSchemeAndHost(report.text) + "]");
        case Loaded:
            LogInfo("CallOnLoaded[" + GetSchemeAndHost(report.text) + "]");
            // Nothing waits for the result; a message from the page is only logged.
            mView->RunScript("app.postMessage('ua=' + navigator.userAgent)");
            return webViewLoaded(report.text);
        case Hooked:
            return LogInfo("CallOnHooked[" + GetSchemeAndHost(report.text) + "]");
        case Message:
            return LogInfo("CallFromJS[" + report.text + "]");
        case Error:
            LogError("CallOnError[" + report.text + "]");
            return webViewFailed();
        case HttpError:
            // Unlike Error, this raises no event.
            return LogError("CallOnHttpError[" + report.text + "]");
        case Progress:
            // Text that isn't a number counts as 0.
            return webViewProgress(static_cast<int>(Numbers::ParseInteger(report.text).value_or(0)));
        case Closed:
            // Closed before the event, so that a page which a listener starts in answer isn't
            // closed again.
            Close();
            return webViewGone();
        case Gone:
            LogError("The web view has crashed");
            Close();
            return webViewFailed();
    }
}
