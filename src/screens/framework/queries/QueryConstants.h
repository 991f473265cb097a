#pragma once

#include <array>
#include <string>
#include <string_view>

#include "base/DateTime.h"

// What several queries share.
namespace Query {

// The platform that the service and its promotions take the program for.
constexpr bool OnIosOrAndroid() { return true; }
constexpr bool OnOnIosOrAndroidOrUWP() { return true; }
constexpr bool OnAndroid() { return true; }
constexpr bool OnIos() { return false; }
constexpr bool OnUWP() { return false; }
constexpr bool OnQuvo() { return false; }
constexpr bool OnLinux() { return false; }
constexpr bool OnMacOs() { return false; }

// The drawings that lead to the tiles on a playlist's path, in turn.
inline constexpr std::array pathMappingTablet{0, 1, 2, 3, 4, 5, 6, 7};
inline constexpr std::array pathArrowMappingTablet{8, 9, 10, 11, 12, 13, 14, 15};
inline constexpr std::array pathMappingMobile{0, 1, 2, 4, 5, 6};
inline constexpr std::array pathArrowMappingMobile{8, 9, 10, 12, 13, 14};
int GetPathType(int position, bool isArrow);  // for this device; -1 for the first tile

inline constexpr std::array<std::string_view, 12> monthNames3Letter{"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                                                    "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
DateTime GetNow();  // in UTC

inline constexpr std::array<std::string_view, 4> noLevelSelectorTabs{"ShelfMyBooks", "ShelfFavourites",
                                                                     "ShelfContinue", "ShelfOffline"};
bool LibraryHasLevelSelector();

}  // namespace Query
