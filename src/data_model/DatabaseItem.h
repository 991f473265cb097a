#pragma once

#include <optional>
#include <string>

#include "base/Fields.h"
#include "data_model/Record.h"

namespace Model {

using Text = std::optional<std::string>;  // absent is not ""

// Base of every record that a local table keeps.
struct DatabaseItem {
    Text id;

    virtual ~DatabaseItem() = default;
    virtual void Describe(Fields& f) { f("id", id); }

    std::string GetId() const { return id.value_or(""); }

    // Whether tables take both for the same record. One without an id is the same as any other.
    virtual bool Equals(const DatabaseItem& other) const;
};

// A record that belongs to one user.
struct UserSpecificData : DatabaseItem {
    Text userId;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("userId", userId);
    }

    std::string GetUserId() const { return userId.value_or(""); }

    bool Equals(const DatabaseItem& other) const override;
};

// What one user did with one book.
struct BooksUserSpecificData : UserSpecificData {
    Text bookId;

    void Describe(Fields& f) override {
        UserSpecificData::Describe(f);
        f("bookId", bookId);
    }

    std::string GetBookId() const { return bookId.value_or(""); }

    bool Equals(const DatabaseItem& other) const override;
};

}  // namespace Model
