#pragma once

#include <stdexcept>
#include <string>

// An error with a line of its own, inside the element being built.
struct LineError : std::runtime_error {
    LineError(int atLine, const std::string& text) : std::runtime_error(text), line(atLine) {}
    int line;
};

// Runs `work`, and gives this line to an error that has none yet.
template <class Work>
void RunAtLine(int line, const Work& work) {
    try {
        work();
    } catch (const LineError&) {
        throw;
    } catch (const std::exception& error) {
        throw LineError(line, error.what());
    }
}
