/*
 * Starts the app from a script, optionally with a link, and runs frames until a screen other than
 * the opening one is active.
 */
#include "app/driver/StartCommand.h"
#include "app/links/ProcessDeeplinkManager.h"
#include "desktop/LinkService.h"
#include "driver/Command.h"
#include "driver/Driver.h"
#include "scene/Scene.h"
#include "screens/framework/navigation/PresenterNavigator.h"

namespace {

constexpr int mostFramesToStart = 150;

bool HasArrived() {
    const PresenterScreen* screen = PresenterNavigator::GetActivePresenterScreen();
    return screen && screen->GetName() != "First";
}

void Start(const Command::Words& words) {
    // Set before the scene loads, so that the link is already there for whatever the loading
    // starts.
    ProcessDeeplinkManager::deepLinkUrl = words[0];
    Scene::Load("Consent");
    WaitForFirstScreen();
}

const Command start("start", "[LINK]", Start);
const Command arrivingLink("link", "LINK",
                           [](const Command::Words& words) { LinkService::EventLinkActivated()(words[0]); });

}  // namespace

// Runs no frame if such a screen is already active. After 150 frames it returns without an error,
// so callers can't take arrival for granted.
void WaitForFirstScreen() {
    for (int i = 0; i < mostFramesToStart && !HasArrived(); ++i) Driver::RunFrames(1);
}
