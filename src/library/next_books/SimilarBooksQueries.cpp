/*
 * Answers two queries with a titled shelf of similar books, asking for three of them, and with a
 * text in their place when there are none. One query takes the book from the parameters that the
 * BookDetails query had last, so it follows the details on screen. The other names no book and
 * wraps the same shelf in a list, for a screen made of shelves.
 */
#include "base/Logging.h"
#include "collections/tiles/Tiles.h"
#include "library/next_books/SimilarBooks.h"
#include "screens/framework/queries/PresenterSourceManager.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/models/library/Shelf.h"

namespace Query {
namespace {

std::shared_ptr<ScreenModel::Shelf> GetSimilarBooksShelf(const std::string& bookId) {
    auto shelf = std::make_shared<ScreenModel::Shelf>();
    shelf->title = TranslationManager::GetTranslation("similar_books");
    AddShelfBooks(shelf->items, SimilarBooks::Find(bookId, 3));
    // Judged by the filled shelf, so this has to come after AddShelfBooks.
    shelf->hasNoBookText = shelf->items.empty();
    if (shelf->hasNoBookText) shelf->noBookText = TranslationManager::GetTranslation("similar_books_none");
    return shelf;
}

}  // namespace

// Of the book whose details were asked for last.
std::shared_ptr<ScreenModel::Shelf> SimilarBooksShelf() {
    LogInfo("SimilarBooksShelf query run");
    return GetSimilarBooksShelf(PresenterSourceManager::GetLastParam("BookDetails").GetText("bookId"));
}
REGISTER_QUERY(SimilarBooksShelf, ScreenModel::ShelfBook);

std::shared_ptr<ScreenModel::ScreenShelves> SimilarBooksShelves() {
    LogInfo("SimilarBooksShelves query run");
    auto shelves = std::make_shared<ScreenModel::ScreenShelves>();
    shelves->items.push_back(GetSimilarBooksShelf(""));
    return shelves;
}
REGISTER_QUERY(SimilarBooksShelves, ScreenModel::Shelf, ScreenModel::ShelfBook);

}  // namespace Query
