#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/children/BookBlacklist.h"

// Books that are hidden for single users. Those of an account whose lists the server doesn't keep get empty
// ones.
class BookBlacklistEndpoint : public UserSpecificEndpoint<Model::BookBlacklist> {
public:
    void GetItems(Callback callback, ErrorMessage errorCallback) override;
    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage) override { callback({}); }

    void GetUserItems(const Callback& callback, const ErrorMessage& errorCallback, const std::string& userId);
};
