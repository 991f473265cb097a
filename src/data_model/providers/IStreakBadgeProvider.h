#pragma once

#include "data_model/Record.h"
#include "data_model/catalogue/Badge.h"

class IStreakBadgeProvider {
public:
    virtual ~IStreakBadgeProvider() = default;

    // Badges for reading on so many days in a row, the shortest streak first.
    virtual Records<Model::Badge> GetStreakBadges() const = 0;
};
