#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <iostream>
#include <sstream>

#include "Engine.h"
#include "api/engine/SettingsFile.h"
#include "app/driver/EarlierRun.h"
#include "app/driver/ServiceProcess.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"
#include "draw/Screen.h"
#include "driver/Driver.h"
#include "scene/FrameLoop.h"
#include "screens/framework/navigation/PresenterNavigator.h"

// Benchmarks in the whole app at 1280 x 800, which Theo uses with the stand-in service. Frames are drawn only
// when the screen is read.
namespace InApp {

constexpr std::size_t firstMadeUpBook = 10001;

struct Setup {
    std::string books = "0";   // the catalogue is filled up to so many
    std::string rules = "[]";  // see service/README.md
    int settlingSeconds = 1;   // for which the library is shown before the benchmarks begin
    std::function<void()> prepare = [] {};
};

// Throws when a line of the script fails.
inline void Drive(const std::string& script) {
    std::istringstream lines(script);
    if (!Driver::Run(lines, "bench", std::cout, std::cerr)) throw std::runtime_error("the script failed");
}

inline void Show(const char* screen, std::shared_ptr<QueryParamList> parameters = nullptr, int tab = -1) {
    PresenterNavigator::OpenScreen(screen, std::move(parameters), tab);
    FrameLoop::RunFrame(Driver::frameLength);
    Screen::Read();
}

// The rules by which the service always answers that call with this result.
inline std::string AnswerWith(const std::string& call, const std::string& result) {
    return R"([{"call": ")" + call + R"(", "times": -1, "body": )" +
           Json::Write(R"({"result": )" + result + "}") + "}]";
}

inline void RunBenchmarks(const Setup& setup, const std::string& folder) {
    Folders::SetData(folder);
    const ServiceProcess service(SERVICE, {"--file", folder + "/service.json", "--books", setup.books});
    setenv(serviceVariable, service.GetAddress().c_str(), true);
    service.SetRules(setup.rules);
    const auto child = service.FindPerson("theo");
    EarlierRun::SignIn(child.username, child.password, Translations::Lang::en);

    Engine::Start({.size = {1280, 800}, .isHidden = true});
    Screen::DrawOnRead();
    Drive("start\nuntil 120 Navigator activeScreen Library\nrun " + std::to_string(setup.settlingSeconds));
    Screen::Read();
    setup.prepare();
    benchmark::RunSpecifiedBenchmarks();
}

// Answers the program's exit status.
inline int Run(const Setup& setup) {
    char name[] = "/tmp/reader-bench-XXXXXX";
    const std::string folder = mkdtemp(name);
    int status = 0;
    try {
        RunBenchmarks(setup, folder);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        status = 1;
    }
    Engine::Stop();
    Files::Remove(folder);
    return status;
}

}  // namespace InApp
