#pragma once

#include <optional>
#include <string>

#include "base/Align.h"
#include "base/Json.h"
#include "base/Logging.h"

// Data names an alignment by its number.
inline Align ToAlign(int aNumber) {
    const bool isKnown = aNumber >= 0 && aNumber <= static_cast<int>(Align::LowerRight);
    return isKnown ? static_cast<Align>(aNumber) : Align::UpperLeft;
}

// The record that a page's game data holds. Data that can't be read is logged and gives none.
template <class Data>
std::optional<Data> ReadGameData(const std::string& aJson) {
    try {
        return Json::Read<Data>(aJson);
    } catch (const FormatError& error) {
        LogError(std::string("game data: ") + error.what());
        return std::nullopt;
    }
}
