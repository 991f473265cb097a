#pragma once

#include <cstdint>
#include <memory>

// While one lives, `Clock` draws its random numbers from that seed. Afterwards chance goes on as if nothing
// had been drawn meanwhile.
class SeededChance {
public:
    explicit SeededChance(std::uint64_t seed);
    ~SeededChance();
    SeededChance(const SeededChance&) = delete;

private:
    struct Engine;
    std::unique_ptr<Engine> mOuter;
};
