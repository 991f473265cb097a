/*
 * Holds the preferences in memory and mirrors them in a JSON file of the data folder. Every access
 * goes through `GetStore`, which loads the file when the folder is new or has changed. Setters
 * only mark the store as changed; the registered frame step then writes the file once, however
 * many changes there were.
 */
#include "base/Preferences.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "base/SavedFiles.h"
#include "scene/FrameLoop.h"

namespace {

struct Store {
    std::string path;
    OrderedMap<std::string, Value> values;
    bool isChanged = false;

    void Load(std::string from) {
        path = std::move(from);
        values.clear();
        const auto text = Files::Read(path);
        try {
            if (text) Json::Read(*text, values);
        } catch (const FormatError& error) {
            LogError(path + ": " + error.what());
        }
    }

    void Save() {
        // The mark goes before the write, so a failed write isn't started again from here;
        // `SavedFiles` keeps it for repeating.
        if (!std::exchange(isChanged, false)) return;
        const std::string text = Json::Write(values, {.isIndented = true});
        // The write owns copies of path and text, as it may be repeated after the store has
        // changed or moved to another folder.
        SavedFiles::Save(path, [path = path, text] { return Files::Write(path, text); });
    }
};

// Of the present data folder, which tests change.
Store& GetStore() {
    static Store store;
    std::string path = Folders::GetData() + "/preferences.json";
    if (store.path != path) {
        // Has to come before `Load`, which replaces both path and values: changes would otherwise
        // be lost to the old folder.
        store.Save();
        store.Load(std::move(path));
    }
    return store;
}

void Change(std::string_view name, Value value) {
    Store& store = GetStore();
    Value& present = store.values[std::string(name)];
    // Setting what is already there causes no write.
    if (present == value) return;
    present = std::move(value);
    store.isChanged = true;
}

const FrameLoop::Registration saving(FrameStep::SavePreferences, [] {
    Preferences::Save();
    SavedFiles::RepeatFailed();
});

}  // namespace

std::string Preferences::GetText(std::string_view name, std::string_view initial) {
    // `initial` is for a missing name only; a value that has no text gives an empty one.
    const auto found = GetStore().values.find(std::string(name));
    return std::string(found != GetStore().values.end() ? found->second.ToText().value_or("") : initial);
}

std::int64_t Preferences::GetNumber(std::string_view name, std::int64_t initial) {
    const auto found = GetStore().values.find(std::string(name));
    // Unlike in `GetText`, a value of the wrong kind gives `initial` as well.
    return found != GetStore().values.end() ? found->second.ToInteger().value_or(initial) : initial;
}

bool Preferences::Has(std::string_view name) { return GetStore().values.contains(std::string(name)); }
void Preferences::Set(std::string_view name, std::string_view text) { Change(name, text); }
void Preferences::Set(std::string_view name, std::int64_t number) { Change(name, number); }

void Preferences::Remove(std::string_view name) {
    if (GetStore().values.erase(std::string(name))) GetStore().isChanged = true;
}

void Preferences::Save() { GetStore().Save(); }
