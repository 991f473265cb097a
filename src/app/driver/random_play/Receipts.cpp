/*
 * Checks that no reading got lost between the app and the service. The constructor listens for
 * readings that the app reports as sent and collects them. Check then compares them with the
 * service's data file and looks for readings still in the app's queue, so it belongs after the
 * time allowed for sending again.
 */
#include "app/driver/random_play/Receipts.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "local_db/DatabaseTables.h"

namespace RandomPlay {
namespace {

// What the stand-in has kept of one person.
struct Kept {
    std::vector<Model::BookReadingData> readings;
    void Describe(Fields& f) { f("readings", readings); }
};

// Only the keys of the users matter here, so their contents stay raw JSON.
struct Store {
    OrderedMap<std::string, JsonText> users;
    OrderedMap<std::string, Kept> kept;
    void Describe(Fields& f) { f("users", users)("kept", kept); }
};

// This text also serves as the key for comparing. UTC makes both sides agree whatever the time
// zone.
std::string Name(const Model::BookReadingData& reading, const std::string& child) {
    return "child " + child + ", book " + reading.GetBookId() + ", " + reading.startedAt.ToUtc().ToSortable();
}

}  // namespace

Receipts::Receipts() {
    // Readings sent before this point aren't known to Check. The handler keeps a pointer to this
    // object, which must therefore stay where it is.
    DatabaseTables::Get().mBookReadingDataTable.OnSentData.Add(
        *this, [this](const auto& readings, std::int64_t) {
            mTaken.insert(mTaken.end(), readings.begin(), readings.end());
        });
}

void Receipts::Check() const {
    std::vector<std::string> arrived;
    const auto text = Files::Read(Folders::GetData() + "/service.json").value();
    const auto store = Json::Read<Store>(text);
    for (const auto& [child, kept] : store.kept) {
        for (const Model::BookReadingData& reading : kept.readings) arrived.push_back(Name(reading, child));
    }
    // Since then, with all readings. When that answer was lost, the program doesn't know.
    const auto isDeleted = [&](const auto& reading) { return !store.users.contains(reading.GetUserId()); };
    for (const auto& reading : mTaken) {
        // The service keeps nothing of a deleted user, so a missing reading proves no loss.
        if (isDeleted(*reading)) continue;
        const std::string name = Name(*reading, reading->GetUserId());
        if (std::ranges::find(arrived, name) == arrived.end())
            throw std::runtime_error("the service never got a reading: " + name);
    }
    const IUserProvider& users = DatabaseTables::userProvider();
    for (const auto& reading : DatabaseTables::Get().mBookReadingDataTable.GetQueue()) {
        // A reading may rightly wait if its user lacks permission or is deleted.
        if (users.IsUserHavePermission(reading->GetUserId()) && !isDeleted(*reading))
            throw std::runtime_error("a reading still waits: " + Name(*reading, reading->GetUserId()));
    }
}

}  // namespace RandomPlay
