#pragma once

#include <unordered_map>

#include "data_model/catalogue/Book.h"

// A series or playlist with those of its books that the active user may see, and what these add up to.
struct BookCollection {
    std::string id;
    std::string title;
    std::string description;
    Record<Model::ImageUrl> coverUrls;
    Record<Model::ImageUrl> coverTallUrls;
    Record<Model::ImageUrl> coverShortUrls;
    Record<Model::ImageUrl> featuredImageUrls;

    std::vector<std::string> books;   // ids, in reading order
    float runTime = 0;                // seconds of narration
    std::vector<std::string> levels;  // term ids, in the order in which they first appear
    DateTime publishedAt;             // of the latest book
    bool hasNewSign = false;          // as the last of its books that has terms

    mutable std::optional<Model::Book::CoverSize> customSize;  // of its tile
};

// Makes the collections of one table from one pass through the catalogue.
class CollectionBuilder {
public:
    template <class Row>
    explicit CollectionBuilder(const Records<Row>& rows) {
        for (const auto& row : rows) {
            for (const std::string& bookId : row->books) mBooks.try_emplace(bookId);
        }
        ReadTables();
    }

    // `earlier` is what the last build made of the same row: a tile keeps its shape, so the library doesn't
    // rearrange itself at every visit.
    template <class Item, class Row>
    std::shared_ptr<Item> Build(const Row& row, const Record<Item>& earlier) const {
        auto item = std::make_shared<Item>();
        item->id = row.GetId();
        item->title = row.title.value_or("");
        item->description = row.description.value_or("");
        item->coverUrls = row.coverUrls;
        item->coverTallUrls = row.coverTallUrls;
        item->coverShortUrls = row.coverShortUrls;
        item->featuredImageUrls = row.featuredImageUrls;
        if (earlier) item->customSize = earlier->customSize;
        for (const std::string& bookId : row.books) {
            if (const auto& book = mBooks.at(bookId)) AddBook(*item, *book);
        }
        return item;
    }

private:
    void ReadTables();
    void AddBook(BookCollection& collection, const Model::Book& book) const;

    std::unordered_map<std::string, Record<Model::Book>> mBooks;  // none for an unknown or hidden one
    std::vector<std::string> mLevels;
    std::string mNewTag;
};

// The result of the last build: in the order of the table, and by id.
template <class Item>
class CollectionList {
public:
    void Add(Record<Item> item) {
        mById.try_emplace(item->id, item);
        mItems.push_back(std::move(item));
    }
    const Records<Item>& GetItems() const { return mItems; }
    Record<Item> Find(const std::string& id) const {
        const auto found = mById.find(id);
        return found == mById.end() ? nullptr : found->second;
    }

private:
    Records<Item> mItems;
    std::unordered_map<std::string, Record<Item>> mById;
};
