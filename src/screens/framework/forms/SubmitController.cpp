/*
 * Connects a button to the opening of a screen: OnCreate subscribes Submit to the click, and
 * Submit raises beforeSend, gathers the parameters and hands them to the navigator.
 */
#include "screens/framework/forms/SubmitController.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/forms/HoldClickableButton.h"
#include "screens/framework/forms/PresenterController.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "ui/Button.h"

REGISTER_COMPONENT(SubmitController);

void SubmitController::Describe(Fields& f) {
    Component::Describe(f);
    f("screen", screen)("activeTabIndex", activeTabIndex)("paramSources", paramSources);
    f("beforeSend", beforeSend).Operation("Submit", &SubmitController::Submit);
}

void SubmitController::OnCreate() {
    // The hold button takes precedence. With both on the object just one is subscribed, so a press
    // can't submit twice.
    if (auto* holdButton = GetObject().Get<HoldClickableButton>()) {
        holdButton->OnClicked.Add(this, &SubmitController::Submit);
    } else if (auto* button = GetObject().Get<Button>()) {
        button->onClick.Add(this, &SubmitController::Submit);
    }
}

void SubmitController::Submit() {
    // Runs before the screen's name is read and the sources are asked, so a listener can still
    // change both. Without a screen, this event is all that Submit does.
    beforeSend();
    if (screen.empty()) return;
    PresenterNavigator::OpenScreen(screen, GatherParams(paramSources, GetObject()), activeTabIndex);
}
