#pragma once

#include <functional>

#include "screens/framework/QueryParams.h"
#include "screens/framework/UIModel.h"
#include "screens/framework/submission/ProcessResponseCode.h"

// The model of a form's request. It reports how the request has ended, and when the outcome has been shown it
// is told to go on.
//
//   struct LoginRequest : UIModelOf<LoginRequest, IProcess> { OnSuccess, OnError and its properties };
//
//   auto request = IProcess::Create<LoginRequest>(params);
//   provider.Login([request](LoginState state, auto error) { request->Report(…, error); }, name, password);
//   return request;
class IProcess : public UIModel {
public:
    using Callback = std::function<void(std::shared_ptr<UIModel>, const ProcessResponseCode&)>;

    static constexpr const char* callbackParam = "processEnded";  // holds a shared `Callback`

    Callback processEnded;

    template <class Request>
    static std::shared_ptr<Request> Create(const QueryParams& params) {
        auto request = std::make_shared<Request>();
        if (const auto callback = params.GetShared<Callback>(callbackParam))
            request->processEnded = *callback;
        return request;
    }

    void Report(EProcessResponseCode code, std::optional<Model::ErrorCode> serverCode = std::nullopt);

    virtual void OnSuccess(const ProcessResponseCode&) {}
    virtual void OnError(const ProcessResponseCode&) {}
};
