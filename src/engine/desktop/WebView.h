#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Geometry.h"

// A web page over a part of the window. It is seen for as long as the object lives, and keeps nothing.
class WebView {
public:
    struct Report {
        enum class Kind {
            Started,    // these three with the address
            Loaded,     // never for a page that has failed; also when only the fragment has changed
            Hooked,     // an address that is no web page, which is not followed
            Message,    // from a script's `app.postMessage(text)`
            Error,      // with the reason
            HttpError,  // with the status
            Progress,   // 0 to 100
            Closed,     // by the user, where the page has a window of its own
            Gone,       // it has crashed
        };
        Kind kind;
        std::string text;
    };
    using Factory = std::function<std::unique_ptr<WebView>()>;

    // Empty where there is no web view.
    static Factory& GetFactory();
    static std::unique_ptr<WebView> StartHelper();  // the desktop's; none when it doesn't start

    virtual ~WebView() = default;

    virtual void Place(Rect screen) = 0;
    virtual void TakeKeys() = 0;  // from now on they go to the page
    virtual void SetTextZoom(int percent) = 0;
    virtual void Load(const std::string& address) = 0;
    virtual void RunScript(const std::string& script) = 0;
    virtual std::vector<Report> TakeReports() = 0;  // what has happened since the last call
};
