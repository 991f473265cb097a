/*
 * Polls the keyboard each frame and moves the panel between rest and lifted. A panel at rest tries
 * to lift while the keyboard is shown; a lifted one goes back when the keyboard is gone, or when a
 * finger touches the screen and the focus has left its field. The field in question is shared by
 * all panels, so only a lifted panel may clear it.
 */
#include "ui_kit/responsive/KeyboardPositioner.h"

#include "base/FixedPoint.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "device/Device.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/AnchoredPosition.h"
#include "ui/Keys.h"
#include "ui/Pointer.h"
#include "ui_kit/responsive/KeyboardPositionerPadding.h"

REGISTER_COMPONENT(KeyboardPositioner);

namespace {

bool IsKeyboardVisible() { return Device::Get().isKeyboardShown; }

Vec2 GetUpperLeft(const RectTransform& rect) { return {rect.GetLocalRect().x, rect.GetLocalRect().Top()}; }

std::string ToText(Vec2 point) {
    return "(" + ToFixedPoint(point.x, 2) + ", " + ToFixedPoint(point.y, 2) + ", 0.00)";
}

void Log(const std::string& text) { LogInfo("Keyboard Positioner: " + text); }

}  // namespace

void KeyboardPositioner::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("defaultPaddingTop", mDefaultPaddingTop);
}

SceneObject* KeyboardPositioner::GetCurrentSelected() { return Keys::GetFocus(); }

void KeyboardPositioner::OnFrame() {
    if (IsKeyboardVisible() && !mIsActive) {
        OnShowTouchKeyboard();
    } else if (!IsKeyboardVisible() || Pointer::GetFingerCount() > 0) {
        OnHideTouchKeyboard();
    }
}

void KeyboardPositioner::OnDisable() {
    // A panel at rest must not clear the shared field, which may belong to another panel.
    if (mIsActive) ReturnToRest();
}

void KeyboardPositioner::OnShowTouchKeyboard() {
    SceneObject* field = GetCurrentSelected();
    // Tried again every frame until it succeeds, so a focus that arrives after the keyboard is
    // still served. Fields outside this panel are left to others.
    if (!field || currentSelected == field || !field->IsBelow(GetObject())) return;
    currentSelected = field;

    RectTransform& panel = GetRect();
    const Vec2 corner = GetUpperLeft(field->GetRect());
    const Vec2 cornerInPanel = panel.ToLocal(field->GetRect().ToScreen(corner));
    // Measured within the panel, so the panel's own position doesn't matter. With the panel's top
    // at 400 and the field's at -100 the depth is 500; a padding of 45 lifts the panel by 455, and
    // the field stands 45 below the former top.
    const float depth = GetUpperLeft(panel).y - cornerInPanel.y;
    const auto* own = field->Get<IKeyboardPositionerPadding>();
    SetAnchoredY(panel, depth - (own ? own->GetPaddingTopGenerated() : mDefaultPaddingTop));
    mIsActive = true;

    Log("5b---------");
    Log("target V: " + ToText(corner));
    Log("targetWInverse: " + ToText(cornerInPanel));
    Log("self V: " + ToText(GetUpperLeft(panel)));
    Log("newY: " + Numbers::ToText(depth));
}

void KeyboardPositioner::OnHideTouchKeyboard() {
    // A touch alone doesn't lower the panel while the same field keeps the focus and the keyboard
    // is up.
    const bool isStillTyping =
        currentSelected && currentSelected == GetCurrentSelected() && IsKeyboardVisible();
    if (mIsActive && !isStillTyping) ReturnToRest();
}

void KeyboardPositioner::ReturnToRest() {
    // Forgetting the field lets a panel be lifted for the same one again.
    currentSelected = nullptr;
    SetAnchoredY(GetRect(), 0);
    mIsActive = false;
}
