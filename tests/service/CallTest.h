/*
 * Lets service tests make raw HTTP calls and read the answer as a plain return value. Get and Post
 * go through Call, which adds the path's prefix, demands status 200 and unwraps the JSON. Call
 * uses Send for the token and body, and Send uses Ask, which runs frames for the answer to come.
 */
#pragma once

#include <nlohmann/json.hpp>

#include "api/ServiceTest.h"
#include "api/engine/AccountHandler.h"
#include "net/HttpClient.h"

// Calls the stand-in service past the program's records, as whoever is signed in.
class CallTest : public ServiceTest {
protected:
    using Data = nlohmann::json;
    using ServiceTest::ServiceTest;

    // The callback writes to a local variable, so the answer has to arrive within RunFrames. A
    // path without "http" is taken as relative to the service.
    HttpAnswer Ask(HttpRequest request) {
        HttpAnswer answer;
        if (!request.address.starts_with("http")) request.address = address + request.address;
        HttpClient::Send(owner, request, [&](HttpAnswer given) { answer = std::move(given); });
        RunFrames();
        return answer;
    }

    HttpAnswer Send(HttpRequest::Method method, const std::string& path, const Data& body,
                    const std::string& token = AccountHandler::GetAccessToken().value_or("")) {
        // The default token is read anew at each call, so it follows the current sign-in; signed
        // out, it is empty.
        HttpRequest request{
            .method = method, .address = path, .headers = {{"Authorization", "Bearer " + token}}};
        // Null means no body at all, whereas an empty object is still sent as "{}".
        if (!body.is_null()) {
            request.headers.emplace_back("Content-Type", "application/json");
            request.body = body.dump();
        }
        return Ask(request);
    }

    // What the REST service answers, without its envelopes.
    Data Call(HttpRequest::Method method, const std::string& path, const Data& body) {
        const HttpAnswer answer = Send(method, "api/mobile/" + path, body);
        EXPECT_EQ(answer.status, 200) << path << " " << answer.body;
        // Throws when the body isn't JSON or has no "result", which ends the test.
        const Data result = Data::parse(answer.body).at("result");
        // A result of {"list": [1, 2]} gives [1, 2]. One that is itself an array has no members
        // and comes back whole.
        return result.contains("list") ? result["list"] : result;
    }
    Data Get(const std::string& path) { return Call(HttpRequest::Method::Get, path, nullptr); }
    Data Post(const std::string& path, const Data& body) {
        return Call(HttpRequest::Method::Post, path, body);
    }
};
