/*
 * Declares the endpoint for comprehension tests, which fetches them for the children or a single
 * user and sends a new one. Sending is static because it needs nothing from an endpoint object.
 */
#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/children/CompTest.h"
#include "data_model/users/User.h"

class ComprehensionTestEndpoint : public UserSpecificEndpoint<Model::CompTest> {
public:
    void GetItems(Callback callback, ErrorMessage errorCallback) override;
    // There is no request behind this: the callback is answered at once with an empty value.
    void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage) override { callback({}); }

    void GetComprehensionTests(const Callback& callback, const ErrorMessage& errorCallback,
                               const std::string& userId);

    // Sends a test that `user` has taken.
    static void SendComprehensionTestForUser(const Record<Model::User>& user,
                                             const Record<Model::CompTest>& dataToSend,
                                             const std::function<void()>& callback,
                                             const ErrorMessage& errorCallback);
};
