/*
 * Serves terms and takes out levels hidden from the active child. Ordinary selections filter what
 * `Find` returns, while `SelectItemsForcedAll` leaves the filter out for callers that keep a list
 * beyond a change of user.
 */
#include "local_db/tables/DatabaseTermTable.h"

#include "local_db/users/ActiveChild.h"

DatabaseTermTable::DatabaseTermTable(Endpoint<Model::Term>& endpoint, Name name,
                                     const IAppSettingsDatabase& settings, const IUserProvider& users)
    : DatabaseTable(endpoint, std::move(name), settings), mUsers(users) {}

Record<Model::Term> DatabaseTermTable::SelectItem(const Predicate<Model::Term>& predicate,
                                                  const Order<Model::Term>& order, Lang language) const {
    const auto term = DatabaseTable::SelectItem(predicate, order, language);
    // The temporary record of the child lives until the end of this expression, so its raw pointer
    // is valid for the whole check.
    return term && !IsHiddenLevel(GetActiveChild(mUsers).get(), term->GetId()) ? term : nullptr;
}

Records<Model::Term> DatabaseTermTable::SelectItems(const Predicate<Model::Term>& predicate,
                                                    const Order<Model::Term>& order, Lang language) const {
    return ApplyFilters(Find(predicate, order, language));
}

Records<Model::Term> DatabaseTermTable::SelectItemsForcedAll(const Predicate<Model::Term>& predicate,
                                                             const Order<Model::Term>& order) const {
    return InContentLanguage([&](Lang language) { return Find(predicate, order, language); });
}

Records<Model::Term> DatabaseTermTable::ApplyFilters(Records<Model::Term> terms) const {
    // Looked up once for all terms. For an adult or nobody it is null, and then no term is
    // removed.
    const auto child = GetActiveChild(mUsers);
    std::erase_if(terms, [&](const auto& term) { return IsHiddenLevel(child.get(), term->GetId()); });
    return terms;
}
