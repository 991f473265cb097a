/*
 * Fits the rectangle of a root canvas to the screen and counts the changes that call for a new
 * picture. The fit is repeated when the canvas is created, its fields are set, its factor changes
 * or the screen does.
 */
#include "ui/Canvas.h"

#include "device/Device.h"
#include "scene/ComponentType.h"
#include "scene/ObjectTree.h"
#include "scene/SceneObject.h"
#include "ui/ObjectParts.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(Canvas);

namespace {

// Starts above drawnVersion, so the first TakeDirty finds something to draw.
std::uint64_t changes = 1;
std::uint64_t drawnVersion = 0;

}  // namespace

void Canvas::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Property("scaleFactor", &Canvas::GetScaleFactor, &Canvas::SetScaleFactor);
    fields("sortingOrder", mSortingOrder)("overridesSorting", mIsOverridingSorting);
}

void Canvas::SetScaleFactor(float factor) {
    if (factor <= 0) throw std::invalid_argument("a canvas needs a scale factor above 0");
    mScaleFactor = factor;
    FitScreen();
}

void Canvas::SetSortingOrder(int order) {
    if (std::exchange(mSortingOrder, order) != order) ObjectTree::SetChanged();
}

void Canvas::SetOverridingSorting(bool isOverriding) {
    if (std::exchange(mIsOverridingSorting, isOverriding) != isOverriding) ObjectTree::SetChanged();
}

bool Canvas::IsRoot() const {
    // What is no part of the tree yet may come to stand below another canvas.
    if (!GetObject().IsBelow(ObjectTree::GetTop())) return false;
    const SceneObject* parent = GetObject().GetParent();
    // A canvas further up makes this one nested, and FitScreen then leaves its rectangle alone.
    return !parent || !parent->GetAbove<Canvas>();
}

float Canvas::FindScaleFactor(const SceneObject& object) {
    const Canvas* root = nullptr;
    for (const SceneObject* above = &object; above; above = above->GetParent()) {
        // Going on to the top lets the outermost canvas win.
        if (const Canvas* canvas = above->GetRect().GetParts().canvas) root = canvas;
    }
    return root ? root->GetScaleFactor() : 1;
}

void Canvas::SetDirty() { ++changes; }
std::uint64_t Canvas::GetVersion() { return changes + ObjectTree::GetVersion(); }
// Stores the current version and compares the one before, so a second call without a change gives
// false.
bool Canvas::TakeDirty() { return std::exchange(drawnVersion, GetVersion()) != GetVersion(); }

void Canvas::OnCreate() {
    Device::EventScreenChanged().Add(this, &Canvas::FitScreen);
    FitScreen();
}

void Canvas::OnFieldsSet() {
    // Loaded fields don't pass through the setters, which would otherwise report a new order.
    ObjectTree::SetChanged();
    FitScreen();
}

void Canvas::FitScreen() {
    if (!IsRoot()) return;
    const Vec2 screen = Device::Get().screenSize;
    RectTransform& rect = GetRect();
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetScale({mScaleFactor, mScaleFactor});
    rect.SetRotation(0);
    // At a factor of 2, a screen 1920 wide gives 960 units, which the scale brings back to 1920
    // pixels.
    rect.SetSize(screen / mScaleFactor);
    rect.SetPosition(screen * rect.GetPivot());
    SetDirty();
}
