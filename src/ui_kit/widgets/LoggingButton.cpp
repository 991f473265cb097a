/*
 * Counts clicks on top of the base button's own behaviour and opens a screen when the count wraps
 * round.
 */
#include "ui_kit/widgets/LoggingButton.h"

#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "ui/Pointer.h"

REGISTER_COMPONENT(LoggingButton);

void LoggingButton::OnCreate() {
    Button::OnCreate();
    onClick.Add(this, &LoggingButton::CountClick);
}

void LoggingButton::CountClick() {
    // Runs 1, 2, 3, 4, 0, so the fifth click gets past the return below.
    count = (count + 1) % 5;
    if (count != 0) return Pointer::AllowDoubleTap();
    PresenterNavigator::OpenScreen("SendFeadback");
}
