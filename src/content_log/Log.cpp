/*
 * Collects notes on the content of books in memory and writes them to a JSON file when the program
 * quits. `OnCreate` sets the shared `Instance`, from which point `Note` has a list to add to, and
 * subscribes `OnQuit`. That one exports the list first and then removes the oldest files of
 * earlier runs.
 */
#include "content_log/Log.h"

#include <unistd.h>

#include "base/Clock.h"
#include "base/Culture.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Guid.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "device/Application.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(Log);

namespace {

// Gives the JSON an object at its top, with the entries under "list".
struct EntryList {
    std::vector<Log::Entry> list;
    void Describe(Fields& fields) { fields("list", list); }
};

constexpr std::size_t keptRuns = 20;

std::string GetFolder() { return Folders::GetData() + "/logs"; }

// Their names are in the order of time.
void RemoveEarlierRuns() {
    auto names = Files::List(GetFolder());
    // Files with other names, such as those of an `Export` by hand, neither count nor get removed.
    std::erase_if(names, [](const std::string& name) { return !name.starts_with("log_"); });
    // Needs the names sorted, oldest first: of 23 files it removes the first three. Adding to `i`
    // instead of subtracting from the size avoids an unsigned wrap with fewer than 20.
    for (std::size_t i = 0; i + keptRuns < names.size(); ++i) Files::Remove(GetFolder() + "/" + names[i]);
}

std::string GetDeviceName() {
    std::array<char, 256> name{};
    // The last byte stays zero, so the text ends even if a long name is cut off.
    gethostname(name.data(), name.size() - 1);
    return name.data();
}

}  // namespace

void Log::Entry::Describe(Fields& fields) {
    fields("mGuid", guid)("mUser", deviceName)("mMessage", message)("mIdentifier", identifier);
}

void Log::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Value("entries", &Log::GetEntries);
}

void Log::OnCreate() {
    Instance = this;
    Application::EventQuit().Add(this, &Log::OnQuit);
}

void Log::OnQuit() {
    // A run without entries leaves no file and removes none.
    if (mEntries.empty()) return;
    // From year down to second with fixed widths, so that sorting by name sorts by time, as
    // `RemoveEarlierRuns` needs.
    Export("log_" + Culture::FormatDate(Clock::GetNow(), "yyyy-MM-dd_HH-mm-ss") + ".json");
    RemoveEarlierRuns();
}

void Log::Export(const std::string& aFileName) const {
    Files::Write(std::filesystem::path(GetFolder()) / aFileName, Json::Write(EntryList{mEntries}));
}

void Log::AddEntry(const std::string& aMessage, const std::string& aIdentifier) {
    mEntries.push_back({CreateGuid(), Clock::GetNow(), GetDeviceName(), aMessage, aIdentifier});
    LogInfo("content: " + aMessage + (aIdentifier.empty() ? "" : " <" + aIdentifier + ">"));
}
