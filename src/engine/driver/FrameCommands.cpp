/*
 * Commands that let time pass and that fix the chance numbers. One counts frames, with a length of
 * choice, another takes seconds and turns them into whole frames of the usual length; both end in
 * Driver::RunFrames.
 */
#include <stdexcept>

#include "base/Clock.h"
#include "base/Numbers.h"
#include "driver/Command.h"
#include "driver/Driver.h"

namespace {

void Frames(const Command::Words& words) {
    const auto count = Numbers::ParseInteger(words[0]);
    // Zero is accepted and runs nothing.
    if (!count || *count < 0) throw std::invalid_argument(words[0] + " is no number of frames");
    const float seconds = words[1].empty() ? Driver::frameLength : Driver::ParseSeconds(words[1]);
    Driver::RunFrames(static_cast<int>(*count), seconds);
}

void Run(const Command::Words& words) { Driver::RunFrames(Driver::ParseFrames(words[0])); }

void SeedChance(const Command::Words& words) {
    const auto seed = Numbers::ParseInteger(words[0]);
    if (!seed) throw std::invalid_argument(words[0] + " is no whole number");
    // A negative seed is valid too: it wraps to a large unsigned number, the same each time.
    Clock::SetSeed(static_cast<std::uint64_t>(*seed));
}

const Command seedCommand("seed", "NUMBER", SeedChance);
const Command frames("frames", "COUNT [SECONDS]", Frames);
const Command hurry("hurry", "PATIENCE",
                    [](const Command::Words& words) { Driver::Hurry(Driver::ParseSeconds(words[0])); });
const Command run("run", "SECONDS", Run);

}  // namespace
