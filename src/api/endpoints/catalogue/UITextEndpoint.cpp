/*
 * Asks when the interface texts of one language last changed.
 */
#include "api/endpoints/catalogue/UITextEndpoint.h"

namespace {

// This answer is an object with one field, so FetchLatestUpdate, which parses a bare date, can't
// read it.
struct LatestUpdate {
    DateTime latestUpdate;
    void Describe(Fields& f) { f("latestUpdate", latestUpdate); }
};

}  // namespace

void UITextEndpoint::GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback,
                                     Translations::Lang language) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = "uiTexts/latestUpdate";
        // The same query as for the texts themselves, so time and list belong together.
        request.query = GetQuery(language);
        request.apiCallback = [callback](const std::string& answer) {
            callback(Json::Read<LatestUpdate>(answer).latestUpdate);
        };
    });
}
