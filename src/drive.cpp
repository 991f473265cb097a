/*
 * Reads the command line, prepares a separate environment and runs a script of commands against a
 * hidden engine. The words become Options; main picks the data folder, and Run sets clock, seed
 * and folders before it starts the service and then the engine. The script's result travels back
 * through Run to the exit code: 0 for success, 1 for a failure, 2 for a wrong command line.
 */
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <optional>

#include "Engine.h"
#include "app/driver/DrivenService.h"
#include "base/Clock.h"
#include "base/Folders.h"
#include "base/Numbers.h"
#include "base/TemporaryFolder.h"
#include "device/Application.h"
#include "draw/Screen.h"
#include "driver/ComponentList.h"
#include "driver/Driver.h"
#include "driver/ScriptedWebView.h"

// Runs the program without a display, from a script.
namespace {

constexpr const char* usage =
    "Usage: tools/drive [--size WxH] [--data DIR] [--time ISO-DATE] [--seed N] [--strict]\n"
    "                   [--service] [--books N] [--as NAME] [--language en|cn] SCRIPT\n"
    "       tools/drive --components > docs/components.md\n"
    "SCRIPT is a file of commands, one a line, or - for standard input.\n";

struct Options {
    Vec2 size{2048, 1536};
    std::string data;  // none: a new folder, removed at the end
    DateTime date = Clock::GetNow();
    std::uint64_t seed = 1;
    bool isStrict = false;
    DrivenService::Options service;
    std::string script;
};

// Takes one option with its value and returns false if the value can't be used. A size such as
// 800x600 needs both numbers, each at least 1. Names not known here are left to the service's
// options.
bool Read(const std::string& name, const std::string& value, Options& options) {
    if (name == "--size") {
        return std::sscanf(value.c_str(), "%fx%f", &options.size.x, &options.size.y) == 2 &&
               options.size.x >= 1 && options.size.y >= 1;
    }
    if (name == "--data") {
        options.data = value;
        return true;
    }
    if (name == "--time") {
        const auto date = DateTime::Parse(value);
        if (date) options.date = *date;
        return date.has_value();
    }
    if (name == "--seed") {
        const auto seed = Numbers::ParseInteger(value);
        if (seed) options.seed = static_cast<std::uint64_t>(*seed);
        return seed.has_value();
    }
    return options.service.Read(name, value);
}

std::optional<Options> Read(std::vector<std::string> words) {
    Options options;
    // The two flags without a value are taken out first, wherever they stand, so that what remains
    // is pairs of name and value followed by the script.
    options.isStrict = std::erase(words, "--strict") > 0;
    options.service.isWanted = std::erase(words, "--service") > 0;
    // An odd count is needed: "--seed 7 a.txt" has three words, while "--seed 7" lacks the script.
    // No words at all count as even, so back() is never called on an empty list. A lone "-"
    // passes, as it has only one dash.
    if (words.size() % 2 == 0 || words.back().starts_with("--")) return {};
    for (std::size_t i = 0; i + 1 < words.size(); i += 2) {
        if (!Read(words[i], words[i + 1], options)) return {};
    }
    options.script = words.back();
    return options;
}

bool RunScript(const std::string& path, bool isStrict) {
    if (path == "-") return Driver::Run(std::cin, "standard input", std::cout, std::cerr, isStrict);
    std::ifstream file(path);
    if (file) return Driver::Run(file, path, std::cout, std::cerr, isStrict);
    std::cerr << path << " can't be read\n";
    return false;
}

// What the program saves for its user, such as a painting, stays out of the real home. The graphics driver's
// cache is worth keeping.
void MoveHome(const std::string& folder) {
    // This must come before HOME is replaced, since it needs the real one. A cache folder already
    // set in the environment is kept.
    if (const char* home = std::getenv("HOME")) {
        setenv("XDG_CACHE_HOME", (std::string(home) + "/.cache").c_str(), false);
    }
    // An absolute path holds even if the working directory changes later.
    setenv("HOME", std::filesystem::absolute(folder).c_str(), true);
}

bool Run(const Options& options, const std::string& data) {
    Clock::SetDate(options.date);
    Clock::SetSeed(options.seed);
    Folders::SetAssets(Folders::FindBesideProgram("assets"));
    Folders::SetData(data);
    MoveHome(data);
    // The folder is claimed before the service and engine start, so two programs don't write to
    // the same data.
    if (!Folders::ClaimData()) {
        std::cerr << "Another program runs on " << data << "\n";
        return false;
    }
    std::optional<DrivenService> service;
    try {
        service.emplace(options.service, options.date);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return false;
    }
    Screen::DrawOnRead();
    // No assets or data folder is given here, so Start keeps those set above.
    Engine::Start({.size = options.size, .isHidden = true});
    Application::KeepAddresses();
    UseScriptedWebView();
    const bool isDone = RunScript(options.script, options.isStrict);
    // The engine stops before the service is destroyed on return, so what it does at its end still
    // finds the service there.
    Engine::Stop();
    return isDone;
}

}  // namespace

int main(int argc, char** argv) {
    const std::vector<std::string> words(argv + 1, argv + argc);
    // This counts only as the single word; with others beside it, it is read as an ordinary
    // option.
    if (words == std::vector<std::string>{"--components"}) {
        std::cout << ListComponents();
        return 0;
    }
    const auto options = Read(words);
    if (!options) {
        std::cerr << usage;
        return 2;
    }
    // Declared out here so that the new folder lives until Run has returned.
    std::optional<TemporaryFolder> newFolder;
    try {
        if (options->data.empty()) newFolder.emplace("drive");
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
    return Run(*options, newFolder ? newFolder->GetPath() : options->data) ? 0 : 1;
}
