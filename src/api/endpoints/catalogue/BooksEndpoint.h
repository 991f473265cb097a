/*
 * Fetches the books as a packed list, and unlike its base class asks the server when they changed.
 */
#pragma once

#include "api/endpoints/catalogue/CatalogueEndpoint.h"
#include "api/endpoints/catalogue/LatestUpdate.h"
#include "data_model/catalogue/Book.h"

class BooksEndpoint : public CatalogueEndpoint<Model::Book> {
public:
    /* Set before any GetItems, which passes it on as addAcceptGzip. */
    BooksEndpoint() : CatalogueEndpoint("v2/books") { mIsLong = true; }

    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback,
                         Translations::Lang) override {
        FetchLatestUpdate(callback, errorCallback, "books/latestUpdate");
    }
};
