#pragma once

#include <optional>

#include "api/engine/APIRequest.h"

// How a call is sent whose path `APIRequestHandler::exceptions` has: to another place than the REST service.
struct Diversion {
    HttpRequest http;
    std::string (*read)(std::string answer);  // what the caller gets of it
    bool isRepeated = false;                  // when the server fails

    // None for a call of the REST service. Throws when the other place has no such call.
    static std::optional<Diversion> Find(const APIRequest& request);
};
