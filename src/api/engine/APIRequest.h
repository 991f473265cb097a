#pragma once

#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data_model/ErrorCode.h"
#include "net/HttpRequest.h"

enum class RequestType { GET, POST, PUT, DELETE, LOGIN };

using ApiCallback = std::function<void(const std::string& responseBody)>;

// One call of the REST service. Exactly one of the callbacks runs, once, on the main loop.
struct APIRequest {
    static constexpr const char* LANGUEGEQUERY = "locale";
    static constexpr int lowestPriority = std::numeric_limits<int>::max();

    APIRequest();

    RequestType type = RequestType::GET;
    std::string APIBASE;  // of the present environment, unless replaced
    std::string MIDDLE;   // "mobile/", unless replaced
    std::string path;
    std::string query;  // without "?"
    std::string body = "null";
    bool forceSendBody = false;  // also with GET and DELETE
    std::vector<HttpRequest::Part> bodyForm;
    int priority = lowestPriority;  // lower ones are sent first

    bool isAdminRequest = false;
    bool isMediaRequest = false;  // sends `bodyForm` to the media address, without a time limit or a token
    bool isRedirectUrlCatch = false;  // answered with the address that redirects lead to, whatever the status
    bool addAcceptGzip = false;
    std::string customToken;  // in place of the stored one
    bool needsToken = true;   // only heeded where `Diversion` sends a call elsewhere

    // A password, code or token stands in the body or the query: neither may be logged or handed on.
    bool hasSecret = false;

    // For long answers, in place of `apiCallback`: `read` runs off the main loop, so it must not touch
    // anything that belongs there, and `callback` gets on it what was read.
    template <class Result>
    void ReadAside(std::function<Result(const std::string&)> read, std::function<void(Result)> callback) {
        auto result = std::make_shared<std::optional<Result>>();
        readAnswer = [result, read = std::move(read)](const std::string& answer) { *result = read(answer); };
        apiCallback = [result, callback = std::move(callback)](const std::string&) {
            callback(std::move(**result));
        };
    }

    std::function<void(const std::string&)> readAnswer;
    ApiCallback apiCallback = [](const std::string&) {};
    ErrorMessage errorCallback = [](const std::string&, Model::ErrorCode) {};
};
