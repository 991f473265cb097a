/*
 * Declares the endpoint that gives each user one record with their special books.
 */
#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/children/SpecialBook.h"

// Books that single users have beside the catalogue.
class SpecialBooksEndpoint : public UserSpecificEndpoint<Model::SpecialBook> {
public:
    void GetItems(Callback callback, ErrorMessage errorCallback) override;
    // No request is sent; the answer is empty and comes at once.
    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage) override { callback({}); }

    void GetUserItems(const Callback& callback, const ErrorMessage& errorCallback, const std::string& userId);
};
