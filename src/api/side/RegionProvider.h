#pragma once

#include <string>

#include "base/DateTime.h"
#include "base/Fields.h"

// Where the device is, as it was found once and stored since. What may be read there, and where books come
// from, depends on it.
class RegionProvider {
public:
    enum class Region { International, Chinese };
    enum class Origin { Init, IPApi, DeviceRegion, MockSetting };

    struct Data {
        Region region = Region::International;
        std::string location;  // two letters, "CN"
        DateTime expiration;
        Origin origin = Origin::Init;

        void Describe(Fields& f);
        std::string ToString() const;
    };

    static constexpr const char* PREFKEY = "RegionHandlerData";

    static Region CurrentRegion() { return GetData().region; }
    static std::string CurrentLocation() { return GetData().location; }
    static DateTime CurrentExpiration() { return GetData().expiration; }
    static Origin CurrentOrigin() { return GetData().origin; }
    static std::string RegionInfo() { return GetData().ToString(); }

    // Of the device itself, in two and in three letters; may be set.
    static std::string DeviceRegionCountry2Letter;
    static std::string DeviceRegionCountry3Letter;

    static void LoadData();
    static void SaveData(Region region, const std::string& location, const DateTime& expiration,
                         Origin origin);
    static Region GetRegionByLocation(const std::string& location);

private:
    static const Data& GetData();
};
