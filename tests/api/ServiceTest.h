#pragma once

#include <gtest/gtest.h>

#include "app/driver/ServiceProcess.h"
#include "base/Event.h"
#include "base/Fields.h"
#include "data_model/ErrorCode.h"
#include "net/HttpRequest.h"

// The program's client beside the stand-in service, which runs as a program of its own.
class ServiceTest : public testing::Test {
protected:
    using Sent = ServiceProcess::Sent;
    using Lines = std::vector<std::string>;

    // Without options of its own, a test meets a few people and books that don't change with the demo.
    explicit ServiceTest(const Lines& options = {"--people", "tests/api/people.json", "--packed",
                                                 "tests/api/books"});
    ~ServiceTest() override;

    void SignIn(const std::string& userName, const std::string& password);  // and forgets what that sent
    void RunFrames();                                                       // until everything is answered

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
    std::unique_ptr<ServiceProcess> mService;
};
