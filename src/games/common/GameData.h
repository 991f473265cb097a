#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Align.h"
#include "base/Json.h"
#include "base/Logging.h"

// Data names an alignment by its number.
inline Align ToAlign(int aNumber) {
    const bool isKnown = aNumber >= 0 && aNumber <= static_cast<int>(Align::LowerRight);
    return isKnown ? static_cast<Align>(aNumber) : Align::UpperLeft;
}

// For lists whose entries each become objects: a longer one than any child would play is cut and logged.
template <class Entry>
void LimitGameList(std::vector<Entry>& aList, const char* aName, std::size_t aLimit = 100) {
    if (aList.size() <= aLimit) return;
    LogError(std::string("game data: too many ") + aName);
    aList.resize(aLimit);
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
