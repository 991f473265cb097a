/*
 * Searches lists of term ids from front to back, and reads the ids of the special tags from the
 * configuration table anew at each call, so nothing is kept here between calls.
 */
#include "collections/Terms.h"

#include <algorithm>

#include "data_model/providers/IConfigDataProvider.h"
#include "local_db/LocalData.h"

namespace {

std::string GetTag(const std::string& key) {
    return LocalData::configDataTable().GetString(key).value_or("");
}

}  // namespace

bool Terms::Holds(const Ids& terms, const std::string& id) {
    return !id.empty() && std::ranges::find(terms, id) != terms.end();
}

// An empty `wanted` gives false.
bool Terms::HoldsAny(const Ids& terms, const Ids& wanted) {
    return std::ranges::any_of(wanted, [&](const std::string& id) { return Holds(terms, id); });
}

std::string Terms::GetNewTag() { return GetTag("tag_new_term_id"); }
std::string Terms::GetPopularTag() { return GetTag("tag_popular_term_id"); }
std::string Terms::GetFeaturedTag() { return GetTag("home_featured_tag"); }
