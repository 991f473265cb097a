#pragma once

#include "data_model/catalogue/Book.h"

namespace Model {

// Books of one user that the catalogue doesn't have.
struct SpecialBook : UserSpecificData {
    Records<Book> books;

    void Describe(Fields& f) override {
        UserSpecificData::Describe(f);
        f("books", books);
    }
};

}  // namespace Model
