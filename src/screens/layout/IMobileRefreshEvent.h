#pragma once

// Implemented by components that lay themselves out anew once all around them has its phone or tablet values:
// when the program starts, the window changes size, or their screen is opened. Hidden ones are told too.
struct IMobileRefreshEvent {
    virtual ~IMobileRefreshEvent() = default;
    virtual void OnMobileRefresh() = 0;
};
