/*
 * Sorts the catalogue's terms by kind. An implementation supplies the table and two queries; the
 * named getters are not virtual and all go through GetTermsByType, so a change to that one reaches
 * every one of them.
 */
#pragma once

#include "data_model/catalogue/Term.h"
#include "data_model/providers/IDataProvider.h"

enum class TaxonomyType { tag, grammar, level, topic, genre, cefr_level };

// The terms of the catalogue by their kind.
class ITermProvider {
public:
    using Terms = Records<Model::Term>;

    virtual ~ITermProvider() = default;

    virtual const IDataProvider<Model::Term>& GetPlainTermTable() const = 0;
    virtual Terms GetTermsByType(TaxonomyType type) const = 0;
    virtual Terms GetLevelTerms() const = 0;  // without those hidden from the active child

    // Goes past the filter of GetLevelTerms, so levels hidden from the active child can be among
    // these.
    Terms GetLevelTermsForcedAll() const { return GetTermsByType(TaxonomyType::level); }
    Terms GetCefrLevelTerms() const { return GetTermsByType(TaxonomyType::cefr_level); }
    Terms GetTagTerms() const { return GetTermsByType(TaxonomyType::tag); }
    Terms GetTopicTerms() const { return GetTermsByType(TaxonomyType::topic); }
    Terms GetGrammarTerms() const { return GetTermsByType(TaxonomyType::grammar); }
    Terms GetGenreTerms() const { return GetTermsByType(TaxonomyType::genre); }
};
