/*
 * Checks how a DatabaseState moves between its states and when it lets data from the server be
 * stored. TwoTables brings a table into a wanted state through its ordinary calls, and a shared
 * log string shows in which order data is stored and listeners hear of it. The first test tries
 * each trigger from each state with a fresh pair of tables. The others follow data that has to
 * wait until the table it depends on is refreshed, or has failed to refresh.
 */
#include "local_db/core/DatabaseState.h"

#include <gtest/gtest.h>

using Translations::Lang;

namespace {

const DateTime held = DateTime::FromDate(2026, 1, 1);

// A table that waits for another one, which has not been refreshed yet.
struct TwoTables {
    DatabaseState other{[] {}};
    DatabaseState table{[this] { log += "told "; }};
    std::string log;

    TwoTables() {
        // With its file read but no refresh yet, other makes data for a dependent table wait.
        other.LocalDataLoaded({});
        table.DependOn(other);
    }

    void Arrive(const std::string& key) {
        table.RemoteDataArrived(key, [this, key] { log += key + " "; });
    }

    // Expects a table on which nothing was called yet. The recursion plays the earlier steps
    // first, so NeedsUpdate is reached through Offline and UpdateCheckRequested.
    void Reach(SyncState state) {
        switch (state) {
            case SyncState::LoadingOffline:
                return;
            case SyncState::Offline:
                return table.LocalDataLoaded({{Lang::cn, held}});
            case SyncState::NoData:
                return table.NoDataLoaded();
            case SyncState::DataNotSet:
                return Reach(SyncState::NoData), Arrive("data");
            case SyncState::UpdateCheckRequested:
                return Reach(SyncState::Offline), table.UpdateCheckRequested();
            case SyncState::NeedsUpdate:
                // An empty date counts as something newer than what is held.
                return Reach(SyncState::UpdateCheckRequested), table.LatestUpdateArrived({}, Lang::cn);
            case SyncState::UpdateRequested:
                return Reach(SyncState::NeedsUpdate), table.UpdateRequestSent();
            case SyncState::WaitingForDependency:
                return Reach(SyncState::UpdateRequested), Arrive("data");
            case SyncState::UpToDate:
                return Reach(SyncState::Offline), table.SetStateToUpToDate();
        }
    }
};

struct Transition {
    const char* trigger;
    // A digit is the SyncState value found afterwards. In "012211111" a failed request takes state
    // 3 (DataNotSet) back to 2 (NoData), but state 7 (WaitingForDependency) back to 1 (Offline).
    const char* results;  // one digit for each state that it may find, in their order
    void (*run)(TwoTables& tables);
};

// Both answers of the server carry the same date. Offline holds that date for cn alone, so it is
// news for en and none for cn.
const Transition transitions[] = {
    {"file read", "111111111", [](TwoTables& t) { t.table.LocalDataLoaded({}); }},
    {"no file", "222222222", [](TwoTables& t) { t.table.NoDataLoaded(); }},
    {"check asked", "442345674", [](TwoTables& t) { t.table.UpdateCheckRequested(); }},
    {"server has newer", "052355555", [](TwoTables& t) { t.table.LatestUpdateArrived(held, Lang::en); }},
    {"server has nothing newer", "082388888",
     [](TwoTables& t) { t.table.LatestUpdateArrived(held, Lang::cn); }},
    {"items asked", "062346676", [](TwoTables& t) { t.table.UpdateRequestSent(); }},
    {"items come", "888888888",
     [](TwoTables& t) {
         // Without this the data would wait, as it does in the next entry.
         t.other.SetStateToUpToDate();
         t.Arrive("data");
     }},
    {"items come too early", "373377777", [](TwoTables& t) { t.Arrive("data"); }},
    {"request failed", "012211111", [](TwoTables& t) { t.table.OnErrorRecived(); }},
    {"record queued", "888888888", [](TwoTables& t) { t.table.SetStateToUpToDate(); }},
};

}  // namespace

TEST(DatabaseStateTest, FollowsItsTransitions) {
    for (const Transition& transition : transitions) {
        std::string results;
        for (int state = 0; state <= static_cast<int>(SyncState::UpToDate); ++state) {
            TwoTables tables;
            tables.Reach(static_cast<SyncState>(state));
            // Stops when Reach missed its state, as the digit would otherwise stand for the wrong
            // one.
            ASSERT_EQ(static_cast<int>(tables.table.Get()), state);
            transition.run(tables);
            results += std::to_string(static_cast<int>(tables.table.Get()));
        }
        EXPECT_EQ(results, transition.results) << transition.trigger;
    }
}

TEST(DatabaseStateTest, StoresWhatWaitedBeforeItTellsAnybody) {
    TwoTables tables;
    tables.table.LocalDataLoaded({});
    tables.table.UpdatedEvent.Add(tables.table, [&](SyncState state, SyncState) {
        if (state == SyncState::UpToDate) tables.log += "event ";
    });
    tables.table.LatestUpdateArrived(held, Lang::en);
    tables.Arrive("Mila");
    tables.Arrive("Theo");
    // A second arrival under the same key replaces the first and moves to the end, hence Theo
    // before Mila.
    tables.Arrive("Mila");
    // The failure ends the waiting state but must not drop the queued data.
    tables.table.OnErrorRecived();  // of a later request
    EXPECT_EQ(tables.log, "");

    tables.other.SetStateToUpToDate();
    EXPECT_EQ(tables.log, "Theo Mila event told ");
    tables.other.SetStateToUpToDate();
    EXPECT_EQ(tables.log, "Theo Mila event told ") << "stored twice";

    // Storing the data made the date announced before it the date of what is held: the same date
    // is no news, one second more is.
    tables.table.LatestUpdateArrived(held, Lang::en);
    EXPECT_EQ(tables.table.Get(), SyncState::UpToDate);
    tables.table.LatestUpdateArrived(held.AddSeconds(1), Lang::en);
    EXPECT_EQ(tables.table.Get(), SyncState::NeedsUpdate);
}

TEST(DatabaseStateTest, OlderDataWillDoWhenNewerCanNotBeHad) {
    TwoTables tables;
    tables.Reach(SyncState::WaitingForDependency);
    EXPECT_EQ(tables.log, "");
    tables.other.UpdateCheckRequested();
    tables.other.OnErrorRecived();
    EXPECT_EQ(tables.log, "data told ");
    tables.other.UpdateCheckRequested();
    tables.Arrive("more");
    EXPECT_EQ(tables.table.Get(), SyncState::WaitingForDependency) << "the next refresh may succeed";
}

TEST(DatabaseStateTest, AsksWhatItWaitsForToRefresh) {
    TwoTables tables;
    int requests = 0;
    tables.other.RefreshReqested.Add(tables.table, [&] { ++requests; });
    tables.Reach(SyncState::WaitingForDependency);
    EXPECT_EQ(requests, 1) << "newer data";
    tables.table.RefreshDependencies();
    EXPECT_EQ(requests, 2) << "a failed one is asked again";
    tables.other.SetStateToUpToDate();
    tables.table.RefreshDependencies();
    EXPECT_EQ(requests, 2);
}
