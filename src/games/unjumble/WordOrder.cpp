/*
 * Works out a new arrangement of words in slots after one is dragged beside another. The result
 * starts with empty slots; fixed words, then the dragged one, then the rest are filled in, so that
 * later words fit around earlier ones.
 */
#include "games/unjumble/WordOrder.h"

namespace {

constexpr int none = -1;

int FindFree(const std::vector<int>& order, int start, int step) {
    for (int slot = start; slot >= 0 && slot < std::ssize(order); slot += step) {
        if (order[slot] == none) return slot;
    }
    return none;
}

}  // namespace

std::vector<int> MoveWord(int count, const std::function<bool(int slot)>& isFixed, int dragged, int target,
                          bool isBefore) {
    std::vector<int> order(static_cast<std::size_t>(count), none);
    for (int slot = 0; slot < count; ++slot) {
        if (isFixed(slot)) order[slot] = slot;
    }

    // The target may move up into the slot that the word leaves.
    int wanted = target;
    // With four free slots, dragging 0 before 2 wants slot 1 and gives {1, 0, 2, 3}.
    if (isBefore && dragged < target) --wanted;
    if (!isBefore && dragged > target) ++wanted;
    const int step = isBefore ? -1 : 1;
    int place = FindFree(order, wanted, step);
    // As long as the dragged word isn't fixed, its own slot is free, so one of the two directions
    // finds a place.
    if (place == none) place = FindFree(order, wanted, -step);
    order[place] = dragged;

    for (int slot = 0; slot < count; ++slot) {
        // Going up through the words and taking the lowest free slot keeps their order among
        // themselves.
        if (!isFixed(slot) && slot != dragged) order[FindFree(order, 0, 1)] = slot;
    }
    return order;
}
