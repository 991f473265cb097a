#include "local_db/LocalData.h"

#include "local_db/DatabaseTables.h"

namespace LocalData {

IUserProvider& userProvider() { return DatabaseTables::Get().mUserTable; }
IAppSettingsDatabase& settingsDatabase() { return DatabaseTables::Get().mAppSettingsDatabase; }
IConfigDataProvider& configDataTable() { return DatabaseTables::Get().mConfigDataTable; }
IStatisticsProvider& statisticsProvider() { return DatabaseTables::Get().mStatisticsProvider; }
ITermProvider& termProvider() { return DatabaseTables::Get().mTermProvider; }
IBookUserDataTable& bookUserDataTable() { return DatabaseTables::Get().mBookUserDataTable; }
INotificationTable& notificationTable() { return DatabaseTables::Get().mNotificationTable; }

const IDataProvider<Model::Book>& bookTable() { return DatabaseTables::Get().mBookTable; }
const IDataProvider<Model::BookSeries>& bookSeriesTable() { return DatabaseTables::Get().mBookSeriesTable; }
const IDataProvider<Model::BookPlaylists>& bookPlaylistsTable() {
    return DatabaseTables::Get().mBookPlaylistsTable;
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
const IDataProvider<Model::CompTest>& compTestsTable() { return DatabaseTables::Get().mCompTestsTable; }
const IDataProvider<Model::GamePlayResult>& gamePlayResultTable() {
    return DatabaseTables::Get().mGamePlayResultTable;
}

Records<Model::Book> GetSampleBooks() { return DatabaseTables::Get().mSampleBooks.GetBooksForActiveUser(); }

}  // namespace LocalData
