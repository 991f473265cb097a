#include "api/ServiceTest.h"

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstring>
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

namespace {

// Starts the service; its first line is its address.
std::pair<int, std::string> Start(const std::string& file) {
    int line[2];
    if (pipe(line) != 0) throw std::runtime_error("no pipe");
    const int process = fork();
    if (process == 0) {
        prctl(PR_SET_PDEATHSIG, SIGTERM);
        dup2(line[1], STDOUT_FILENO);
        dup2(open("/dev/null", O_WRONLY), STDERR_FILENO);
        execl(SERVICE, SERVICE, "--port", "0", "--file", file.c_str(), "--books", "tests/api/books",
              "--control", nullptr);
        _exit(1);
    }
    close(line[1]);
    FILE* stream = fdopen(line[0], "r");
    char address[100] = "";
    const bool hasStarted = std::fgets(address, sizeof address, stream);
    std::fclose(stream);
    if (!hasStarted) throw std::runtime_error("the service didn't start");
    return {process, std::string(address, std::strcspn(address, "\n"))};
}

}  // namespace

void ServiceTest::Sent::Describe(Fields& f) {
    f("method", method)("target", target)("headers", headers)("body", body)("status", status)("refusal",
                                                                                              refusal);
}

ServiceTest::ServiceTest() {
    std::tie(mProcess, address) = Start(Folders::GetData() + "-service.json");
    ServiceSettings& settings = ServiceSettings::Get();
    settings = ReadSettings<ServiceSettings>("service");
    settings.productionAddress = address + "api/";
    settings.sideAddress = settings.recommendationAddress = address + "side/";
    EventLogged().Add(owner, [this](const LogLine& line) { log += line.text + "\n"; });
}

ServiceTest::~ServiceTest() {
    Scene::Clear();
    AccountHandler::LogOut();
    kill(mProcess, SIGTERM);
    waitpid(mProcess, nullptr, 0);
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
        if (json[i] == '"' && (i == 0 || json[i - 1] != '\\')) isQuoted = !isQuoted;
        if (isQuoted || !std::isspace(static_cast<unsigned char>(json[i]))) text += json[i];
    }
    return text;
}

std::vector<ServiceTest::Sent> ServiceTest::TakeWhole() {
    const auto sent = Json::Read<std::vector<Sent>>(Control(HttpRequest::Method::Get, "sent"));
    Control(HttpRequest::Method::Delete, "sent");
    return sent;
}

void ServiceTest::SetRules(const std::string& rules) { Control(HttpRequest::Method::Put, "rules", rules); }

std::string ServiceTest::Control(HttpRequest::Method method, const std::string& path,
                                 const std::string& body) {
    HttpRequest request{.method = method, .address = address + "control/" + path};
    if (!body.empty()) request.body = body;
    std::string answer;
    HttpClient::Send(owner, request, [&](const HttpAnswer& given) {
        EXPECT_EQ(given.status, 200);
        answer = given.body;
    });
    RunFrames();
    return answer;
}

ErrorMessage ServiceTest::Fail() {
    return [](const std::string& message, Model::ErrorCode code) {
        ADD_FAILURE() << static_cast<int>(code) << " " << message;
    };
}
