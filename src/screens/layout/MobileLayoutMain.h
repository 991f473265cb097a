#pragma once

#include "scene/Component.h"
#include "scene/DeviceShape.h"

// Applies the phone or tablet layout to the whole canvas at the start and whenever its size changes, and to
// one screen when that is opened.
class MobileLayoutMain : public Component {
public:
    static inline Ref<MobileLayoutMain> Instance;
    static inline Event<> EventShapeChanged;  // the window was a tablet's and is a phone's, or the other way

    void Describe(Fields& fields) override;

    // To `root` and all below it, hidden or not. Nothing without a manager.
    static void RefreshLayout(SceneObject* root);
    void RefreshLayoutCanvas();

    // The first half of a refresh: the values of scene files for that shape, then every `MobileOverride`.
    static void ApplyOverrides(SceneObject& root, DeviceShape shape);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void BeforeUpdateCleanArea();

    DeviceShape mShape = GetDeviceShape();
    Ref<SceneObject> mCanvas;  // its own object when not set
};
