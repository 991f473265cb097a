#pragma once

#include <string>

#include "base/DateTime.h"

class Fields;

// One counted answer of a game.
struct GamePlayEvent {
    DateTime time;
    std::string catalogId;
    int gameNumber = 0;  // of the page among the book's pages that carry a game
    int questionIndex = 0;
    int questionNumber = 0;  // how many questions the game has
    bool success = false;
    int pageNumber = 0;

    void Describe(Fields& fields);
};
