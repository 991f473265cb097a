#pragma once

#include "data_model/providers/IDataProvider.h"

class BookReadingDataCollector;
class IAppSettingsDatabase;
class IBookUserDataTable;
class IConfigDataProvider;
class IDatabaseRemote;
class INotificationTable;
class IStatisticsProvider;
class ITermProvider;
class IUserProvider;

namespace Model {
struct AnalizedVoices;
struct Avatar;
struct Badge;
struct Book;
struct BookPlaylists;
struct BookSeries;
struct CompTest;
struct Faq;
struct GamePlayResult;
struct Popular;
struct Shelf;
struct SpecialBook;
struct Taxonomy;
struct Whitelist;
}  // namespace Model

// The local database as screens read it. `DatabaseTables`, with the tables' own classes, costs every file
// that includes it seconds to compile: it is for those who refresh, send and save.
namespace LocalData {

IUserProvider& userProvider();
IDatabaseRemote& userTable();  // the same, to refresh it
IAppSettingsDatabase& settingsDatabase();
IConfigDataProvider& configDataTable();
IStatisticsProvider& statisticsProvider();
ITermProvider& termProvider();
IBookUserDataTable& bookUserDataTable();
INotificationTable& notificationTable();
IDatabaseRemote& whitelistTable();
BookReadingDataCollector& bookReadingDataCollector();

const IDataProvider<Model::Book>& bookTable();
const IDataProvider<Model::BookSeries>& bookSeriesTable();
const IDataProvider<Model::BookPlaylists>& bookPlaylistsTable();
const IDataProvider<Model::Whitelist>& whitelistPlaylistsTable();
const IDataProvider<Model::SpecialBook>& specialBooksTable();
const IDataProvider<Model::Badge>& badgeTable();
const IDataProvider<Model::Avatar>& avatarTable();
const IDataProvider<Model::Faq>& faqTable();
const IDataProvider<Model::Popular>& popularBooksTable();
const IDataProvider<Model::Shelf>& shelvesTable();
const IDataProvider<Model::Taxonomy>& taxonomyTable();
const IDataProvider<Model::AnalizedVoices>& analizedVoicesTable();
const IDataProvider<Model::CompTest>& compTestsTable();  // with the answers not sent yet
const IDataProvider<Model::GamePlayResult>& gamePlayResultTable();

// For whatever offers a book by its id, since `bookTable().GetById` also finds hidden ones. An assigned book
// only needs to be allowed in the country.
Record<Model::Book> FindVisibleBook(const std::string& bookId);
Record<Model::Book> FindAssignedBook(const std::string& bookId);
Records<Model::GamePlayResult> GetAllGamePlayResults();  // the server's, then those not sent yet
// The value of a row that the server has sent; "" where there is only a built-in one.
std::string GetStoredConfigValue(const std::string& key);

// Asks the server for newer books, or waits for the answer that is on its way. `onEnded` may run at once.
void RefreshBooks(std::function<void()> onEnded);

Records<Model::Book> GetSampleBooks();  // of the active user
bool IsBookSample(const std::string& bookId);

void SendTakenTest(const Model::CompTest& test);  // kept until the server has it

void SaveAfterBookEnded();

int GetRevision();  // another one when data of the server has arrived since

}  // namespace LocalData
