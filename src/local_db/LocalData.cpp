/*
 * Hands out the tables of the one DatabaseTables object as interfaces, and answers a few questions
 * that take a filter or more than one table. The accessors return references to its members, so no
 * table is copied, and the first call to Get makes the object with all its tables. The full header
 * is needed here because turning a table into its interface takes the complete class.
 */
#include "local_db/LocalData.h"

#include "local_db/DatabaseTables.h"

namespace {

Record<Model::Book> FindUnlessHidden(const std::string& bookId, const DatabaseBookTable::Filters& skipped) {
    const DatabaseBookTable& books = DatabaseTables::Get().mBookTable;
    const auto book = books.GetById(bookId);
    // An unknown id ends here, so the filters get a list of one real book. If that list comes back
    // empty, a filter took the book out. `skipped` names the filters to leave out, so {} leaves
    // out none.
    return book && !books.ApplyFilters({book}, skipped).empty() ? book : nullptr;
}

}  // namespace

namespace LocalData {

IUserProvider& userProvider() { return DatabaseTables::Get().mUserTable; }
IDatabaseRemote& userTable() { return DatabaseTables::Get().mUserTable; }
IAppSettingsDatabase& settingsDatabase() { return DatabaseTables::Get().mAppSettingsDatabase; }
IConfigDataProvider& configDataTable() { return DatabaseTables::Get().mConfigDataTable; }
IStatisticsProvider& statisticsProvider() { return DatabaseTables::Get().mStatisticsProvider; }
ITermProvider& termProvider() { return DatabaseTables::Get().mTermProvider; }
IBookUserDataTable& bookUserDataTable() { return DatabaseTables::Get().mBookUserDataTable; }
IDatabaseRemote& whitelistTable() { return DatabaseTables::Get().mWhitelistTable; }
BookReadingDataCollector& bookReadingDataCollector() {
    return DatabaseTables::Get().mBookReadingDataCollector;
}
INotificationTable& notificationTable() { return DatabaseTables::Get().mNotificationTable; }

const IDataProvider<Model::Book>& bookTable() { return DatabaseTables::Get().mBookTable; }
const IDataProvider<Model::BookSeries>& bookSeriesTable() { return DatabaseTables::Get().mBookSeriesTable; }
const IDataProvider<Model::BookPlaylists>& bookPlaylistsTable() {
    return DatabaseTables::Get().mBookPlaylistsTable;
}
// Has the same row type as `whitelistTable`, but is a separate table.
const IDataProvider<Model::Whitelist>& whitelistPlaylistsTable() {
    return DatabaseTables::Get().mWhitelistPlaylistsTable;
}
const IDataProvider<Model::SpecialBook>& specialBooksTable() {
    return DatabaseTables::Get().mSpecialBooksTable;
}
const IDataProvider<Model::Badge>& badgeTable() { return DatabaseTables::Get().mBadgeTable; }
const IDataProvider<Model::Avatar>& avatarTable() { return DatabaseTables::Get().mAvatarTable; }
const IDataProvider<Model::Faq>& faqTable() { return DatabaseTables::Get().mFaqTable; }
const IDataProvider<Model::Popular>& popularBooksTable() { return DatabaseTables::Get().mPopularBooksTable; }
const IDataProvider<Model::Shelf>& shelvesTable() { return DatabaseTables::Get().mShelvesTable; }
const IDataProvider<Model::Taxonomy>& taxonomyTable() { return DatabaseTables::Get().mTaxonomyTable; }
const IDataProvider<Model::AnalizedVoices>& analizedVoicesTable() {
    return DatabaseTables::Get().mAnalizedVoicesTable;
}
// This is mTakenTests and not mCompTestsTable: the same object that SendTakenTest adds to.
const IDataProvider<Model::CompTest>& compTestsTable() { return DatabaseTables::Get().mTakenTests; }
const IDataProvider<Model::GamePlayResult>& gamePlayResultTable() {
    return DatabaseTables::Get().mGamePlayResultTable;
}

Record<Model::Book> FindVisibleBook(const std::string& bookId) { return FindUnlessHidden(bookId, {}); }

Record<Model::Book> FindAssignedBook(const std::string& bookId) {
    using enum DatabaseBookTable::FilterType;
    return FindUnlessHidden(bookId, {Blacklist, HiddenLevels});
}

Records<Model::GamePlayResult> GetAllGamePlayResults() {
    // This is a copy, so appending the waiting results leaves the table's own list alone. With 3
    // results in the table and 2 waiting, 5 come back, the waiting ones last.
    auto results = gamePlayResultTable().GetAll();
    const auto notSent = DatabaseTables::Get().mGamePlayResultSenderTable.GetNotSent();
    results.insert(results.end(), notSent.begin(), notSent.end());
    return results;
}

std::string GetStoredConfigValue(const std::string& key) {
    const auto row = DatabaseTables::Get().mConfigDataTable.SelectItem(
        [&](const Model::ConfigData& data) { return data.key == key; });
    // A missing row and a row without a value both give "", so callers can't tell them apart.
    return row ? row->value.value_or("") : "";
}

void RefreshBooks(std::function<void()> onEnded) {
    // The state is dropped, so `onEnded` learns that the refresh is over but not how it went. It
    // is called unchecked and must not be empty.
    DatabaseTables::Get().mBookTable.RefreshTable([onEnded](TableState) { onEnded(); }, true);
}

Records<Model::Book> GetSampleBooks() { return DatabaseTables::Get().mSampleBooks.GetBooksForActiveUser(); }

bool IsBookSample(const std::string& bookId) { return DatabaseTables::Get().mBookTable.IsBookSample(bookId); }

void SendTakenTest(const Model::CompTest& test) { DatabaseTables::Get().mTakenTests.Add(test); }

void SaveAfterBookEnded() { DatabaseTables::Get().SaveAfterBookEnded(); }

// Asked of the class and not of a table, so this call doesn't make the tables.
int GetRevision() { return DatabaseTableBase::GetRevision(); }

}  // namespace LocalData
