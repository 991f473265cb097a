/*
 * Answers at once and without a request: no shelves, in the language asked for, and no time of
 * change. Errors can't occur.
 */
#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/catalogue/Shelf.h"

// The server has no shelves at present.
class ShelfEndpoint : public Endpoint<Model::Shelf> {
public:
    void GetItems(Callback callback, ErrorMessage, Translations::Lang language) override {
        callback({}, language);
    }
    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage, Translations::Lang) override {
        callback({});
    }
};
