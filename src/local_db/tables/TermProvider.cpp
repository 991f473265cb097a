/*
 * Keeps one list of terms for each kind and fills it when it is first asked for. Loaded or
 * received data in the term or configuration table marks all lists as outdated, and the next
 * request rebuilds the one it needs.
 */
#include "local_db/tables/TermProvider.h"

#include "base/Logging.h"

TermProvider::TermProvider(DatabaseTermTable& terms, const IConfigDataProvider& configuration,
                           DatabaseTableBase& configurationTable)
    : mTerms(terms),
      mConfiguration(configuration),
      mKinds{{{"tag"}, {"grammar"}, {"level"}, {"topic"}, {"genre"}, {"cefr_level"}}} {
    for (DatabaseTableBase* table : {static_cast<DatabaseTableBase*>(&terms), &configurationTable}) {
        table->OnLocalDataAvailable.Add(this, &TermProvider::Invalidate);
        table->OnRemoteDataAvailable.Add(this, &TermProvider::Invalidate);
    }
}

void TermProvider::Invalidate() {
    // Only the flags change here, so several events in a row cost no rebuilding.
    for (Kind& kind : mKinds) kind.isValid = false;
    LogInfo("[TERMPROVIDER] invalidating cache");
}

ITermProvider::Terms TermProvider::GetTermsByType(TaxonomyType type) const {
    Kind& kind = mKinds.at(static_cast<std::size_t>(type));
    if (!kind.isValid) Update(kind);
    return kind.items;
}

void TermProvider::Update(Kind& kind) const {
    LogInfo(std::string("[TERMPROVIDER] updating ") + kind.name + " cache");
    // For "topic" the key is "topic_taxonomy_id", with "1" as the built-in default. "cefr_level"
    // has no such default and depends on a configured row.
    const auto taxonomyId = mConfiguration.GetString(std::string(kind.name) + "_taxonomy_id").value_or("");
    if (!taxonomyId.empty()) {
        // Takes hidden levels too, because the list outlives a switch of user; `GetLevelTerms`
        // filters it anew at each call.
        kind.items = mTerms.SelectItemsForcedAll(
            [&](const Model::Term& term) { return term.taxonomyId == taxonomyId; });
    }
    kind.isValid = true;
}
