#pragma once

#include <cstdint>
#include <initializer_list>
#include <numeric>
#include <random>
#include <vector>

namespace RandomPlay {

// The player's own chance. The program's is left alone, so that a replay without the player meets the same.
class Dice {
public:
    explicit Dice(std::uint32_t seed) : mEngine(seed) {}

    int Below(std::size_t count) { return static_cast<int>(mEngine() % count); }
    float Between(float least, float most) { return least + (most - least) * float(Below(10000)) / 10000; }
    bool OneIn(int count) { return Below(count) == 0; }

    template <class List>
    auto Pick(const List& list) {
        return *(std::begin(list) + Below(std::size(list)));
    }
    const char* Pick(std::initializer_list<const char*> list) { return list.begin()[Below(list.size())]; }

    // An index, each as often as its weight says.
    std::size_t PickIndex(const std::vector<float>& weights) {
        float rest = Between(0, std::accumulate(weights.begin(), weights.end(), 0.0f));
        std::size_t index = 0;
        while (index + 1 < weights.size() && (rest -= weights[index]) >= 0) ++index;
        return index;
    }

private:
    std::mt19937 mEngine;
};

}  // namespace RandomPlay
