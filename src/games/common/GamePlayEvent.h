/*
 * Ties the outcome of an answer to its time and to the page, game and question it belongs to.
 */
#pragma once

#include <string>

#include "base/DateTime.h"

class Fields;

// One counted answer of a game.
struct GamePlayEvent {
    DateTime time;
    std::string catalogId;
    int pageNumber = 0;
    int gameNumber = 0;
    int questionIndex = 0;
    int questionNumber = 0;
    bool success = false;

    void Describe(Fields& fields);
};
