#pragma once

#include "data_model/children/BookUserData.h"
#include "data_model/providers/IDataProvider.h"

// What the children of the account did with each book, with changes that the server has yet to confirm. The
// active user's part is empty unless a child is active.
class IBookUserDataTable : public IDataProvider<Model::BookUserData> {
public:
    // Shown at once, and sent until the server confirms it. `item` is a changed copy of the present record,
    // or a new one with its book, its user and what changed.
    virtual void Save(const Model::BookUserData& item) = 0;

    virtual Records<Model::BookUserData> GetAllActiveUserData() const = 0;
    virtual Record<Model::BookUserData> GetAciveUserDataByBookId(const std::string& bookId) const = 0;
    virtual Records<Model::BookUserData> SelectActiveUserItems(
        const Predicate<Model::BookUserData>& predicate,
        const Order<Model::BookUserData>& order = {}) const = 0;
};
