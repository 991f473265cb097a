/*
 * Starts the service as a separate process for each test and points the client at it. RunFrames
 * turns the frame loop until the client and the background work are idle, and the Take methods
 * call it first, so a test can compare what was heard and sent right after making a call. What is
 * taken is also forgotten.
 */
#include "api/ServiceTest.h"

#include <cstdio>
#include <thread>

#include "api/account/AccountEndpoint.h"
#include "api/engine/ServiceSettings.h"
#include "api/engine/SettingsFile.h"
#include "base/Background.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "base/Logging.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"

ServiceTest::ServiceTest(const Lines& options) {
    Lines arguments{"--file", Folders::GetData() + "-service.json"};
    arguments.insert(arguments.end(), options.begin(), options.end());
    mService = std::make_unique<ServiceProcess>(SERVICE, arguments);
    address = mService->GetAddress();
    setenv(serviceVariable, address.c_str(), true);
    // Read after the variable is set, as the address is known only once the process has started.
    ServiceSettings::Get() = ReadSettings<ServiceSettings>("service");
    EventLogged().Add(owner, [this](const LogLine& line) { log += line.text + "\n"; });
}

ServiceTest::~ServiceTest() {
    Scene::Clear();
    AccountHandler::LogOut();
    mService.reset();
    unsetenv(serviceVariable);
    // Goes last, once the process that was given this file has been let go.
    std::remove((Folders::GetData() + "-service.json").c_str());
}

void ServiceTest::SignIn(const std::string& userName, const std::string& password) {
    AccountEndpoint().Login([](auto&&...) {}, Fail(), userName, password);
    RunFrames();
    TakeWhole();
}

void ServiceTest::RunFrames() {
    do {
        FrameLoop::RunFrame(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    } while (HttpClient::IsBusy() || Background::IsBusy());
}

ServiceTest::Lines ServiceTest::TakeHeard() {
    RunFrames();
    return std::exchange(heard, {});
}

ServiceTest::Lines ServiceTest::Sort(Lines lines) {
    std::ranges::sort(lines);
    return lines;
}

ServiceTest::Lines ServiceTest::TakeSent() {
    Lines lines;
    for (const Sent& sent : TakeWhole()) {
        // A refused call counts as a failure here; tests that expect one use TakeWhole.
        EXPECT_LT(sent.status, 400) << sent.method << " " << sent.target << ": " << sent.refusal;
        lines.push_back(sent.method + " " + sent.target +
                        (sent.body.empty() ? "" : " " + WithoutBlanks(sent.body)));
    }
    return lines;
}

std::string ServiceTest::WithoutBlanks(const std::string& json) {
    std::string text;
    bool isQuoted = false;
    for (std::size_t i = 0; i < json.size(); ++i) {
        // A quote after a backslash belongs to the text and doesn't end it: {"a": "b \"c\" d"}
        // becomes {"a":"b \"c\" d"}.
        if (json[i] == '"' && (i == 0 || json[i - 1] != '\\')) isQuoted = !isQuoted;
        if (isQuoted || !std::isspace(static_cast<unsigned char>(json[i]))) text += json[i];
    }
    return text;
}

std::vector<ServiceTest::Sent> ServiceTest::TakeWhole() {
    RunFrames();
    return mService->TakeSent();
}

void ServiceTest::SetRules(const std::string& rules) {
    // Lets calls under way finish first, so that they don't meet the new rules.
    RunFrames();
    mService->SetRules(rules);
}

ErrorMessage ServiceTest::Fail() {
    return [](const std::string& message, Model::ErrorCode code) {
        ADD_FAILURE() << static_cast<int>(code) << " " << message;
    };
}
