/*
 * Reads a script line by line, finds the command for each and runs it, until one fails or the
 * script ends. Commands make time pass through RunFrames, which decides how long a frame waits for
 * decoding and requests. Logged lines are collected along the way, and in a strict run the first
 * unannounced error fails the command that was running. The state is shared by the whole program,
 * so one script runs at a time.
 */
#include "driver/Driver.h"

#include <chrono>
#include <cmath>
#include <iostream>
#include <stdexcept>
#include <thread>

#include "base/Background.h"
#include "base/Numbers.h"
#include "device/Application.h"
#include "driver/Command.h"
#include "driver/ScriptLine.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"

namespace {

// Still points to the script's stream after Run returns, so that stream must outlive later output.
std::ostream* output = &std::cout;
std::vector<LogLine> logged;
std::vector<std::string> allowed;
std::optional<std::string> unexpectedError;  // the first
bool failsOnErrors = false;
// Without a value, frames take their real time while a request is open.
std::optional<float> hurriedPatience;

void KeepLogged(const LogLine& line) {
    logged.push_back(line);
    if (line.level != LogLevel::Error || unexpectedError) return;
    const auto announces = [&](const std::string& text) { return line.text.find(text) != std::string::npos; };
    // An `allow` works only for errors logged after it, as each is compared on arrival.
    if (std::ranges::none_of(allowed, announces)) unexpectedError = line.text;
}

}  // namespace

std::ostream& Driver::Output() { return *output; }

bool Driver::Run(std::istream& script, const std::string& name, std::ostream& target, std::ostream& errors,
                 bool isStrict) {
    output = &target;
    failsOnErrors = isStrict;
    hurriedPatience.reset();
    allowed.clear();
    unexpectedError.reset();
    // Removed first, so that a second Run doesn't keep each line twice.
    EventLogged().Remove(KeepLogged);
    EventLogged().Add(KeepLogged);
    std::string line;
    for (int number = 1; std::getline(script, line); ++number) {
        try {
            RunLine(line);
        } catch (const std::exception& error) {
            errors << name << ":" << number << ": " << line << "\n  " << error.what() << std::endl;
            return false;
        }
    }
    return true;
}

void Driver::RunLine(const std::string& line) {
    Command::Words words = SplitScriptLine(line);
    if (words.empty()) return;
    const Command* command = Command::Find(words.front());
    if (!command) throw std::invalid_argument("there is no such command");
    words.erase(words.begin());
    command->Run(std::move(words));
    // Comes before the check below, so that what the command printed is out even when it fails.
    output->flush();
    if (failsOnErrors && unexpectedError) throw std::runtime_error("logged: " + *unexpectedError);
}

void Driver::Allow(std::string text) { allowed.push_back(std::move(text)); }

void Driver::RunFrames(int count, float seconds) {
    for (int i = 0; i < count; ++i) {
        // Asked before each frame, as any of them may end the program.
        if (Application::HasQuit()) throw std::runtime_error("the program has ended");
        if (Background::IsBusy()) Background::Wait();
        if (hurriedPatience) HttpClient::Wait(*hurriedPatience);
        // Taken before the frame, so its own work counts: of 33 ms, a frame that needs 10 sleeps
        // for about 23.
        const auto end = std::chrono::steady_clock::now() + std::chrono::duration<float>(seconds);
        FrameLoop::RunFrame(seconds);
        if (!hurriedPatience && HttpClient::IsBusy()) std::this_thread::sleep_until(end);
    }
}

void Driver::Hurry(float patience) { hurriedPatience = patience; }
bool Driver::IsHurried() { return hurriedPatience.has_value(); }

float Driver::ParseSeconds(const std::string& text) {
    const auto seconds = Numbers::ParseNumber(text);
    // Written as a negation so that NaN, which compares false with everything, is refused as well.
    if (!seconds || !(*seconds >= 0)) throw std::invalid_argument(text + " is no time in seconds");
    return static_cast<float>(*seconds);
}

int Driver::ParseFrames(const std::string& text) {
    // Rounds up, but forgives rounding errors: 3.0000001 frames give 3 and not 4, while 0.11
    // seconds are 3.3 frames and give 4.
    return static_cast<int>(std::ceil(ParseSeconds(text) / frameLength - 0.001f));
}

std::vector<LogLine> Driver::TakeLog() { return std::exchange(logged, {}); }
