#include "app/logs/LoggingHelp.h"

#include <fstream>

#include "api/side/CustomAPI.h"
#include "app/start/PrivacyPolicyScene.h"
#include "base/Clock.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "base/Preferences.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "session/Users.h"

REGISTER_COMPONENT(LoggingHelp);

namespace {

constexpr const char* quitPreference = "applicationSuccessfulQuit";

std::string GetLogPath() { return Folders::GetData() + "/debug.log"; }
std::string GetPreviousLogPath() { return Folders::GetData() + "/debug_prev.log"; }

std::vector<std::string> ReadLines(const std::string& path) {
    std::vector<std::string> lines;
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) lines.push_back(std::move(line));
    return lines;
}

// Nothing leaves the device before somebody has agreed to the policy.
void CheckLastCrash() {
    if (Preferences::GetNumber(quitPreference, 1) == 0) {
        LogWarning("Last Time Crashed");
        if (PrivacyPolicyScene::IsAccepted()) LoggingHelp::SendLog("APplication Crashed", {});
    }
    Preferences::Set(quitPreference, 0);
}

// Plain streams, since `Files` would log its own failures, line after line.
void AddLineToFile(const std::string& text) {
    const std::string path = GetLogPath();
    std::error_code isMissing;
    const auto size = std::filesystem::file_size(path, isMissing);
    if (isMissing) {
        std::ofstream(path) << "LOG STARTED\n";
    } else if (size > LoggingHelp::MaxFileLengthInBytes) {
        const auto lines = ReadLines(path);
        std::ofstream shorter(path);
        for (const std::string& line : lines | std::views::drop(LoggingHelp::DeletableLines))
            shorter << line << '\n';
    }
    std::ofstream(path, std::ios::app) << text << '\n';
}

}  // namespace

void LoggingHelp::SendLog(const std::string& feedback, std::function<void(bool)> callback) {
    CustomAPI::DebugLog record(Users::GetActive());
    record.feadback = feedback;
    record.curretnSession = ReadLines(GetLogPath());
    record.prevLogs = ReadLines(GetPreviousLogPath());
    const CustomAPI call{.APIUri = CustomAPI::DebugLogUri(),
                         .body = Json::Write(record, {.isIndented = true})};
    call.Send(std::move(callback), {}, CustomAPI::RequestMethod::POST);
}

void LoggingHelp::OnMyAppQuit() { Preferences::Set(quitPreference, 1); }
void LoggingHelp::OnMyAppReturned() { Preferences::Set(quitPreference, 0); }

void LoggingHelp::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
    GetObject().SetPersistent();
    CheckLastCrash();
    Files::CreateFolder(Folders::GetData());
    if (Files::Exists(GetLogPath())) Files::Move(GetLogPath(), GetPreviousLogPath());
    Model::QuitHandlerManager::AddNewHandlerPrio(*this);
    EventLogged().Add(this, &LoggingHelp::Log);
}

void LoggingHelp::Log(const LogLine& line) {
    const std::string entry = Clock::GetNow().ToSortable() + " - " + line.text;
    AddLineToFile(line.level == LogLevel::Info ? entry : "--------\n" + entry + "\n--------");
}
