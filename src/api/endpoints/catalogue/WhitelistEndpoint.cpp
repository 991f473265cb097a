/*
 * Fetches the ids allowed in the current country and wraps them in a single record.
 */
#include "api/endpoints/catalogue/WhitelistEndpoint.h"

#include "api/endpoints/Requests.h"
#include "api/side/RegionProvider.h"
#include "base/ForeignJson.h"
#include "base/Unicode.h"

void WhitelistEndpoint::GetItems(Callback callback, ErrorMessage errorCallback, Translations::Lang language) {
    const std::string country = Unicode::ToLower(RegionProvider::CurrentLocation());
    // Calls back at once with no record, the same result as when the server has no list.
    if (country.empty()) return callback({}, language);
    Requests::Send(errorCallback, [&](APIRequest& request) {
        // With the id "whitelist" and the location "DE" this is whitelist/de.
        request.path = mId + "/" + country;
        // Copies mId, so the answer can be read without the endpoint.
        request.apiCallback = [callback, language, id = mId](const std::string& answer) {
            auto ids = ForeignJson::Read<std::optional<std::vector<std::string>>>(answer);
            if (!ids) return callback({}, language);  // no list allows everything; an empty one, nothing
            Model::Whitelist whitelist;
            whitelist.id = id;
            whitelist.bookIds = std::move(*ids);
            callback({std::make_shared<const Model::Whitelist>(std::move(whitelist))}, language);
        };
    });
}
