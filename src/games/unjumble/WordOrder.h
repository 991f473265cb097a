#pragma once

#include <functional>
#include <vector>

// Takes the word in slot `dragged` out and puts it before or after the one in slot `target`. Fixed slots keep
// their words, all others move up. Answers for each slot in which one its word was.
std::vector<int> MoveWord(int count, const std::function<bool(int slot)>& isFixed, int dragged, int target,
                          bool isBefore);
