/*
 * Brings a tree of objects into its phone or tablet form. A refresh first rewrites field values,
 * then runs the overrides, and last tells the listeners, which can therefore measure final values.
 * The scaler's size event starts it for the whole canvas; `RefreshLayout` does the same for a
 * single root.
 */
#include "screens/layout/MobileLayoutMain.h"

#include "book_runtime/screen_fit/UIScaler.h"
#include "scene/CallGuarded.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "scene/ShapeValues.h"
#include "screens/layout/IMobileRefreshEvent.h"
#include "screens/layout/MobileOverride.h"

REGISTER_COMPONENT(MobileLayoutMain);

namespace {

template <class T, class Call>
void ForEachBelow(const SceneObject& root, const Call& call) {
    // Collected as references first, because a call may destroy components further on in the list;
    // those are then skipped.
    std::vector<Ref<T>> all;
    for (T* each : root.GetAllBelow<T>()) all.emplace_back(each);
    for (const Ref<T>& each : all) {
        // The cast throws for a `T` that is not also a `Component`.
        if (each) CallGuarded(dynamic_cast<Component&>(*each), [&] { call(*each); });
    }
}

}  // namespace

void MobileLayoutMain::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("canvas", mCanvas).Operation("RefreshLayoutCanvas", &MobileLayoutMain::RefreshLayoutCanvas);
}

void MobileLayoutMain::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
}

void MobileLayoutMain::OnStart() {
    const auto scaler = UIScaler::Instance;
    if (!scaler) return RefreshLayoutCanvas();
    scaler->EventSizeChanged.Add(this, &MobileLayoutMain::RefreshLayoutCanvas);
    scaler->EventBeforeUpdateCleanArea.Add(this, &MobileLayoutMain::BeforeUpdateCleanArea);
    // Comes after both subscriptions, so that this refresh reaches them.
    scaler->ManualRefresh();  // it may have started first, and measured the clean area with the wrong border
}

void MobileLayoutMain::RefreshLayout(SceneObject* root) {
    if (!Instance || !root) return;
    ApplyOverrides(*root, GetDeviceShape());
    ForEachBelow<IMobileRefreshEvent>(*root,
                                      [](IMobileRefreshEvent& listener) { listener.OnMobileRefresh(); });
}

void MobileLayoutMain::RefreshLayoutCanvas() {
    RefreshLayout(mCanvas ? mCanvas.Get() : &GetObject());
    // Raised after the layout is done, and only on a change: from one phone size to another it
    // stays silent. `mShape` starts with the shape at construction, so the first refresh normally
    // raises nothing.
    if (const DeviceShape shape = GetDeviceShape(); std::exchange(mShape, shape) != shape)
        EventShapeChanged();
}

void MobileLayoutMain::ApplyOverrides(SceneObject& root, DeviceShape shape) {
    // Before the overrides, so that where both touch a value the override wins.
    ShapeValues::Rewrite(root, shape);
    ForEachBelow<MobileOverride>(root, [&](MobileOverride& each) {
        shape == DeviceShape::Phone ? each.ApplyMobileView() : each.ApplyTabletView();
    });
}

void MobileLayoutMain::BeforeUpdateCleanArea() { UIScaler::Instance->SetUseMobileBorder(Mobile::IsMobile()); }
