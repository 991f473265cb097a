/*
 * Replaces the web views that WebView::GetFactory makes. One kind fetches pages over HTTP, shows
 * nothing and queues the reports of a page load, while `page` leads it on; the other wraps the
 * view that StartHelper gives and runs a script in it. UseScriptedWebView installs the first and
 * the command `browser` the second, and the one set last serves the views made after it.
 */
#include "driver/ScriptedWebView.h"

#include <thread>

#include "desktop/WebView.h"
#include "driver/Command.h"
#include "net/HttpClient.h"

namespace {

using Kind = WebView::Report::Kind;

class ScriptedWebView : public WebView {
public:
    // The view made last, on which `page` acts. The destructor clears it only if it is still its
    // own, so closing an older view doesn't lose a newer one.
    static inline ScriptedWebView* open = nullptr;

    ScriptedWebView() { open = this; }
    ~ScriptedWebView() override {
        if (open == this) open = nullptr;
    }

    void Place(Rect) override {}
    void TakeKeys() override {}
    void SetTextZoom(int) override {}
    void RunScript(const std::string&) override {}
    std::vector<Report> TakeReports() override { return std::exchange(mReports, {}); }

    void Load(const std::string& address) override {
        // Set before the request goes out, since the answer is compared with it.
        mAddress = address;
        mReports.push_back({Kind::Started, address});
        HttpRequest request;
        request.address = address;
        HttpClient::Send(mRequests, request, [this, address](const HttpAnswer& answer) {
            if (address != mAddress) return;  // a browser gives up a page when it is led to another
            mReports.push_back({Kind::Progress, "100"});
            // No answer ends in an error without Loaded. A status from 400 on gives HttpError and
            // then Loaded too.
            if (answer.status == 0) return mReports.push_back({Kind::Error, "no answer"});
            if (answer.status >= 400) mReports.push_back({Kind::HttpError, std::to_string(answer.status)});
            mReports.push_back({Kind::Loaded, address});
        });
    }

    // "/path" stays on the server of the present page; "{name}" is what its address gives for `name=`.
    void Follow(std::string link) {
        // Without braces both searches give npos, and the test fails. If the address holds
        // "a=1&code=7&b=2", "{code}" becomes 7.
        if (const std::size_t from = link.find('{'), to = link.find('}'); from < to) {
            const std::string key = link.substr(from + 1, to - from - 1) + "=";
            const std::size_t place = mAddress.find(key);
            if (place == std::string::npos) throw std::invalid_argument("the page's address has no " + key);
            const std::string rest = mAddress.substr(place + key.size());
            link.replace(from, to - from + 1, rest.substr(0, rest.find('&')));
        }
        // The search starts behind the "//", so the next slash ends the server's part; if there is
        // none, the whole address is the server.
        const std::string server = mAddress.substr(0, mAddress.find('/', mAddress.find("//") + 2));
        Load(link.starts_with('/') ? server + link : link);
    }

private:
    Subscriber mRequests;
    std::string mAddress;
    std::vector<Report> mReports;
};

// The real one, which runs a script on its first page. Frames take their real length meanwhile.
class WatchedWebView : public WebView {
public:
    WatchedWebView(std::unique_ptr<WebView> view, std::string script)
        : mView(std::move(view)), mScript(std::move(script)) {}

    void Place(Rect screen) override { mView->Place(screen); }
    void TakeKeys() override { mView->TakeKeys(); }
    void SetTextZoom(int percent) override { mView->SetTextZoom(percent); }
    void Load(const std::string& address) override { mView->Load(address); }
    void RunScript(const std::string& script) override { mView->RunScript(script); }

    std::vector<Report> TakeReports() override {
        std::this_thread::sleep_for(std::chrono::milliseconds(33));
        std::vector<Report> reports = mView->TakeReports();
        // The exchange empties the script, so it runs on the first loaded page only.
        if (std::ranges::count(reports, Kind::Loaded, &Report::kind) > 0)
            RunScript(std::exchange(mScript, ""));
        return reports;
    }

private:
    std::unique_ptr<WebView> mView;
    std::string mScript;
};

const Command page("page", "ADDRESS", [](const Command::Words& words) {
    if (!ScriptedWebView::open) throw std::invalid_argument("no web view is open");
    ScriptedWebView::open->Follow(words[0]);
});

const Command browser("browser", "SCRIPT", [](const Command::Words& words) {
    // The factory outlives the command, so it holds its own copy of the script. It gives null when
    // the helper gives no view.
    WebView::GetFactory() = [script = words[0]]() -> std::unique_ptr<WebView> {
        auto view = WebView::StartHelper();
        return view ? std::make_unique<WatchedWebView>(std::move(view), script) : nullptr;
    };
});

}  // namespace

void UseScriptedWebView() {
    WebView::GetFactory() = [] { return std::make_unique<ScriptedWebView>(); };
}
