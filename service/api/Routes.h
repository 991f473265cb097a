#pragma once

#include "api/Library.h"
#include "http/Router.h"

// Each adds the calls of one area.
void AddCatalogue(Router& router, Library& library);
void AddSignIn(Router& router, Store& store);
void AddSingleSignOn(Router& router, Store& store);
void AddOneTimeCodes(Router& router, Store& store);
void AddAccounts(Router& router, Store& store, const Library& library);
void AddReading(Router& router, Store& store, const Library& library);
void AddAssignments(Router& router, Store& store, const Library& library);
void AddNotifications(Router& router, Store& store);
void AddRecordings(Router& router, Store& store, const Library& library);
void AddSideService(Router& router, Store& store, const Library& library, const Json& secrets,
                    bool isMaintenance);
void AddLevelScoring(Router& router, Store& store, const Json& client);
void AddSpeechScoring(Router& router);
void AddPages(Router& router, const std::filesystem::path& folder);
