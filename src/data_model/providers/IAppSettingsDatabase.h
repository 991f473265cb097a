#pragma once

#include <string>
#include <vector>

#include "data_model/Lang.h"

// A book archive on this device.
struct BookFileHandle {
    std::string bookId;
    float size = 0;  // bytes
    std::string fileName;
};

// What people have set on this device. Changes are written when the program pauses or ends.
struct AppSettings {
    bool autoNarration = true;
    bool textHighlighting = true;
    bool textHighlightingOriginalValue = true;
    bool resumeReading = true;
    bool turnPage = true;
    bool turnPageOriginalValue = true;
    bool gameNarration = true;
    bool wifiDownloadOnly = false;
    bool uiSounds = true;
    Translations::Lang language = Translations::defaultLanguage;

    void Describe(Fields& f);
};

class IAppSettingsDatabase {
public:
    virtual ~IAppSettingsDatabase() = default;

    virtual std::vector<BookFileHandle> LrrFiles() const = 0;
    virtual AppSettings& Settings() = 0;
    virtual const AppSettings& Settings() const = 0;
};
