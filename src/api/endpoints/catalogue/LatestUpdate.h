#pragma once

#include "api/endpoints/Endpoint.h"

// Asks the server when a list changed.
void FetchLatestUpdate(const LatestUpdateCallback& callback, const ErrorMessage& errorCallback,
                       const std::string& path);
