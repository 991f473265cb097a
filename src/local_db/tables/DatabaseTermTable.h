#pragma once

#include "data_model/catalogue/Term.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/kinds/DatabaseTable.h"

// The terms of all kinds, without the levels that are hidden from the active child.
class DatabaseTermTable : public DatabaseTable<Model::Term> {
public:
    DatabaseTermTable(Endpoint<Model::Term>& endpoint, Name name, const IAppSettingsDatabase& settings,
                      const IUserProvider& users);

    using DatabaseTable::GetAll;
    using DatabaseTable::SelectItem;
    using DatabaseTable::SelectItems;

    Records<Model::Term> GetAll(Lang language) const override { return SelectItems({}, {}, language); }
    // None when the first match is hidden.
    Record<Model::Term> SelectItem(const Predicate<Model::Term>& predicate, const Order<Model::Term>& order,
                                   Lang language) const override;
    Records<Model::Term> SelectItems(const Predicate<Model::Term>& predicate, const Order<Model::Term>& order,
                                     Lang language) const override;

    // With the hidden ones.
    Records<Model::Term> SelectItemsForcedAll(const Predicate<Model::Term>& predicate,
                                              const Order<Model::Term>& order = {}) const;

    Records<Model::Term> ApplyFilters(Records<Model::Term> terms) const;

private:
    const IUserProvider& mUsers;
};
