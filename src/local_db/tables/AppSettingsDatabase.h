/*
 * Stores the app settings as a table file of their own and gives direct access to them. Since no
 * server is involved, the table counts as up to date as soon as loading ends, whether or not there
 * was a file.
 */
#pragma once

#include "data_model/providers/IAppSettingsDatabase.h"
#include "local_db/core/DatabaseTableOf.h"

struct AppSettingsFile : TableFile {
    AppSettings settings;

    void Describe(Fields& f) {
        // The fields of the base and of the settings share one `Fields` object, so their names
        // must not clash.
        TableFile::Describe(f);
        settings.Describe(f);
    }
};

// The settings of this device, of which the server knows nothing.
class AppSettingsDatabase : public DatabaseTableOf<AppSettingsFile>, public IAppSettingsDatabase {
public:
    explicit AppSettingsDatabase(Name name);

    std::vector<BookFileHandle> LrrFiles() const override;
    AppSettings& Settings() override { return database.settings; }
    const AppSettings& Settings() const override { return database.settings; }

private:
    void DatabaseLoaded() override { mState.SetStateToUpToDate(); }
    void NoDataLoaded() override { mState.SetStateToUpToDate(); }
};
