/*
 * Declares the endpoint for game results, which joins two interfaces: fetching by user and sending
 * several records in one request. Both bases have a type named Callback, so the class gives them
 * separate names.
 */
#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/results/GamePlayResult.h"

// Sends the results of games, and fetches those of all children of the account.
class GamePlayResultEndpoint : public UserSpecificEndpoint<Model::GamePlayResult>,
                               public IMultipleSendEndpoint<Model::GamePlayResult> {
public:
    using ItemsCallback = UserSpecificEndpoint<Model::GamePlayResult>::Callback;
    using SentCallback = IMultipleSendEndpoint<Model::GamePlayResult>::Callback;

    void GetItems(ItemsCallback callback, ErrorMessage errorCallback) override;
    // Sends no request; the callback gets an empty value at once.
    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage) override { callback({}); }
    // The records aren't const: their number of correct attempts may be lowered.
    void SendData(SentCallback callback, ErrorMessage errorCallback,
                  const std::vector<std::shared_ptr<Model::GamePlayResult>>& records,
                  const std::string& userId) override;

    void GetGamePlayResults(const ItemsCallback& callback, const ErrorMessage& errorCallback,
                            const std::string& childId);
};
