#pragma once

#include <gtest/gtest.h>

#include <atomic>
#include <deque>
#include <map>
#include <mutex>

#include "api/engine/APIRequestHandler.h"
#include "engine/net/LoopbackServer.h"

// A service that gives each call the answers a test has lined up, and what the program then hears and logs.
class ApiTest : public testing::Test {
protected:
    struct Answer {
        std::string status = "200 OK";
        std::string body;
        std::string headers;
        std::string after;  // waits until a call that begins so was answered
    };

    ApiTest();
    ~ApiTest() override;

    // The last answer of a call is repeated. `call` is the beginning of the first line: "GET
    // /api/mobile/terms".
    void On(const std::string& call, std::deque<Answer> answers);
    void Send(APIRequest request, bool forceSend = false);
    void RunFrames();  // until everything is answered

    std::string TakeHeard();                  // by the callbacks, one a line
    std::vector<std::string> TakeRequests();  // as they came in
    static std::string GetBody(const std::string& request);

    std::string log;
    Subscriber owner;

private:
    void Serve(const std::string& request, LoopbackServer::Connection& client);

    std::string mHeard;
    std::mutex mMutex;
    std::map<std::string, std::deque<Answer>> mAnswers;
    std::vector<std::string> mRequests;
    std::vector<std::pair<std::string, int>> mAnswered;  // with the frame
    std::atomic<int> mFrame = 0;
    LoopbackServer mServer;
};
