/*
 * Reads the packed countries at the first call and keeps them for the rest of the run.
 */
#include "ui_kit/forms/CountryInfo.h"

#include "base/Folders.h"
#include "base/Json.h"

const std::vector<CountryInfo>& CountryInfos::GetPacked() {
    static const auto packed =
        Json::Read<CountryInfos>(Folders::ReadAsset("countries/countries.json").value_or(""));
    return packed.countryInfos;
}
