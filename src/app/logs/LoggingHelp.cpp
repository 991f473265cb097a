/*
 * Writes log entries to debug.log and keeps the log of the run before as debug_prev.log. OnCreate
 * settles whether the last run ended properly, moves its log aside and then subscribes Log, which
 * builds an entry and hands it to AddLineToFile. A stored number carries the state across runs: 0
 * while the app runs, 1 once it has quit.
 */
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
    // The default of 1 keeps a first start, with nothing stored yet, from counting as a crash.
    if (Preferences::GetNumber(quitPreference, 1) == 0) {
        LogWarning("Last Time Crashed");
        if (PrivacyPolicyScene::IsAccepted()) LoggingHelp::SendLog("APplication Crashed", {});
    }
    Preferences::Set(quitPreference, 0);
}

// Drops whole lines from the start until the entry to come fits and at least 20 lines are gone,
// which spares a rewrite at each further entry. With lines of 100 bytes, break included, and a
// size of 102500, one line would do, but 20 go and 100500 is left.
void MakeRoom(const std::string& path, std::uintmax_t size) {
    const auto lines = ReadLines(path);
    auto first = lines.begin();
    while (first != lines.end() && (size > LoggingHelp::MaxFileLengthInBytes ||
                                    first - lines.begin() < LoggingHelp::DeletableLines)) {
        size -= first++->size() + 1;
    }
    std::ofstream shorter(path);
    for (; first != lines.end(); ++first) shorter << *first << '\n';
}

// Plain streams, since `Files` would log its own failures, line after line.
void AddLineToFile(const std::string& text) {
    const std::string path = GetLogPath();
    std::error_code isMissing;
    const auto size = std::filesystem::file_size(path, isMissing) + text.size() + 1;
    // Has to be asked first: when file_size fails it returns the greatest value, and the sum above
    // wraps around.
    if (isMissing) {
        std::ofstream(path) << "LOG STARTED\n";
    } else if (size > LoggingHelp::MaxFileLengthInBytes) {
        MakeRoom(path, size);
    }
    std::ofstream(path, std::ios::app) << text << '\n';
}

// A service may answer with whole pages.
std::string Shorten(const std::string& text) {
    // The cut steps back over UTF-8 continuation bytes: if the byte at 4000 is the second of a
    // two-byte character, the text ends at 3999. The ellipsis comes on top of the limit.
    std::size_t length = LoggingHelp::MaxEntryLengthInBytes;
    if (text.size() <= length) return text;
    while (length > 0 && (text[length] & 0xC0) == 0x80) --length;  // within a character
    return text.substr(0, length) + "…";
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
    // Has to run before the move below, as SendLog reads the crashed run's entries from debug.log.
    CheckLastCrash();
    Files::CreateFolder(Folders::GetData());
    if (Files::Exists(GetLogPath())) Files::Move(GetLogPath(), GetPreviousLogPath());
    Model::QuitHandlerManager::AddNewHandlerPrio(*this);
    EventLogged().Add(this, &LoggingHelp::Log);
}

void LoggingHelp::Log(const LogLine& line) {
    const std::string entry = Clock::GetNow().ToSortable() + " - " + Shorten(line.text);
    AddLineToFile(line.level == LogLevel::Info ? entry : "--------\n" + entry + "\n--------");
}
