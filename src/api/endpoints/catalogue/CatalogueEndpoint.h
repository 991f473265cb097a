/*
 * Fetches a list in one language and turns it into shared records. GetItems builds the request, a
 * first function reads and amends the answer, and a second hands the result to the callback.
 * Subclasses may set mIsLong and replace GetLatestUpdate.
 */
#pragma once

#include "api/endpoints/Endpoint.h"
#include "api/endpoints/Requests.h"
#include "api/engine/ReadAnswer.h"

// A list of the catalogue that one request gives. The server doesn't say when it changed.
template <class T>
class CatalogueEndpoint : public Endpoint<T> {
public:
    using typename Endpoint<T>::Callback;
    using Amend = void (*)(std::vector<T>& items);

    // A plain function pointer, so a lambda passed here can't capture anything.
    explicit CatalogueEndpoint(
        std::string path, Amend amend = [](std::vector<T>&) {})
        : mPath(std::move(path)), mAmend(amend) {}

    void GetItems(Callback callback, ErrorMessage errorCallback, Translations::Lang language) override {
        Requests::Send(errorCallback, [&](APIRequest& request) {
            request.path = mPath;
            request.query = GetQuery(language);
            request.addAcceptGzip = mIsLong;
            // The reading function gets a copy of mAmend rather than `this`, so it doesn't touch
            // the endpoint.
            request.ReadAside<Records<T>>(
                [amend = mAmend](const std::string& answer) {
                    auto items = ReadAnswer::AsList<T>(answer);
                    // Has to come before records without an id are dropped, as it may be what
                    // gives them one.
                    amend(items);
                    ReadAnswer::LeaveOutWithoutId(items);
                    return Share(std::move(items));
                },
                [callback, language](const Records<T>& items) { callback(items, language); });
        });
    }

    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage, Translations::Lang) override {
        callback({});
    }

protected:
    static std::string GetQuery(Translations::Lang language) {
        return std::string(APIRequest::LANGUEGEQUERY) + "=" + std::string(Translations::GetName(language));
    }

    bool mIsLong = false;  // comes packed

private:
    std::string mPath;
    Amend mAmend;
};
