/*
 * Splits one table of badges into two views: those with books, and those with a streak, in order
 * of its length. A badge that has both is in both.
 */
#include "local_db/tables/BadgeDatabase.h"

BadgeDatabase::BadgeDatabase(Endpoint<Model::Badge>& endpoint, Name name,
                             const IAppSettingsDatabase& settings)
    : DatabaseTable(endpoint, std::move(name), settings) {}

Records<Model::Badge> BadgeDatabase::GetAll() const {
    auto badges = DatabaseTable::GetAll();
    std::erase_if(badges, [](const auto& badge) { return badge->bookIds.empty(); });
    return badges;
}

Records<Model::Badge> BadgeDatabase::GetStreakBadges() const {
    // Calls the base class by name, because this class's own `GetAll` would drop streak badges
    // that have no books.
    auto badges = DatabaseTable::GetAll();
    std::erase_if(badges, [](const auto& badge) { return !badge->streak; });
    return Lookups::Sort(std::move(badges), By<Model::Badge>(&Model::Badge::streak));
}
