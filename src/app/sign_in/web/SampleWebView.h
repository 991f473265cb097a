#pragma once

#include "desktop/WebView.h"
#include "scene/Component.h"

// Shows a web page over the rectangle of its object, and logs what becomes of it.
class SampleWebView : public Component {
public:
    Event<std::string> webViewLoaded;  // with the address
    Event<int> webViewProgress;        // 0 to 100
    Event<> webViewFailed;             // the page can't be reached, or the view has crashed
    Event<> webViewGone;               // closed by the user

    void Describe(Fields& f) override;

    // A web address, or the path of a page among the assets. False when it can't be shown.
    bool StartLoading(const std::string& url);
    void Close() { mView.reset(); }

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { Close(); }

private:
    void FollowRectangle();
    void Handle(const WebView::Report& report);

    int mTextZoom = 70;
    std::unique_ptr<WebView> mView;
    std::optional<Rect> mPlace;
};
