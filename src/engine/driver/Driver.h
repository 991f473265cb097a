#pragma once

#include <iosfwd>
#include <string>
#include <vector>

#include "base/Logging.h"

// Runs the program from a script of commands, one a line, as fast as frames can be made.
namespace Driver {

// Where commands print what they were asked for.
std::ostream& Output();

// Runs a whole script. False after a command that failed; that line and the reason are printed on `errors`.
// In a strict run a command also fails when an error was logged that no `allow` has announced.
bool Run(std::istream& script, const std::string& name, std::ostream& output, std::ostream& errors,
         bool isStrict = false);
void RunLine(const std::string& line);  // for commands that write lines of their own; throws when it fails
void Allow(std::string text);           // errors that contain it, for the rest of the script

// Frames of this length each. They wait for pictures and sounds being decoded, and take their real time while
// a request is open.
constexpr float frameLength = 1.0f / 30;
void RunFrames(int count, float seconds = frameLength);

// From now on gestures take the fewest frames, and no frame takes its real time: it waits until all requests
// have their answers, but no longer than `patience`, in real seconds.
void Hurry(float patience);
bool IsHurried();

// The time that a script names, in seconds and in whole frames. Throw when it is none.
float ParseSeconds(const std::string& text);
int ParseFrames(const std::string& text);

// What was logged since the last call.
std::vector<LogLine> TakeLog();

}  // namespace Driver
