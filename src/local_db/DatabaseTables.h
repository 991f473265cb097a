#pragma once

#include "data_model/catalogue/Avatar.h"
#include "data_model/catalogue/BookPlaylists.h"
#include "data_model/catalogue/BookSeries.h"
#include "data_model/catalogue/Faq.h"
#include "data_model/catalogue/Popular.h"
#include "data_model/catalogue/Shelf.h"
#include "data_model/catalogue/Taxonomy.h"
#include "data_model/catalogue/UIText.h"
#include "data_model/children/AnalizedVoices.h"
#include "data_model/children/CompTest.h"
#include "local_db/children/BookReadingDataCollector.h"
#include "local_db/children/DatabaseBookUserData.h"
#include "local_db/children/DatabaseNotificationTable.h"
#include "local_db/children/DatabaseTakenTests.h"
#include "local_db/kinds/DatabaseSenderTable.h"
#include "local_db/kinds/DatabaseUserSpecificTable.h"
#include "local_db/statistics/StatisticProvider.h"
#include "local_db/tables/AppSettingsDatabase.h"
#include "local_db/tables/BadgeDatabase.h"
#include "local_db/tables/ConfigDataDatabase.h"
#include "local_db/tables/DatabaseBookTable.h"
#include "local_db/tables/TermProvider.h"
#include "local_db/users/DatabaseUserTable.h"

// Compiled in files of their own, which takes less time than all in one.
extern template class DatabaseTable<Model::UIText>;
extern template class DatabaseTable<Model::Taxonomy>;
extern template class DatabaseTable<Model::Avatar>;
extern template class DatabaseTable<Model::Faq>;
extern template class DatabaseTable<Model::BookSeries>;
extern template class DatabaseTable<Model::BookPlaylists>;
extern template class DatabaseTable<Model::Shelf>;
extern template class DatabaseTable<Model::Popular>;
extern template class DatabaseTable<Model::Whitelist>;
extern template class ProviderWithoutLanguage<Model::BookBlacklist>;
extern template class ProviderWithoutLanguage<Model::SpecialBook>;
extern template class ProviderWithoutLanguage<Model::AnalizedVoices>;
extern template class ProviderWithoutLanguage<Model::CompTest>;
extern template class ProviderWithoutLanguage<Model::GamePlayResult>;
extern template class DatabaseUserSpecificTable<Model::BookBlacklist>;
extern template class DatabaseUserSpecificTable<Model::SpecialBook>;
extern template class DatabaseUserSpecificTable<Model::AnalizedVoices>;
extern template class DatabaseUserSpecificTable<Model::CompTest>;
extern template class DatabaseUserSpecificTable<Model::GamePlayResult>;
extern template class DatabaseSenderTable<Model::BookReadingData>;
extern template class DatabaseSenderTable<Model::GamePlayResult>;

// The local database: all tables, what they need of one another, and what is done with many of them at once.
class DatabaseTables : public Subscriber {
public:
    using LanguageCallback = IDatabaseRemote::Callback;

    static DatabaseTables& Get();  // made when it is first asked for

    static IUserProvider& userProvider() { return Get().mUserTable; }  // the others are in `LocalData`

    DatabaseTables();
    ~DatabaseTables() override;

    // Reads all files and asks the server for what is newer. Once, when the program starts.
    void Initialize();
    void ReadBooksAhead();  // in the background, for `Initialize`: theirs is by far the largest file

    // Answers once, when the tables hold the new language, or why they don't.
    void UpdateLanguage(Translations::Lang language, LanguageCallback onLanguagePicked);

    void SendQueues();         // what children did; also as soon as a sign-in is confirmed
    void FrequentItemQuery();  // all that waits to be sent
    void RefreshItemQuery();   // asks for newer texts and books, and for what could not be refreshed
    void SaveToDiskDynamic();  // what changes on this device
    void SaveAfterBookEnded();
    void SaveToDiskAll();
    bool AllUpToDate() const;

    Event<const std::string&, Model::ErrorCode, DatabaseTableBase&> OnErrorOccured;

    // Each is made of those above it.
    AppSettingsDatabase mAppSettingsDatabase;
    ConfigDataDatabase mConfigDataTable;
    DatabaseUserTable mUserTable;

    DatabaseTable<Model::UIText> mTextTable;
    BadgeDatabase mBadgeTable;
    DatabaseTermTable mTermTable;
    TermProvider mTermProvider;
    DatabaseTable<Model::Taxonomy> mTaxonomyTable;
    DatabaseTable<Model::Avatar> mAvatarTable;
    DatabaseTable<Model::Faq> mFaqTable;
    DatabaseTable<Model::BookSeries> mBookSeriesTable;
    DatabaseTable<Model::BookPlaylists> mBookPlaylistsTable;
    DatabaseTable<Model::Shelf> mShelvesTable;
    DatabaseTable<Model::Popular> mPopularBooksTable;
    DatabaseTable<Model::Whitelist> mWhitelistTable;
    DatabaseTable<Model::Whitelist> mWhitelistPlaylistsTable;

    DatabaseUserSpecificTable<Model::BookBlacklist> mBookBlacklistTable;
    DatabaseUserSpecificTable<Model::SpecialBook> mSpecialBooksTable;
    DatabaseUserSpecificTable<Model::AnalizedVoices> mAnalizedVoicesTable;
    DatabaseUserSpecificTable<Model::CompTest> mCompTestsTable;
    DatabaseUserSpecificTable<Model::GamePlayResult> mGamePlayResultTable;
    DatabaseNotificationTable mNotificationTable;

    SampleBooksProvider mSampleBooks;
    DatabaseBookTable mBookTable;
    DatabaseBookUserData mBookUserDataTable;

    DatabaseSenderTable<Model::BookReadingData> mBookReadingDataTable;
    DatabaseSenderTable<Model::GamePlayResult> mGamePlayResultSenderTable;
    DatabaseTakenTests mTakenTests;
    BookReadingDataCollector mBookReadingDataCollector;
    StatisticProvider mStatisticsProvider;

private:
    using Tables = std::vector<DatabaseTableBase*>;
    using RemoteTables = std::vector<DatabaseRemoteTable*>;

    void SetDependencies();
    void SetFollowUps();
    void LoadFiles();

    void OnConnected();
    void RefreshOfflineTables();
    void OnReadingsSent(const Records<Model::BookReadingData>& readings, std::int64_t sentAt);
    void OnUpdateReturend(TableState state, DatabaseRemoteTable& table);
    void AnswerLanguageSwitch(TableState state);

    const RemoteTables remoteTables;        // refreshed at the start and when the connection is back
    const Tables localTables;               // all, in the order in which their files are taken over
    const RemoteTables languageTables;      // that follow the language of the content
    const Tables localDynamicTables;        // that change on this device
    std::function<void()> mBooksReadAhead;  // waits for the file and takes it over

    LanguageCallback mDataReturned;
    RemoteTables mLanguageTablesToRefresh;
};
