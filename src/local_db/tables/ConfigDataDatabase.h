/*
 * Joins a synchronised table of configuration rows with the interface that other code reads
 * settings through. Missing keys raise no error: they show up as no value, 0 or an empty list.
 */
#pragma once

#include "data_model/catalogue/ConfigData.h"
#include "data_model/providers/IConfigDataProvider.h"
#include "local_db/kinds/DatabaseTable.h"

class ConfigDataDatabase : public DatabaseTable<Model::ConfigData>, public IConfigDataProvider {
public:
    ConfigDataDatabase(Endpoint<Model::ConfigData>& endpoint, Name name,
                       const IAppSettingsDatabase& settings);

    std::optional<std::string> GetString(const std::string& key) const override;
    int GetInt(const std::string& key) const override;
    std::vector<std::string> GetStringArray(const std::string& key) const override;
    std::vector<int> GetIntArray(const std::string& key) const override;
};
