#pragma once

#include <array>

#include "data_model/providers/IConfigDataProvider.h"
#include "data_model/providers/ITermProvider.h"
#include "local_db/tables/DatabaseTermTable.h"

// Sorts the terms by kind. The configuration says which taxonomy is which kind. Lists are kept until terms or
// configuration change.
class TermProvider : public ITermProvider, public Subscriber {
public:
    // `configurationTable` tells when the configuration changed.
    TermProvider(DatabaseTermTable& terms, const IConfigDataProvider& configuration,
                 DatabaseTableBase& configurationTable);

    const IDataProvider<Model::Term>& GetPlainTermTable() const override { return mTerms; }
    Terms GetTermsByType(TaxonomyType type) const override;
    Terms GetLevelTerms() const override { return mTerms.ApplyFilters(GetLevelTermsForcedAll()); }

    void Invalidate();

private:
    struct Kind {
        const char* name;  // begins the key of its taxonomy in the configuration
        Terms items;
        bool isValid = false;
    };

    void Update(Kind& kind) const;

    const DatabaseTermTable& mTerms;
    const IConfigDataProvider& mConfiguration;
    mutable std::array<Kind, 6> mKinds;  // by `TaxonomyType`
};
