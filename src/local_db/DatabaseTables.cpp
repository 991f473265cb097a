/*
 * Holds the tables of the local database and runs whatever concerns several of them at once. The
 * constructor builds and connects them; Initialize then loads their files and asks the server for
 * news. After that, a new connection and periodic calls send what is queued and refresh what is
 * missing. The lists of tables made in the constructor decide who takes part in loading,
 * refreshing, a language switch or saving, so a new table has to be entered in the right ones.
 */
#include "local_db/DatabaseTables.h"

#include <future>

#include "api/endpoints/EndpointProvider.h"
#include "api/engine/APIRequestHandler.h"
#include "base/Background.h"
#include "base/EnumText.h"
#include "base/Guard.h"
#include "local_db/core/DatabaseMessageHandler.h"

template <>
struct EnumNames<SyncState> {
    // Names belong to states by their position, so they have to stand in the order of the enum's
    // values. The language switch uses them for its log line.
    static constexpr std::array names{"LoadingOffline",
                                      "Offline",
                                      "NoData",
                                      "DataNotSet",
                                      "UpdateCheckRequested",
                                      "NeedsUpdate",
                                      "UpdateRequested",
                                      "WaitingForDependency",
                                      "UpToDate"};
};

// A vector of pointers to remote tables doesn't convert to one of pointers to their base.
// Inserting the range converts them one by one.
static std::vector<DatabaseTableBase*> Join(std::vector<DatabaseTableBase*> tables,
                                            const std::vector<DatabaseRemoteTable*>& others) {
    tables.insert(tables.end(), others.begin(), others.end());
    return tables;
}

// The tables are built at the first call and live until the program ends.
DatabaseTables& DatabaseTables::Get() {
    static DatabaseTables tables;
    return tables;
}

// Many tables are handed others that they work with. C++ initializes members in the order of their
// declaration in the class, whatever the order here, so a member that reads another while being
// built has to be declared after it. This holds above all for localTables, which copies the
// content of remoteTables.
DatabaseTables::DatabaseTables()
    : mAppSettingsDatabase({"AppSettings", "String"}),
      mConfigDataTable(EndpointProvider::ConfigDataEndpoint(), {"Table", "ConfigData"}, mAppSettingsDatabase),
      mUserTable(EndpointProvider::AccountEndpoint(), EndpointProvider::AccountOTPEndpoint(),
                 {"Table", "User"}, mConfigDataTable),
      mTextTable(EndpointProvider::UITextEndpoint(), {"TableUIText", "UIText"}, mAppSettingsDatabase),
      mBadgeTable(EndpointProvider::BadgeEndpoint(), {"Table", "Badge"}, mAppSettingsDatabase),
      mTermTable(EndpointProvider::TermEndpoint(), {"Table", "Term"}, mAppSettingsDatabase, mUserTable),
      mTermProvider(mTermTable, mConfigDataTable, mConfigDataTable),
      mTaxonomyTable(EndpointProvider::TaxonomyEndpoint(), {"Table", "Taxonomy"}, mAppSettingsDatabase),
      mAvatarTable(EndpointProvider::AvatarEndpoint(), {"Table", "Avatar"}, mAppSettingsDatabase),
      mFaqTable(EndpointProvider::FaqEndpoint(), {"Table", "Faq"}, mAppSettingsDatabase),
      mBookSeriesTable(EndpointProvider::BookSeriesEndpoint(), {"Table", "BookSeries"}, mAppSettingsDatabase),
      mBookPlaylistsTable(EndpointProvider::BookPlaylistsEndpoint(), {"Table", "BookPlaylists"},
                          mAppSettingsDatabase),
      mShelvesTable(EndpointProvider::ShelfEndpoint(), {"Table", "Shelf"}, mAppSettingsDatabase),
      mPopularBooksTable(EndpointProvider::PopularBooksEndpoint(), {"Table", "Popular"},
                         mAppSettingsDatabase),
      mWhitelistTable(EndpointProvider::GeoLocationEndpoint(), {"Table", "Whitelist"}, mAppSettingsDatabase),
      mWhitelistPlaylistsTable(EndpointProvider::WhitelistPlaylistsEndpoint(),
                               {"TableForPlaylists", "Whitelist"}, mAppSettingsDatabase),
      mBookBlacklistTable(EndpointProvider::BookBlacklistEndpoint(), {"Table", "BookBlacklist"}, mUserTable),
      mSpecialBooksTable(EndpointProvider::SpecialBooksEndpoint(), {"Table", "SpecialBook"}, mUserTable),
      mAnalizedVoicesTable(EndpointProvider::AnalizedVoicesEndpoint(), {"Table", "AnalizedVoices"},
                           mUserTable),
      mCompTestsTable(EndpointProvider::CompTestEndpoint(), {"Table", "CompTest"}, mUserTable),
      mGamePlayResultTable(EndpointProvider::GamePlayResultEndpointGet(), {"Table", "GamePlayResult"},
                           mUserTable),
      mNotificationTable(EndpointProvider::NotificationEndpoint(), {"Table", "Notification"},
                         mAppSettingsDatabase, mUserTable),
      mSampleBooks(mUserTable),
      mBookTable(EndpointProvider::BooksEndpoint(), {"TableV2", "Book"}, mAppSettingsDatabase,
                 {mUserTable, mBookBlacklistTable, mSpecialBooksTable, mWhitelistTable, mSampleBooks}),
      mBookUserDataTable(EndpointProvider::BookUserDataEndpoint(), {"Table", "BookUserData"}, mUserTable,
                         mBookTable, mBookTable),
      mBookReadingDataTable(EndpointProvider::ReadBookEndpoint(), {"SendTable", "BookReadingData"},
                            mUserTable),
      mGamePlayResultSenderTable(EndpointProvider::GamePlayResultEndpointSend(),
                                 {"SendTable", "GamePlayResult"}, mUserTable),
      mTakenTests({"SendTable", "CompTest"}, mCompTestsTable, mCompTestsTable, mUserTable),
      mBookReadingDataCollector("Table", mBookUserDataTable),
      mStatisticsProvider({mBookReadingDataTable, mBookReadingDataCollector, mUserTable, mBookUserDataTable,
                           mBookTable, mBadgeTable, mConfigDataTable}),
      remoteTables{&mConfigDataTable,  // the splash waits for this one and the books
                   &mBookTable,
                   &mTaxonomyTable,
                   &mTermTable,
                   &mBadgeTable,
                   &mTextTable,
                   &mBookBlacklistTable,
                   &mAnalizedVoicesTable,
                   &mCompTestsTable,
                   &mSpecialBooksTable,
                   &mAvatarTable,
                   &mFaqTable,
                   &mBookSeriesTable,
                   &mBookPlaylistsTable,
                   &mShelvesTable,
                   &mPopularBooksTable,
                   &mWhitelistTable,
                   &mWhitelistPlaylistsTable,
                   &mGamePlayResultTable,
                   &mUserTable},
      localTables(Join({&mAppSettingsDatabase, &mBookUserDataTable, &mNotificationTable,
                        &mBookReadingDataTable, &mGamePlayResultSenderTable, &mTakenTests},
                       remoteTables)),
      languageTables{&mTextTable,           &mBadgeTable,         &mTermTable,
                     &mTaxonomyTable,       &mBookTable,          &mBookBlacklistTable,
                     &mSpecialBooksTable,   &mAvatarTable,        &mFaqTable,
                     &mBookSeriesTable,     &mBookPlaylistsTable, &mShelvesTable,
                     &mGamePlayResultTable, &mConfigDataTable},
      localDynamicTables{&mUserTable,           &mGamePlayResultSenderTable, &mBookReadingDataTable,
                         &mAppSettingsDatabase, &mBookUserDataTable,         &mNotificationTable} {
    // Both steps connect finished tables, so they wait for the body, where all members exist.
    // SetFollowUps also walks through localTables.
    SetDependencies();
    SetFollowUps();
}

DatabaseTables::~DatabaseTables() = default;

// What the data of one table refers to must be there first.
void DatabaseTables::SetDependencies() {
    // The dependencies form chains: shelves need the books, books need the badges and terms, and
    // terms need the taxonomy. A new line must not close a circle, or the tables in it would each
    // need the other first.
    mTermTable.DependOn(mTaxonomyTable);
    mBookTable.DependOn(mBadgeTable);
    mBookTable.DependOn(mTermTable);
    mPopularBooksTable.DependOn(mBookTable);
    mShelvesTable.DependOn(mBookTable);
    mBookUserDataTable.DependOn(mBookTable);
    mBookUserDataTable.DependOn(mUserTable);
    mNotificationTable.DependOn(mUserTable);
    mBookBlacklistTable.DependOn(mBookTable);
    mSpecialBooksTable.DependOn(mBookTable);
    mGamePlayResultTable.DependOn(mUserTable);
    mAnalizedVoicesTable.DependOn(mUserTable);
    mCompTestsTable.DependOn(mUserTable);
}

void DatabaseTables::SetFollowUps() {
    mUserTable.SetUserTables({&mBookUserDataTable, &mNotificationTable, &mBookBlacklistTable,
                              &mCompTestsTable, &mAnalizedVoicesTable, &mSpecialBooksTable});
    mUserTable.SetGameResults(mGamePlayResultTable);
    mUserTable.SetReadings(mBookReadingDataTable);
    mBookUserDataTable.SetReadings(mBookReadingDataTable);

    mUserTable.InnerStateChanged().Add(*this, [this](UsertableInnerState state) {
        if (state == UsertableInnerState::Online_LoggedIn) SendQueues();
    });
    // The server counts what it was sent; until its numbers are here, the device counts it.
    mBookReadingDataTable.OnChanged.Add(*this, [this] { mUserTable.RefreshTable({}, true); });
    mBookReadingDataTable.OnSentData.Add(this, &DatabaseTables::OnReadingsSent);
    // Sent results aren't forgotten at once. They stay until the server's new list for this user
    // is stored, so that they don't drop out of the counts in between. The last record stands for
    // the whole batch, which therefore must not be empty. It is copied into the callback because
    // that runs later, when the batch itself may be gone.
    mGamePlayResultSenderTable.OnSentData.Add(*this, [this](const auto& sent, std::int64_t) {
        const auto onStored = [this, last = sent.back()] {
            mGamePlayResultSenderTable.ForgetTakenUntil(last);
        };
        mGamePlayResultTable.AwaitNewList(sent.back()->GetUserId(), onStored);
    });

    // Each handler keeps the pointer to its own table, so that the common function learns where
    // the error came from.
    for (DatabaseTableBase* table : localTables) {
        table->OnErrorOccured.Add(*this, [this, table](const std::string& message, Model::ErrorCode code) {
            OnErrorOccured(message, code, *table);
        });
    }
}

// Starting

void DatabaseTables::Initialize() {
    // The files are taken over before the refreshes are asked for. The other way round, older data
    // from the disk could replace a fresh answer from the server.
    APIRequestHandler::OnConnected().Add(this, &DatabaseTables::OnConnected);
    LoadFiles();
    for (DatabaseRemoteTable* table : remoteTables) table->ForceRefresh();
}

// Starts reading the book file in the background, to shorten the wait in LoadFiles. It has to be
// called before Initialize to be of use, as LoadFiles is where the result is picked up.
void DatabaseTables::ReadBooksAhead() {
    // A packaged task can only be moved, while std::function needs something it can copy; the
    // shared pointer makes up for that.
    const auto task = std::make_shared<std::packaged_task<std::function<void()>()>>(
        [this] { return mBookTable.ReadFile(); });
    // There are two calls in one line: get waits for the reading and returns a function, and
    // calling that function takes the data over on the thread that runs LoadFiles.
    mBooksReadAhead = [file = task->get_future().share()] { file.get()(); };
    Background::Run(
        *this, [task] { (*task)(); }, [] {});
}

// The files are read side by side, and taken over one after another.
void DatabaseTables::LoadFiles() {
    std::vector<std::function<void()>> takeOvers;
    const auto read = [&](auto& table) {
        // The async policy makes the reading begin right away. Without it the library may put it
        // off until get is called, and the files would be read one after another. The future is
        // shared because the function stored below must be copyable.
        auto file = std::async(std::launch::async, [&table] { return table.ReadFile(); }).share();
        takeOvers.push_back([file] { file.get()(); });
    };
    for (DatabaseTableBase* table : localTables) {
        // The book file is already being read, so it isn't opened a second time. The exchange
        // empties the member, and a later load would read the file anew.
        if (table == &mBookTable && mBooksReadAhead) {
            takeOvers.push_back(std::exchange(mBooksReadAhead, {}));
        } else {
            read(*table);
        }
    }
    // The collector isn't one of localTables and needs a line of its own, here as well as when
    // saving.
    read(mBookReadingDataCollector);
    // Runs in the order of the list, each step waiting for its own file. An error from a reading
    // thread comes out of get here, inside the guard of that one table, so the remaining files are
    // still taken over.
    for (const auto& takeOver : takeOvers) RunGuarded("table file", takeOver);
}

void DatabaseTables::OnConnected() {
    mBookUserDataTable.SendIfNeeded();
    RefreshOfflineTables();
    // A sign-in that has to be confirmed sends the queues then, with its new token.
    if (mUserTable.GetSyncState() == SyncState::UpToDate) SendQueues();
}

void DatabaseTables::RefreshOfflineTables() {
    // Only tables that are offline or have no data are asked. One that is up to date, or has a
    // request under way, is left alone.
    for (DatabaseRemoteTable* table : remoteTables) {
        const SyncState state = table->GetSyncState();
        if (state == SyncState::Offline || state == SyncState::NoData) table->ForceRefresh();
    }
}

void DatabaseTables::OnReadingsSent(const Records<Model::BookReadingData>& readings, std::int64_t sentAt) {
    mBookReadingDataCollector.AddData(readings, sentAt);
    mBookReadingDataCollector.SaveSoon();
}

// Switching the language

void DatabaseTables::UpdateLanguage(Translations::Lang language, LanguageCallback onLanguagePicked) {
    // A switch that is still waiting is answered now, before its callback is overwritten;
    // otherwise its caller would never hear back. Without such a switch this does nothing.
    AnswerLanguageSwitch(TableState::ConnectionNeeded);
    mDataReturned = std::move(onLanguagePicked);
    mAppSettingsDatabase.Settings().language = language;
    mTermProvider.Invalidate();
    mBookUserDataTable.ForgetView();
    // The list must be complete before the first refresh starts. If it were filled step by step,
    // an early answer could empty it and report the switch as done.
    mLanguageTablesToRefresh = languageTables;
    // Results are the same in every language, and wait for an account that the server may not give.
    std::erase(mLanguageTablesToRefresh, &mGamePlayResultTable);
    for (DatabaseRemoteTable* table : languageTables) {
        table->RefreshTable([this, table](TableState state) { OnUpdateReturend(state, *table); }, true);
    }
    mUserTable.ForceRefresh();  // and with it the messages, for which nobody waits here
}

// The first answer other than Downloaded ends the waiting and is passed on as the result. Later
// answers still shorten the list, but find no callback to call. If all goes well, 13 tables are
// awaited: after twelve the log names the one that is left, and after the thirteenth the caller is
// told Downloaded.
void DatabaseTables::OnUpdateReturend(TableState state, DatabaseRemoteTable& table) {
    if (state != TableState::Downloaded) return AnswerLanguageSwitch(state);
    std::erase(mLanguageTablesToRefresh, &table);
    if (mLanguageTablesToRefresh.empty()) return AnswerLanguageSwitch(state);
    const DatabaseRemoteTable& next = *mLanguageTablesToRefresh.front();
    DatabaseMessageHandler::LogDebug("Waiting for: " + next.GetName().GetFile() + " : " +
                                     GetEnumText(next.GetSyncState()));
}

void DatabaseTables::AnswerLanguageSwitch(TableState state) {
    // The callback is taken out before it is called. So it runs only once, and if it starts
    // another switch itself, the new callback isn't wiped out afterwards.
    const auto callback = std::exchange(mDataReturned, {});
    if (callback) RunGuarded("language switch", [&] { callback(state); });
}

// Many at once

void DatabaseTables::SendQueues() {
    mTakenTests.SendIfNeeded();
    mBookReadingDataTable.SendIfNeeded();
    mGamePlayResultSenderTable.SendIfNeeded();
}

void DatabaseTables::FrequentItemQuery() {
    // Offline the queues simply stay as they are; OnConnected sees to them once there is a
    // connection.
    if (!APIRequestHandler::IsOnline()) return;
    SendQueues();
    mNotificationTable.SendIfNeeded();
    mBookUserDataTable.SendIfNeeded();
    mUserTable.RenewTokensIfNeeded();
    if (APIRequestHandler::IsSilent())
        mTextTable.ForceRefresh();  // only an answer tells that the line is back
}

void DatabaseTables::RefreshItemQuery() {
    // Texts and books are asked for whatever their state is, the other tables only if they are
    // offline or without data.
    mTextTable.ForceRefresh();
    mBookTable.ForceRefresh();
    RefreshOfflineTables();
}

void DatabaseTables::SaveToDiskDynamic() {
    // Covers the tables that change while the program is used, and not the whole downloaded
    // catalogue, which keeps saving short when the program is about to stop. Each table has its
    // own guard, so one that can't be saved doesn't hold up those after it.
    for (DatabaseTableBase* table : localDynamicTables) {
        RunGuarded("saving a table", [&] { table->SaveToDisk(); });
    }
    mBookReadingDataCollector.Optimize();  // a window that is closed loses no focus before
    mBookReadingDataCollector.SaveToDisk();
}

// A smaller round for the end of a book: the results and readings still to be sent, and the
// collected readings.
void DatabaseTables::SaveAfterBookEnded() {
    mGamePlayResultSenderTable.SaveToDisk();
    mBookReadingDataTable.SaveToDisk();
    mBookReadingDataCollector.SaveToDisk();
}

void DatabaseTables::SaveToDiskAll() {
    // Includes the downloaded tables, so it writes far more than SaveToDiskDynamic.
    for (DatabaseTableBase* table : localTables) {
        RunGuarded("saving a table", [&] { table->SaveToDisk(); });
    }
}

// Looks at the remote tables only. A single one in another state, such as Offline, makes the
// answer false, while unsent results, messages and the user's book data play no part.
bool DatabaseTables::AllUpToDate() const {
    return std::ranges::all_of(
        remoteTables, [](const auto* table) { return table->GetSyncState() == SyncState::UpToDate; });
}
