/*
 * Checks when a simple table fetches its list again, using an endpoint that answers within the
 * call and counts its requests. The second run builds a new table from what the first one stored.
 */
#include <gtest/gtest.h>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "data_model/catalogue/Country.h"
#include "local_db/kinds/DatabaseSimpleTable.h"

namespace {

struct Countries : SimpleEndpoint<Model::Country> {
    void GetItems(Callback callback, ErrorMessage) override {
        ++requests;
        callback(Share(std::vector<Model::Country>(2)));
    }
    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback) override {
        if (!isThere) return errorCallback("gone", Model::ErrorCode::ServerError);
        callback(DateTime::FromDate(2026, 1, 1));
    }

    bool isThere = true;
    int requests = 0;
};

TEST(SimpleTableTest, FetchesTheListWhenThereIsANewerOne) {
    Files::Remove(Folders::GetData());
    Countries countries;
    std::string answers;
    const auto hear = [&](TableState state) { answers += std::to_string(static_cast<int>(state)); };
    for (int run = 0; run < 2; ++run) {
        DatabaseSimpleTable<Model::Country> table(countries, {"Table", "Country"});
        for (int i = 0; i < 3; ++i) table.RefreshTable(hear, true);
        EXPECT_EQ(table.GetItems().size(), 2u);
        countries.isThere = false;
        // Only a forced refresh notices that the service is gone and reports 2; the unforced one
        // after it reports 0. Each run therefore adds "00020".
        table.RefreshTable(hear, true);
        table.RefreshTable(hear);
        countries.isThere = true;
        // The file must be written before the next run reads it.
        Background::Wait();
    }
    EXPECT_EQ(answers, "0002000020");
    // The time of the very first list isn't known.
    EXPECT_EQ(countries.requests, 2);
}

}  // namespace
