/*
 * Runs the request handler against a loopback server in the same process. On lines up answers,
 * Send issues a call, and RunFrames turns the frame loop until neither the client nor the
 * background work is busy, while Serve answers on the server's side. mMutex guards the lists that
 * both sides touch, and mFrame is atomic because Serve reads it while frames run.
 */
#include "api/ApiTest.h"

#include "api/engine/AccountHandler.h"
#include "api/engine/ServiceSettings.h"
#include "base/Background.h"
#include "base/Logging.h"
#include "device/Device.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"

// mServer is declared last, so the members Serve uses exist before it and outlive it.
ApiTest::ApiTest()
    : mServer([this](const std::string& request, LoopbackServer::Connection& client) {
          Serve(request, client);
      }) {
    ServiceSettings::Get() = {.productionAddress = mServer.GetAddress("/api/"), .clientSecret = "app-secret"};
    EventLogged().Add(owner, [this](const LogLine& line) { log += line.text + "\n"; });
    APIRequestHandler::eventError().Add(
        owner, [this](const std::string& text) { mHeard += "event: " + text + "\n"; });
}

ApiTest::~ApiTest() {
    Device::Get().hasNetwork = true;
    Scene::Clear();
    AccountHandler::LogOut();
}

// Replaces what was lined up for the call. The list needs at least one answer, as Serve takes its
// front.
void ApiTest::On(const std::string& call, std::deque<Answer> answers) {
    const std::lock_guard lock(mMutex);
    mAnswers[call] = std::move(answers);
}

void ApiTest::Send(APIRequest request, bool forceSend) {
    request.apiCallback = [this](const std::string& text) { mHeard += "answer: " + text + "\n"; };
    request.errorCallback = [this](const std::string&, Model::ErrorCode code) {
        mHeard += "error: " + std::to_string(static_cast<int>(code)) + "\n";
    };
    APIRequestHandler::SendApiCall(std::move(request), forceSend);
}

void ApiTest::RunFrames() {
    do {
        FrameLoop::RunFrame(0.01f);
        ++mFrame;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    } while (HttpClient::IsBusy() || Background::IsBusy());
}

std::string ApiTest::TakeHeard() { return std::exchange(mHeard, {}); }

std::vector<std::string> ApiTest::TakeRequests() {
    const std::lock_guard lock(mMutex);
    return std::exchange(mRequests, {});
}

std::string ApiTest::GetBody(const std::string& request) {
    return request.substr(request.find("\r\n\r\n") + 4);
}

void ApiTest::Serve(const std::string& request, LoopbackServer::Connection& client) {
    Answer answer{.status = "404 Not Found"};
    // An answer is taken in the frame after it was given at the latest.
    const auto isAnswered = [&] {
        const std::lock_guard lock(mMutex);
        return answer.after.empty() || std::any_of(mAnswered.begin(), mAnswered.end(), [&](const auto& call) {
                   // mFrame counts finished frames. With 5 noted, the sixth may already be
                   // running, but the seventh starts later and takes the answer at the latest; it
                   // is over when mFrame is 7.
                   return call.first.starts_with(answer.after) && mFrame >= call.second + 2;
               });
    };
    {
        const std::lock_guard lock(mMutex);
        mRequests.push_back(request);
        // The map is sorted and the loop goes on after a match, so of two fitting beginnings the
        // longer wins: "GET /a/b" comes after "GET /a".
        for (auto& [call, answers] : mAnswers) {
            if (!request.starts_with(call)) continue;
            answer = answers.front();
            if (answers.size() > 1) answers.pop_front();
        }
    }
    while (!isAnswered()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    client.Answer(answer.status, answer.body, answer.headers);
    const std::lock_guard lock(mMutex);
    // Noted after the answer has gone out, so that a call waiting for it can't overtake it.
    mAnswered.emplace_back(request, mFrame);
}
