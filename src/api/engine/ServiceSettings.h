#pragma once

#include <string>

#include "base/Fields.h"

// Where the services are and what they want to be told, from assets/settings/service.xml.
struct ServiceSettings {
    // The REST service of each environment; every address ends with "/api/".
    std::string stagingAddress;
    std::string productionAddress;
    std::string oldClassAddress;
    std::string clientSecret;

    // Stand-ins for the REST service; used only when `APIRequestHandler::exceptions` has paths.
    std::string diversionAddress;
    std::string contentAddress;     // ends with "/wp-json/wp/v2/"
    std::string contentAppAddress;  // ends with "/v1/"

    std::string sideAddress;  // logs, ratings and maintenance; ends with "/"
    std::string sideClientSecret;
    std::string recommendationAddress;
    std::string recommendationClientSecret;

    std::string appleAddress;
    std::string appleServiceId;
    std::string appleRelayAddress;

    std::string policyAddress;  // of the page with the privacy policy and the terms

    std::string levelScoringAddress;  // ends with "/"
    std::string levelScoringClientId;
    std::string levelScoringClientSecret;

    std::string daytimeHost;
    int daytimePort = 13;

    std::string webAppAddress;  // whose links the app takes as its own; doesn't end with "/"
    std::string linkKey;        // of the codes in links; 16 bytes as Base64

    std::string fileKey;  // of the local tables; 32 characters

    void Describe(Fields& f);

    static ServiceSettings& Get();
};
