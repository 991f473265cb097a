/*
 * Answers book queries for the active user. `MakeFilter` turns the user's blacklist, the whitelist
 * and the child's hidden levels into one predicate, which selections apply to what the catalogue
 * finds. Lists also get the user's special books, while a look-up by id skips the filter and tries
 * catalogue, special and sample books in turn.
 */
#include "local_db/tables/DatabaseBookTable.h"

#include "local_db/users/ActiveChild.h"

namespace {

// Returns the first row that belongs to the active user. Null means that nobody is active or that
// the user has no row.
template <class T>
Record<T> FindOfActiveUser(const IDataProvider<T>& table, const IUserProvider& users) {
    const auto user = users.GetActiveUser();
    if (!user) return nullptr;
    return table.SelectItem([&](const T& item) { return item.userId == user->id; });
}

}  // namespace

DatabaseBookTable::DatabaseBookTable(Endpoint<Book>& endpoint, Name name,
                                     const IAppSettingsDatabase& settings, Rules rules)
    : DatabaseTable(endpoint, std::move(name), settings), mRules(rules) {}

// Each rule that is skipped or has no data ends up as a null pointer, which lets every book pass.
// The returned predicate points into the two id caches of this table, so use it at once: a later
// call for another user refills them.
Predicate<Model::Book> DatabaseBookTable::MakeFilter(const Filters& skipped) const {
    const auto isUsed = [&](FilterType filter) {
        return std::ranges::find(skipped, filter) == skipped.end();
    };
    const Ids* hidden = isUsed(FilterType::Blacklist)
                            ? mBlacklist.Take(FindOfActiveUser(mRules.blacklists, mRules.users))
                            : nullptr;
    // A missing whitelist allows all books, but one that is present and empty allows none.
    const Ids* allowed =
        isUsed(FilterType::WhiteList) ? mWhitelist.Take(mRules.whitelists.GetById("whitelist")) : nullptr;
    const auto child = isUsed(FilterType::HiddenLevels) ? GetActiveChild(mRules.users) : nullptr;
    static const std::string none;
    // Copying the captures keeps the child alive for as long as the predicate; references to these
    // locals would dangle after the return.
    return [=](const Book& book) {
        const std::string& id = book.id ? *book.id : none;
        if (hidden && hidden->Contains(id)) return false;
        if (allowed && !allowed->Contains(id)) return false;
        // One hidden level among its terms is enough to hide a book.
        return std::ranges::none_of(
            book.terms, [&](const std::string& term) { return IsHiddenLevel(child.get(), term); });
    };
}

// Leaves out the filter on purpose of its callers' look-ups: a known id gives its book even when
// lists don't show it.
Record<Model::Book> DatabaseBookTable::GetById(const std::string& id, Lang language) const {
    if (const auto book = DatabaseTable::GetById(id, language)) return book;
    for (const auto& others : {GetSpecials(), mRules.sampleBooks.GetBooksForActiveUser()}) {
        const auto book = std::ranges::find_if(others, [&](const auto& one) { return one->id == id; });
        if (book != others.end()) return *book;
    }
    return nullptr;
}

Record<Model::Book> DatabaseBookTable::SelectItem(const Predicate<Book>& predicate, const Order<Book>& order,
                                                  Lang language, const Filters& skipped) const {
    const auto book = DatabaseTable::SelectItem(predicate, order, language);
    // Filters after the search, so a hidden match isn't replaced by the next one. The null check
    // must come first, as the filter takes a reference.
    return book && MakeFilter(skipped)(*book) ? book : nullptr;
}

Record<Model::Book> DatabaseBookTable::SelectItem(const Predicate<Book>& predicate, const Order<Book>& order,
                                                  const Filters& skipped) const {
    return InContentLanguage([&](Lang language) { return SelectItem(predicate, order, language, skipped); });
}

Records<Model::Book> DatabaseBookTable::SelectItems(const Predicate<Book>& predicate,
                                                    const Order<Book>& order, Lang language) const {
    // Built once for the whole query, so that every book is judged by the same user and lists.
    const auto filter = MakeFilter({});
    const auto isWanted = [&](const Book& book) { return (!predicate || predicate(book)) && filter(book); };
    auto books = Find(isWanted, order, language);
    // Special books have to pass the same filter, so a blacklisted one is dropped too. They are
    // sorted among themselves and appended, so the joined list isn't in `order` as a whole.
    const auto specials = GetSpecials(isWanted, order);
    books.insert(books.end(), specials.begin(), specials.end());
    return books;
}

Records<Model::Book> DatabaseBookTable::ApplyFilters(Records<Book> books, const Filters& skipped) const {
    const auto filter = MakeFilter(skipped);
    std::erase_if(books, [&](const auto& book) { return !filter(*book); });
    return books;
}

Records<Model::Book> DatabaseBookTable::GetSpecials(const Predicate<Book>& predicate,
                                                    const Order<Book>& order) const {
    const auto special = FindOfActiveUser(mRules.specialBooks, mRules.users);
    if (!special) return {};
    // Works on a copy, because the record is shared and must keep its full list.
    auto books = special->books;
    if (predicate) std::erase_if(books, [&](const auto& book) { return !predicate(*book); });
    return Lookups::Sort(std::move(books), order);
}

bool DatabaseBookTable::IsBookSample(const std::string& bookId) const {
    // Searches by id so that special and sample books are found as well; an unknown id gives
    // false.
    const auto book = GetById(bookId);
    return book && book->isSample;
}
