/*
 * Shows a web page for one of two sign-in flows and watches its addresses for the one that
 * completes the flow. The login helpers reach it through static callbacks, set on creation and
 * cleared on destruction. Opening a page stores the flow, its first address and a callback for
 * leaving; each loaded address is then judged by them. A completed flow drops that callback before
 * it goes on, while leaving the page calls it with a cancellation.
 */
#include "api/account/ClasseraLoginHelper.h"
#include "api/account/OAuthLoginHelper.h"
#include "api/engine/ServiceSettings.h"
#include "app/sign_in/web/SampleWebView.h"
#include "base/Replace.h"
#include "base/Unicode.h"
#include "net/HttpAddress.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/translation/TranslationManager.h"
#include "text/Text.h"
#include "ui/Slider.h"

namespace {

// What follows "token:" in the first part of the address that begins so.
std::string FindToken(const std::string& address) {
    // The text is cut at the next slash before it is unescaped, so an escaped slash within the
    // token survives: "/token:a%2Fb/home" gives "a/b". Without a further slash the rest of the
    // address is taken.
    const std::string mark = "/token:";
    const std::size_t place = address.find(mark);
    if (place == std::string::npos) return "";
    const std::string rest = address.substr(place + mark.size());
    return HttpAddress::Unescape(rest.substr(0, rest.find('/')));
}

// The relay hands over to Apple's page, which may load again before anybody has signed in.
bool IsOnWayToApple(const std::string& address) {
    const ServiceSettings& settings = ServiceSettings::Get();
    return address.starts_with(settings.appleRelayAddress) || address.starts_with(settings.appleAddress);
}

}  // namespace

// Shows the sign-in pages of the school platform and of Apple, and tells their flows when a page has gone on.
class OAuthWebViewManager : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("panel", mPanel)("webView", mWebView)("offers", mOffers)("failure", mFailure);
        f("progress", mProgress)("progressText", mProgressText)("progressBar", mProgressBar);
        f.Operation("CloseWebView", &OAuthWebViewManager::CloseWebView);
        f.Operation("Close", &OAuthWebViewManager::Close);
        f.Operation("TurnOff_ProgressLoader", &OAuthWebViewManager::TurnOff_ProgressLoader);
    }

protected:
    void OnCreate() override {
        mWebView->webViewLoaded.Add(this, &OAuthWebViewManager::OnLoaded);
        mWebView->webViewProgress.Add(this, &OAuthWebViewManager::ShowProgress);
        mWebView->webViewFailed.Add(this, &OAuthWebViewManager::ShowFailure);
        mWebView->webViewGone.Add(this, &OAuthWebViewManager::CloseWebView);
        for (const auto& offer : mOffers) offer->SetActive(static_cast<bool>(WebView::GetFactory()));

        ClasseraLoginHelper::openWebViewForClasseraLogin = [this](const std::string& url,
                                                                  ErrorMessage onExited) {
            Open(Flow::Classera, url, std::move(onExited));
        };
        OAuthLoginHelper::openWebViewForAppleLogin = [this](const std::string& url, ErrorMessage onExited) {
            Open(Flow::Apple, url, std::move(onExited));
        };
    }

    // Disabling counts as leaving, so a flow that still waits is told that the user cancelled.
    void OnDisable() override { CloseWebView(); }

    void OnDestroy() override {
        // The callbacks hold a plain pointer to this component and must not outlive it.
        ClasseraLoginHelper::openWebViewForClasseraLogin = nullptr;
        OAuthLoginHelper::openWebViewForAppleLogin = nullptr;
    }

private:
    enum class Flow { Classera, Apple };

    void Open(Flow flow, const std::string& url, ErrorMessage onExited) {
        // Has to come before the new values are stored, or the waiting flow would lose its
        // callback without ever getting an answer.
        CloseWebView();  // that of another flow
        mPanel->SetActive(true);
        if (!mWebView->StartLoading(url)) {
            Close();
            // The callback has not been stored yet, so Close can't drop it, and it is called
            // directly, just once.
            return onExited("The page can't be shown", Model::ErrorCode::Exception);
        }
        mFlow = flow;
        // OnLoaded compares this exactly with the loaded address, so spaces are escaped as in an
        // address: "a b" becomes "a%20b".
        mInitialUrl = ReplaceAll(url, " ", "%20");
        mOnExited = std::move(onExited);
        OAuthLoginHelper::isPageOpen = flow == Flow::Apple;
        mFailure->SetActive(false);
        ShowProgress(0);
    }

    void OnLoaded(std::string address) {
        // A page that loads after a failure takes the notice away.
        mFailure->SetActive(false);
        if (address == mInitialUrl) return;
        if (mFlow == Flow::Apple) {
            // The first address outside both prefixes is taken as the end of the sign-in on the
            // page.
            if (IsOnWayToApple(address)) return;
            // Closing first drops the exit callback, so hiding the panel or a later disabling
            // can't report a cancellation for a flow that has moved on.
            Close();
            return OAuthLoginHelper::SendRequestApple();
        }
        const std::string token = FindToken(address);
        // Pages without a token are steps on the way, and a token of mere spaces counts as none;
        // the page stays open for both.
        if (address == mInitialUrl + "#networkfirst" || Unicode::Trim(token).empty()) return;
        Close();
        ClasseraLoginHelper::SendClasseraRequest(token);
    }

    void ShowProgress(int percent) {
        // A new load may begin within the 0.2 seconds after the last one reached 100, and the
        // pending call would hide its progress.
        CancelCalls("TurnOff_ProgressLoader");
        mProgress->SetActive(true);
        mProgressText->SetText(TranslationManager::GetTranslation("web_view_loading") +
                               std::to_string(percent) + "%");
        // The bar takes a fraction, so 45 percent becomes 0.45.
        mProgressBar->SetValue(static_cast<float>(percent) / 100);
        if (percent == 100) CallLater("TurnOff_ProgressLoader", 0.2f);
    }

    // The flow goes on after a failure: the panel and the exit callback are kept, so a later load
    // can still complete it.
    void ShowFailure() {
        TurnOff_ProgressLoader();
        mFailure->SetActive(true);
    }

    void TurnOff_ProgressLoader() { mProgress->SetActive(false); }

    // By the back button.
    void CloseWebView() {
        // Copied because Close clears it, and called last so that a callback which opens a page
        // finds this one closed. With no page open it is empty, so closing twice reports nothing
        // more.
        const ErrorMessage onExited = mOnExited;
        Close();
        if (onExited) onExited("Exited", Model::ErrorCode::UserCanceled);
    }

    // Ends the page without telling the flow, for callers that answer it themselves.
    void Close() {
        mOnExited = nullptr;
        OAuthLoginHelper::isPageOpen = false;
        mPanel->SetActive(false);
    }

    Ref<SceneObject> mPanel;  // the view with the strip above it
    Ref<SampleWebView> mWebView;
    std::vector<Ref<SceneObject>> mOffers;  // hidden where there is no web view
    Ref<SceneObject> mFailure;
    Ref<SceneObject> mProgress;
    Ref<Text> mProgressText;
    Ref<Slider> mProgressBar;

    Flow mFlow = Flow::Classera;
    std::string mInitialUrl;
    ErrorMessage mOnExited;
};

REGISTER_COMPONENT(OAuthWebViewManager);
