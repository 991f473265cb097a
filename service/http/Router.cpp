#include "http/Router.h"

#include <httplib.h>

#include <algorithm>
#include <sstream>

#include "store/Secrets.h"
#include "store/Time.h"

namespace {

// In place of a shape.
constexpr const char* form = "form";
constexpr const char* fields = "fields";

std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> parts;
    std::istringstream stream(text + separator);
    for (std::string part; std::getline(stream, part, separator);) parts.push_back(part);
    return parts;
}

bool IsName(const std::string& segment) { return segment.starts_with('{'); }

bool Fits(const std::vector<std::string>& route, const std::vector<std::string>& path) {
    return std::equal(route.begin(), route.end(), path.begin(), path.end(),
                      [](const std::string& wanted, const std::string& segment) {
                          return IsName(wanted) ? !segment.empty() : wanted == segment;
                      });
}

}  // namespace

void Router::Add(const std::string& route, Caller caller, Handler handler, const std::string& shape) {
    std::vector<std::string> words = Split(route, ' ');
    mRoutes.push_back({.method = words[0],
                       .path = Split(words[1], '/'),
                       .query = {words.begin() + 2, words.end()},
                       .caller = caller,
                       .shape = shape,
                       .handler = std::move(handler)});
}

Answer Router::Run(Call call) const {
    const Route& route = Find(call);
    CheckQuery(call, route);
    ReadBody(call, route);
    CheckCaller(call, route);
    return route.handler(call);
}

// Routes without names come before those whose names would take anything.
const Router::Route& Router::Find(Call& call) const {
    std::vector<std::string> path = Split(call.path, '/');
    for (std::string& segment : path) segment = httplib::detail::decode_url(segment, false);
    const Route* found = nullptr;
    for (const Route& route : mRoutes) {
        if (route.method != call.method || !Fits(route.path, path)) continue;
        if (!found ||
            std::ranges::count_if(route.path, IsName) < std::ranges::count_if(found->path, IsName)) {
            found = &route;
        }
    }
    if (!found) throw Refusal(404, "no such call");
    for (std::size_t i = 0; i < path.size(); ++i) {
        const std::string& name = found->path[i];
        if (IsName(name)) call.names[name.substr(1, name.size() - 2)] = path[i];
    }
    return *found;
}

void Router::CheckQuery(const Call& call, const Route& route) const {
    for (const std::string& key : route.query) {
        if (!key.ends_with('?') && !call.query.contains(key)) throw Refusal(400, "the query lacks " + key);
    }
    for (const auto& [key, value] : call.query) {
        if (std::ranges::none_of(
                route.query, [&](const std::string& known) { return known == key || known == key + "?"; })) {
            throw Refusal(400, "the query has an unknown key " + key);
        }
    }
    const auto locale = call.query.find("locale");
    if (locale != call.query.end() && locale->second != "en" && locale->second != "cn") {
        throw Refusal(400, "the locale must be en or cn");
    }
}

void Router::ReadBody(Call& call, const Route& route) const {
    if (route.shape.empty()) {
        if (!call.text.empty()) throw Refusal(400, "the call has no body");
        return;
    }
    if ((route.shape == form) != !call.form.empty()) throw Refusal(415, "not a body of this call's kind");
    if (route.shape == form) return;
    const auto type = call.headers.find("content-type");
    const std::string wanted =
        route.shape == fields ? "application/x-www-form-urlencoded" : "application/json";
    if (type == call.headers.end() || !type->second.starts_with(wanted))
        throw Refusal(415, "the body must be " + wanted);
    if (route.shape == fields) return;
    // The parser's own words quote the text.
    call.body = Json::parse(call.text, nullptr, false);
    if (call.body.is_discarded()) throw Refusal(400, "the body isn't JSON");
    mShapes.Check(call.body, route.shape);
}

void Router::CheckCaller(Call& call, const Route& route) const {
    if (route.caller == Caller::app) {
        if (call.body["client_id"] != 2 || call.body["client_secret"] != mClientSecret) {
            throw Refusal(401, "not the app's client secret");
        }
        return;
    }
    if (route.caller == Caller::anybody) return;
    call.account = FindAccount(call);
    if (call.account == 0) throw Refusal(401, "the call needs a token");
    if (route.caller == Caller::carer && !mStore.IsInCareOf(call.Number("child"), call.account)) {
        throw Refusal(403, "not this account's child");
    }
}

// Archives are asked for with a header of their own.
int Router::FindAccount(const Call& call) const {
    std::string token;
    if (const auto header = call.headers.find("authorization"); header != call.headers.end()) {
        if (!header->second.starts_with("Bearer ")) throw Refusal(401, "the token must be a bearer token");
        token = header->second.substr(7);
    } else if (const auto archive = call.headers.find("token"); archive != call.headers.end()) {
        token = archive->second;
    }
    if (token.empty()) return 0;
    const std::string fingerprint = Secrets::Fingerprint(token);
    for (const Json& known : mStore.Common("tokens")) {
        if (known["access"] == fingerprint && known["until"] > Time::Now()) return known["user"];
    }
    throw Refusal(401, "the token isn't known or has run out");
}
