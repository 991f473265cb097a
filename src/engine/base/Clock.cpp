/*
 * Holds one state for the whole program, which the frame loop moves on through Advance. The date
 * and the real time follow the system's clocks until SetDate ties them to game time, and
 * UseSystemDate unties them. Each switch notes the real time reached so far, so that it goes on
 * without a jump. Random numbers come from a generator in the same state.
 */
#include "base/Clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <random>
#include <stdexcept>

#include "base/SeededChance.h"

namespace {

// After a pause of three seconds the game moves on by a quarter of one, not by all three.
constexpr float longestFrame = 0.25f;

const auto programStart = std::chrono::steady_clock::now();

double MeasureSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - programStart).count();
}

DateTime ReadSystemDate() {
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, DateTime::ticksPerSecond>>;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    DateTime date = DateTime::FromDate(1970, 1, 1, 0, 0, 0, DateTime::Zone::Utc);
    date.ticks += std::chrono::duration_cast<Ticks>(sinceEpoch).count();
    return date;
}

struct State {
    float delta = 0;
    double time = 0;
    std::int64_t frame = 0;

    bool isDateSet = false;
    DateTime date;  // in UTC, at the game time `dateTime`
    double dateTime = 0;
    double realTime = 0;  // at the moment of the last switch between the system's clock and game time
    double switchTime = 0;

    std::mt19937_64 random{std::random_device()()};
};

State& GetClock() {
    static State state;
    return state;
}

}  // namespace

float Clock::GetDelta() { return GetClock().delta; }
double Clock::GetTime() { return GetClock().time; }
std::int64_t Clock::GetFrame() { return GetClock().frame; }

double Clock::GetRealTime() {
    const State& state = GetClock();
    // If the switch to game time came at real time 10 and game time 4, then at game time 6 this
    // gives 10 + 6 - 4 = 12.
    return state.realTime + (state.isDateSet ? state.time : MeasureSeconds()) - state.switchTime;
}

DateTime Clock::GetUtcNow() {
    const State& state = GetClock();
    return state.isDateSet ? state.date.AddSeconds(state.time - state.dateTime) : ReadSystemDate();
}

DateTime Clock::GetNow() { return GetUtcNow().ToLocal(); }

void Clock::Advance(float seconds) {
    State& state = GetClock();
    // A negative length counts as 0, so game time doesn't run backwards.
    state.delta = std::clamp(seconds, 0.0f, longestFrame);
    state.time += state.delta;
    ++state.frame;
    tzset();  // the computer may have travelled, and converting a date doesn't look for a new zone
}

void Clock::SetDate(const DateTime& date) {
    // Must be read before the state changes, since GetRealTime depends on the very fields set
    // below.
    const double realTime = GetRealTime();
    State& state = GetClock();
    state.realTime = realTime;
    state.switchTime = state.dateTime = state.time;
    state.date = date.ToUtc();
    state.isDateSet = true;
}

void Clock::UseSystemDate() {
    const double realTime = GetRealTime();
    State& state = GetClock();
    state.realTime = realTime;
    state.switchTime = MeasureSeconds();
    state.isDateSet = false;
}

int Clock::GetRandom(int count) {
    if (count <= 0) throw std::invalid_argument("a random number below nothing");
    return static_cast<int>(GetClock().random() % static_cast<std::uint64_t>(count));
}

float Clock::GetRandom() {
    // Each step is exact in a float, so the largest result, (2^24 - 1) / 2^24, stays below 1.
    // Finer steps could be rounded up to 1.
    constexpr int steps = 1 << 24;  // as many as a float tells apart
    return static_cast<float>(GetRandom(steps)) / steps;
}

void Clock::SetSeed(std::uint64_t seed) { GetClock().random.seed(seed); }

struct SeededChance::Engine {
    std::mt19937_64 random;
};

// Copies the generator as it stands before seeding it anew. The destructor puts the copy back, so
// numbers drawn meanwhile don't alter the later sequence. Nested objects must end in reverse
// order.
SeededChance::SeededChance(std::uint64_t seed) : mOuter(new Engine{GetClock().random}) {
    Clock::SetSeed(seed);
}
SeededChance::~SeededChance() { GetClock().random = mOuter->random; }
