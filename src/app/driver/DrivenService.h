#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/DateTime.h"
#include "data_model/Lang.h"

class ServiceProcess;

// The driver's --service, --books, --as and --language, and its commands `rules` and `sent`.
class DrivenService {
public:
    struct Options {
        bool isWanted = false;
        int bookCount = 0;
        std::string person;
        std::optional<Translations::Lang> language;

        // False for an option that isn't one of these, or a wrong value.
        bool Read(const std::string& name, const std::string& value);
    };

    // Starts the service and prepares the data folder, as far as the options ask for it. Must come before the
    // program reads a setting or starts a thread. Throws when it fails.
    DrivenService(const Options& options, const DateTime& date);
    ~DrivenService();

private:
    std::unique_ptr<ServiceProcess> mProcess;
};
