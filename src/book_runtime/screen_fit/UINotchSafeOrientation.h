#pragma once

#include "book_runtime/screen_fit/UIScaler.h"

// Tells when the screen was turned.
class UINotchSafeOrientation : public Component {
public:
    using Callback = Event<>;

    static inline Ref<UINotchSafeOrientation> Instance;  // the first one

    Callback EventOrientationChanged;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    UIScaler::Orientation orientation = UIScaler::Orientation::AutoRotation;
};
