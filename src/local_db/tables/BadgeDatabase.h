#pragma once

#include "data_model/providers/IStreakBadgeProvider.h"
#include "local_db/kinds/DatabaseTable.h"

// Badges for books and for streaks; without a language, all lists hold those for books.
class BadgeDatabase : public DatabaseTable<Model::Badge>, public IStreakBadgeProvider {
public:
    BadgeDatabase(Endpoint<Model::Badge>& endpoint, Name name, const IAppSettingsDatabase& settings);
    using DatabaseTable::GetAll;

    Records<Model::Badge> GetAll() const override;
    Records<Model::Badge> GetStreakBadges() const override;
};
