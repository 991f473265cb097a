#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"

// How a country's telephone numbers are dialled. tools/make-countries packs the list.
struct CountryInfo {
    struct Description {
        std::optional<std::string> nationalNumberPattern;
        std::string exampleNumber;

        void Describe(Fields& f) {
            f("nationalNumberPattern", nationalNumberPattern)("exampleNumber", exampleNumber);
        }
    };

    std::string id;           // "GB"
    std::string countryCode;  // "44"
    std::string internationalPrefix;
    std::string trunkPrefix = "0";  // before a number that is dialled within the country
    Description generalDesc;

    void Describe(Fields& f) {
        f("id", id)("countryCode", countryCode)("internationalPrefix", internationalPrefix);
        f("trunkPrefix", trunkPrefix)("generalDesc", generalDesc);
    }
};

struct CountryInfos {
    std::vector<CountryInfo> countryInfos;

    void Describe(Fields& f) { f("countryInfos", countryInfos); }

    static const std::vector<CountryInfo>& GetPacked();  // the app's default country first
};
