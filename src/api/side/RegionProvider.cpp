/*
 * Holds the device's region in memory, backed by a JSON text in the preferences. The first getter
 * loads it; when the stored text can't be read, a record is made from the device's country and
 * stored at once.
 */
#include "api/side/RegionProvider.h"

#include "base/EnumText.h"
#include "base/Json.h"
#include "base/Preferences.h"
#include "base/Unicode.h"

// Names stand in the order of the enumerators, and must be given before their first use below.
template <>
struct EnumNames<RegionProvider::Region> {
    static constexpr std::array names{"International", "Chinese"};
};

template <>
struct EnumNames<RegionProvider::Origin> {
    static constexpr std::array names{"Init", "IPApi", "DeviceRegion", "MockSetting"};
};

std::string RegionProvider::DeviceRegionCountry2Letter = "CN";
std::string RegionProvider::DeviceRegionCountry3Letter = "CHN";

namespace {

std::optional<RegionProvider::Data> currentData;

}  // namespace

void RegionProvider::Data::Describe(Fields& f) {
    f("region", region)("location", location)("expiration", expiration)("origin", origin);
}

std::string RegionProvider::Data::ToString() const {
    return "Region: " + GetEnumText(region) + ", Location: " + location +
           ", Expiration: " + expiration.ToBritish() + ", Origin: " + GetEnumText(origin);
}

void RegionProvider::LoadData() {
    try {
        currentData = Json::Read<Data>(Preferences::GetText(PREFKEY));
    } catch (const FormatError&) {
        const std::string& country = DeviceRegionCountry2Letter;
        // With the preset "CN" this stores the Chinese region, an empty expiration and the origin
        // Init.
        SaveData(GetRegionByLocation(country), country, {}, Origin::Init);
    }
}

void RegionProvider::SaveData(Region region, const std::string& location, const DateTime& expiration,
                              Origin origin) {
    // Replaces the record in memory too, so the getters see the change without loading again.
    currentData = {region, location, expiration, origin};
    Preferences::Set(PREFKEY, Json::Write(*currentData));
    Preferences::Save();
}

RegionProvider::Region RegionProvider::GetRegionByLocation(const std::string& location) {
    // Case doesn't matter: "CN" and "cn" are Chinese. Everything else, an empty text too, is
    // International.
    return Unicode::ToLower(location) == "cn" ? Region::Chinese : Region::International;
}

const RegionProvider::Data& RegionProvider::GetData() {
    // LoadData either reads a record or makes one, so there is a value to return afterwards.
    if (!currentData) LoadData();
    return *currentData;
}
