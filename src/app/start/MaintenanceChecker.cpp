/*
 * Asks a service over HTTP whether maintenance is on, at the start and at each return of the
 * focus, and keeps the answer in flags. In the main scene a usable answer also opens or hides the
 * maintenance screen; elsewhere it only sets the flags. A failed request leaves isMaintenance at
 * the last usable answer, so read it together with the other two flags.
 */
#include "app/start/MaintenanceChecker.h"

#include "api/engine/APIRequestHandler.h"
#include "api/engine/ServiceSettings.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "device/Application.h"
#include "net/HttpClient.h"
#include "scene/ComponentType.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"

REGISTER_COMPONENT(MaintenanceChecker);

namespace {

constexpr const char* maintenanceScreen = "SplashScreenAppMaintenance";

struct MaintenanceAPIResponse {
    bool isMaintenance = false;
    void Describe(Fields& f) { f("isMaintenance", isMaintenance); }
};

void HideMaintenanceScreen() {
    // The screen may not exist, and then there is nothing to hide.
    if (auto* screen = PresenterNavigator::GetPresenterScreen(maintenanceScreen))
        screen->GetObject().SetActive(false);
}

}  // namespace

void MaintenanceChecker::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
    GetObject().SetPersistent();
}

void MaintenanceChecker::OnStart() {
    Application::EventFocus().Add(*this, [this](bool hasFocus) {
        if (hasFocus) CheckMaintenanceAPI();
    });
    CheckMaintenanceAPI();
}

void MaintenanceChecker::CheckMaintenanceAPI() {
    // Offline nothing is sent. The screen is hidden, but isMaintenance keeps its value.
    hasFailed = !APIRequestHandler::IsOnline();
    if (hasFailed) return HideMaintenanceScreen();
    HttpClient::Send(*this, {.address = ServiceSettings::Get().sideAddress + "appMaintenanceMode/"},
                     [this](const HttpAnswer& answer) { OnAnswer(answer); });
}

void MaintenanceChecker::OnAnswer(const HttpAnswer& answer) {
    // Failure is assumed first, so every early return below leaves it set; only an answer that was
    // read clears it.
    hasFailed = true;
    if (!answer.isWhole || answer.status != 200) return HideMaintenanceScreen();
    LogInfo(":\nReceived: " + answer.body);
    try {
        isMaintenance = Json::Read<MaintenanceAPIResponse>(answer.body).isMaintenance;
    } catch (const FormatError& error) {
        // The exception comes before the assignment, so isMaintenance keeps its value, and the
        // screen stays as it is.
        return LogWarning(std::string("appMaintenanceMode: ") + error.what());
    }
    hasFailed = false;
    receivedApiResponse = true;
    FollowInMainScene();
}

void MaintenanceChecker::FollowInMainScene() {
    if (Scene::GetName() != "app") return LogInfo("We are on the Splash scene");
    LogInfo("We are on the APP scene");
    if (isMaintenance) return PresenterNavigator::OpenScreen(maintenanceScreen);
    HideMaintenanceScreen();
}
