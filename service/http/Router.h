#pragma once

#include <functional>
#include <vector>

#include "http/Shapes.h"
#include "store/Store.h"

// Who may call a route.
enum class Caller {
    anybody,
    account,  // somebody signed in
    carer,    // the child in the route, its parent or its teacher
    app,      // knows the app's client secret
};

// The calls that the service knows. All others are refused.
class Router {
public:
    using Handler = std::function<Answer(const Call&)>;

    Router(Store& store, const Shapes& shapes, std::string clientSecret)
        : mStore(store), mShapes(shapes), mClientSecret(std::move(clientSecret)) {}

    // "GET mobile/child/{child}/stat", followed by the query's keys; those ending in "?" may be left out.
    // Without a shape the call has no body; "form" stands for a form of parts, "fields" for
    // one of URL-encoded fields, which count as the query.
    void Add(const std::string& route, Caller caller, Handler handler, const std::string& shape = "");

    Answer Run(Call call) const;

private:
    struct Route {
        std::string method;
        std::vector<std::string> path;
        std::vector<std::string> query;
        Caller caller;
        std::string shape;
        Handler handler;
    };

    const Route& Find(Call& call) const;
    void CheckQuery(const Call& call, const Route& route) const;
    void CheckCaller(Call& call, const Route& route) const;
    void ReadBody(Call& call, const Route& route) const;
    int FindAccount(const Call& call) const;

    Store& mStore;
    const Shapes& mShapes;
    std::string mClientSecret;
    std::vector<Route> mRoutes;
};
