#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/catalogue/Whitelist.h"

// What may be shown in the country of the device, as one record with the given id. Nothing is asked for
// before the country is known.
class WhitelistEndpoint : public Endpoint<Model::Whitelist> {
public:
    explicit WhitelistEndpoint(std::string id) : mId(std::move(id)) {}

    void GetItems(Callback callback, ErrorMessage errorCallback, Translations::Lang language) override;
    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage, Translations::Lang) override {
        callback({});
    }

private:
    std::string mId;  // and the path
};
