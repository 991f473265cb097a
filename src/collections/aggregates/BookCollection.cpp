/*
 * Fetches the books that the rows name in one pass, before the first collection is built, and then
 * adds up a collection's books one at a time.
 */
#include "collections/aggregates/BookCollection.h"

#include <algorithm>

#include "collections/Terms.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/LocalData.h"

void CollectionBuilder::ReadTables() {
    // Where no row names a book, `AddBook` is never reached, so the levels and the tag can stay
    // unset.
    if (mBooks.empty()) return;
    const auto isListed = [&](const Model::Book& book) { return book.id && mBooks.contains(*book.id); };
    for (const auto& book : LocalData::bookTable().SelectItems(isListed)) {
        auto& known = mBooks[*book->id];
        if (!known) known = book;
    }
    for (const auto& level : LocalData::termProvider().GetLevelTerms()) mLevels.push_back(level->GetId());
    mNewTag = Terms::GetNewTag();
}

void CollectionBuilder::AddBook(BookCollection& collection, const Model::Book& book) const {
    collection.books.push_back(book.GetId());
    collection.runTime += book.GetNarrationTime();
    collection.publishedAt = std::max(collection.publishedAt, book.publishedAt.value_or(DateTime()));
    // A book without terms leaves the sign as an earlier book set it.
    if (!book.terms.empty()) collection.hasNewSign = Terms::Holds(book.terms, mNewTag);

    const auto addLevel = [&](const std::string& level) {
        if (!Terms::Holds(collection.levels, level)) collection.levels.push_back(level);
    };
    for (const std::string& term : book.terms) {
        if (Terms::Holds(mLevels, term)) addLevel(term);
    }
    // A book without a level counts under the first level term.
    if (!mLevels.empty() && !Terms::HoldsAny(book.terms, mLevels)) addLevel(mLevels.front());
}
