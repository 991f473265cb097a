/*
 * Writes messages to the log and also appends them to a text on the screen, if there is one. The
 * first component created becomes the shared Instance that shows them; a later one destroys its
 * own object while that exists.
 */
#include "local_db/core/DatabaseMessageHandler.h"

#include "base/Background.h"
#include "base/Logging.h"
#include "net/Network.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"

REGISTER_COMPONENT(DatabaseMessageHandler);

Ref<DatabaseMessageHandler> DatabaseMessageHandler::Instance;

void DatabaseMessageHandler::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
    mMessageBox = GetObject().Get<Text>();
}

void DatabaseMessageHandler::Show(const std::string& message) {
    // The text is changed on the main loop, whatever thread the message comes from. Instance is
    // tested inside, since it may have gone by the time this runs.
    Background::RunOnMainLoop([message] {
        if (!Instance || !Instance->mMessageBox) return;
        Text& box = *Instance->mMessageBox;
        box.SetText(box.GetText() + "\n" + message);
    });
}

void DatabaseMessageHandler::LogDebug(const std::string& message) {
    Show(message);
    LogInfo(message);
}

void DatabaseMessageHandler::LogWarning(const std::string& message, Model::ErrorCode code) {
    // That there is no connection is told once, by the network.
    if (code == Model::ErrorCode::NoInternetError && !Network::IsReachable()) return;
    LogWarning(Model::GetName(code) + " : " + message);
}

void DatabaseMessageHandler::LogWarning(const std::string& message) {
    Show(message);
    ::LogWarning(message);
}

void DatabaseMessageHandler::LogError(const std::string& message) {
    Show(message);
    ::LogError(message);
}
