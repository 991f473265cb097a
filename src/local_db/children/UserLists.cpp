/*
 * Instantiates the look-ups and the user-specific tables for the same five kinds of record, so
 * that their members are compiled here. Each kind needs its full definition at this point, hence
 * the includes. A new kind needs a line in both groups.
 */
#include "data_model/children/AnalizedVoices.h"
#include "data_model/children/BookBlacklist.h"
#include "data_model/children/CompTest.h"
#include "data_model/children/SpecialBook.h"
#include "data_model/results/GamePlayResult.h"
#include "local_db/kinds/DatabaseUserSpecificTable.h"

template class ProviderWithoutLanguage<Model::BookBlacklist>;
template class ProviderWithoutLanguage<Model::SpecialBook>;
template class ProviderWithoutLanguage<Model::AnalizedVoices>;
template class ProviderWithoutLanguage<Model::CompTest>;
template class ProviderWithoutLanguage<Model::GamePlayResult>;

template class DatabaseUserSpecificTable<Model::BookBlacklist>;
template class DatabaseUserSpecificTable<Model::SpecialBook>;
template class DatabaseUserSpecificTable<Model::AnalizedVoices>;
template class DatabaseUserSpecificTable<Model::CompTest>;
template class DatabaseUserSpecificTable<Model::GamePlayResult>;
