/*
 * Keeps each reminder as a JSON file named after its id, and posts those whose time has come.
 * Schedule() takes the next number from the preferences and writes the file, and Cancel() removes
 * it. The command run sets the clock and the data folder first, because PostDue() depends on both,
 * then goes through the files in order of id.
 */
#include "notifications/reminders/PendingReminders.h"

#include <iostream>

#include "base/Clock.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "base/Preferences.h"
#include "desktop/DesktopNotifications.h"

namespace {

constexpr std::string_view lastIdKey = "LastReminderId";

// As in the desktop file.
constexpr const char* applicationName = "Picture Books";
constexpr const char* applicationId = "org.picturebooks.Reader";

std::string GetFolder() { return Folders::GetData() + "/reminders"; }
std::string GetFileName(int id) { return std::to_string(id) + ".json"; }
std::string GetPath(int id) { return GetFolder() + "/" + GetFileName(id); }

}  // namespace

int PendingReminders::Schedule(const NotificationWrapper& reminder) {
    // With 41 stored the id is 42. After 1'000'000'000 the remainder is 0 and the count starts
    // again at 1; a negative number counts as 0.
    const int id =
        static_cast<int>(std::max<std::int64_t>(Preferences::GetNumber(lastIdKey), 0) % 1'000'000'000) + 1;
    // Stored before the file is written, so a failed write still uses up its number.
    Preferences::Set(lastIdKey, id);
    return Files::Write(GetPath(id), Json::Write(reminder)) ? id : none;
}

void PendingReminders::Cancel(int id) { Files::Remove(GetPath(id)); }

std::optional<NotificationWrapper> PendingReminders::Get(int id) {
    const auto text = Files::Read(GetPath(id));
    try {
        if (text) return Json::Read<NotificationWrapper>(*text);
    } catch (const FormatError& error) {
        // A malformed file is logged and then treated like a missing one; it stays on the disk.
        LogWarning(GetPath(id) + ": " + error.what());
    }
    return {};
}

std::map<int, NotificationWrapper> PendingReminders::GetAll() {
    std::map<int, NotificationWrapper> reminders;
    for (const std::string& name : Files::List(GetFolder())) {
        const auto id =
            static_cast<int>(Numbers::ParseInteger(name.substr(0, name.find('.'))).value_or(none));
        // Building the name again from the id keeps out foreign files: "07.json" parses to 7, but
        // the file of 7 is "7.json".
        if (name != GetFileName(id)) continue;
        if (const auto reminder = Get(id)) reminders.emplace(id, *reminder);
    }
    return reminders;
}

bool PendingReminders::PostDue() {
    for (const auto& [id, reminder] : GetAll()) {
        if (reminder.DeliveryTime > Clock::GetNow()) continue;
        if (!DesktopNotifications::Post({applicationName, applicationId, reminder.Title, reminder.Body}))
            return false;
        // Removed after the desktop has taken it, so a refused reminder is still there for the
        // next run.
        Cancel(id);
    }
    return true;
}

int PendingReminders::RunCommand(const std::vector<std::string>& options, std::string dataFolder) {
    if (!options.empty()) {
        const auto time =
            options.size() == 2 && options[0] == "--time" ? DateTime::Parse(options[1]) : std::nullopt;
        if (!time) {
            std::cerr << "Usage: picture-books --remind [--time ISO-DATE]\n";
            return 2;
        }
        Clock::SetDate(*time);
    }
    Folders::SetData(std::move(dataFolder));
    return PostDue() ? 0 : 1;
}
