#pragma once

#include <unordered_set>

#include "data_model/catalogue/Whitelist.h"
#include "data_model/children/BookBlacklist.h"
#include "data_model/children/SpecialBook.h"
#include "local_db/kinds/DatabaseTable.h"
#include "local_db/tables/SampleBooksProvider.h"

// The books that the active user may see: those of the catalogue without hidden ones, and books that only
// this user has. A book is found by its id whether it is hidden or not.
class DatabaseBookTable : public DatabaseTable<Model::Book> {
public:
    enum class FilterType {
        Blacklist = 1,  // books hidden from the user
        WhiteList,      // books allowed in the country
        HiddenLevels,
        WebmList,  // hides nothing
    };
    using Filters = std::vector<FilterType>;
    using Book = Model::Book;

    // What decides who sees which books.
    struct Rules {
        const IUserProvider& users;
        const IDataProvider<Model::BookBlacklist>& blacklists;
        const IDataProvider<Model::SpecialBook>& specialBooks;
        const IDataProvider<Model::Whitelist>& whitelists;
        const SampleBooksProvider& sampleBooks;
    };

    DatabaseBookTable(Endpoint<Book>& endpoint, Name name, const IAppSettingsDatabase& settings, Rules rules);

    using DatabaseTable::GetAll;
    using DatabaseTable::GetById;
    using DatabaseTable::SelectItem;
    using DatabaseTable::SelectItems;

    Records<Book> GetAll(Lang language) const override { return SelectItems({}, {}, language); }
    Record<Book> GetById(const std::string& id, Lang language) const override;
    // None when the first match is hidden. Finds only books of the catalogue.
    Record<Book> SelectItem(const Predicate<Book>& predicate, const Order<Book>& order,
                            Lang language) const override {
        return SelectItem(predicate, order, language, Filters());
    }
    // The books that only this user has come last.
    Records<Book> SelectItems(const Predicate<Book>& predicate, const Order<Book>& order,
                              Lang language) const override;

    // With some filters left out.
    Record<Book> SelectItem(const Predicate<Book>& predicate, const Order<Book>& order, Lang language,
                            const Filters& skipped) const;
    Record<Book> SelectItem(const Predicate<Book>& predicate, const Order<Book>& order,
                            const Filters& skipped) const;
    Records<Book> ApplyFilters(Records<Book> books, const Filters& skipped = {}) const;

    Records<Book> GetSpecials(const Predicate<Book>& predicate = {}, const Order<Book>& order = {}) const;
    bool IsBookSample(const std::string& bookId) const;

protected:
    bool CanBeEmpty() const override { return false; }

private:
    // The ids of one list, made ready for many look-ups.
    class Ids {
    public:
        template <class List>
        const Ids* Take(const Record<List>& list) {
            if (!list) return nullptr;
            if (list != mList) mIds = {list->bookIds.begin(), list->bookIds.end()};
            mList = list;
            return this;
        }
        bool Contains(const std::string& id) const { return mIds.contains(id); }

    private:
        std::shared_ptr<const void> mList;
        std::unordered_set<std::string_view> mIds;
    };

    Predicate<Book> MakeFilter(const Filters& skipped) const;

    Rules mRules;
    mutable Ids mBlacklist;
    mutable Ids mWhitelist;
};
