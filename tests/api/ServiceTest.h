#pragma once

#include <gtest/gtest.h>

#include "base/Event.h"
#include "base/Fields.h"
#include "data_model/ErrorCode.h"
#include "net/HttpRequest.h"

// The program's client beside the stand-in service, which runs as a program of its own.
class ServiceTest : public testing::Test {
protected:
    struct Sent {
        std::string method;
        std::string target;
        OrderedMap<std::string, std::string> headers;
        std::string body;
        int status = 0;
        std::string refusal;

        void Describe(Fields& f);
    };

    ServiceTest();
    ~ServiceTest() override;

    void SignIn(const std::string& userName, const std::string& password);  // and forgets what that sent
    void RunFrames();                                                       // until everything is answered

    using Lines = std::vector<std::string>;
    Lines TakeHeard();               // what answers have put into `heard`, once all have come
    static Lines Sort(Lines lines);  // for answers that come side by side

    // What the service was sent since the last time, and took: "PUT /api/mobile/a {"b":1}", without blanks
    // between the members.
    Lines TakeSent();
    std::vector<Sent> TakeWhole();
    static std::string WithoutBlanks(const std::string& json);  // around members
    void SetRules(const std::string& rules);                    // see service/README.md

    Subscriber owner;
    ErrorMessage Fail();  // for calls that must succeed
    std::string log;      // all that the program has logged
    Lines heard;
    std::string address;  // of the service, "http://127.0.0.1:1234/"

private:
    std::string Control(HttpRequest::Method method, const std::string& path, const std::string& body = "");

    int mProcess = 0;
};
