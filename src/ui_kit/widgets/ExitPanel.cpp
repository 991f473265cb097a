/*
 * Compares the pointer's height with the screen's in each frame to show the panel, and waits for
 * the pointer to leave this object to hide it. With `displayed` off neither happens, and the panel
 * stays hidden as it was at creation.
 */
#include "ui_kit/widgets/ExitPanel.h"

#include "device/Application.h"
#include "device/Device.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Pointer.h"

REGISTER_COMPONENT(ExitPanel);

void ExitPanel::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("panel", panel)("displayed", displayed).Operation("ExitApp", &ExitPanel::ExitApp);
}

void ExitPanel::ExitApp() { Application::Quit(); }

void ExitPanel::OnFrame() {
    // The pointer's y grows upwards, so the top edge lies at the full screen height.
    if (displayed && Pointer::GetPosition().y >= Device::Get().screenSize.y) Show(true);
}

void ExitPanel::OnPointerExit(const PointerEvent&) {
    if (displayed) Show(false);
}

void ExitPanel::Show(bool aIsShown) {
    if (panel) panel->SetActive(aIsShown);
}
