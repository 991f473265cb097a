/*
 * Offers the recordings of all children through GetItems, or of one user through
 * GetAnalizedVoices.
 */
#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/children/AnalizedVoices.h"

// Scored recordings of children reading aloud.
class AnalizedVoicesEndpoint : public UserSpecificEndpoint<Model::AnalizedVoices> {
public:
    void GetItems(Callback callback, ErrorMessage errorCallback) override;
    // No time is known, so the recordings always count as newer.
    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage) override { callback({}); }

    // `callback` may be empty here.
    void GetAnalizedVoices(const Callback& callback, const ErrorMessage& errorCallback,
                           const std::string& userId);
};
