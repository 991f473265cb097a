/*
 * Ties the names used in the settings to the fields and keeps one set of values for the whole
 * program.
 */
#include "api/engine/ServiceSettings.h"

#include "api/engine/SettingsFile.h"

// The names on the left are those of the file; a new field needs its pair here to be read.
void ServiceSettings::Describe(Fields& f) {
    f("stagingAddress", stagingAddress)("productionAddress", productionAddress);
    f("oldClassAddress", oldClassAddress)("clientSecret", clientSecret)("sideAddress", sideAddress);
    f("diversionAddress", diversionAddress)("contentAddress", contentAddress);
    f("contentAppAddress", contentAppAddress);
    f("sideClientSecret", sideClientSecret)("recommendationAddress", recommendationAddress);
    f("recommendationClientSecret", recommendationClientSecret)("appleAddress", appleAddress);
    f("appleServiceId", appleServiceId)("appleRelayAddress", appleRelayAddress)("fileKey", fileKey);
    f("webAppAddress", webAppAddress)("linkKey", linkKey);
    f("policyAddress", policyAddress)("daytimeHost", daytimeHost)("daytimePort", daytimePort);
    f("levelScoringAddress", levelScoringAddress)("levelScoringClientId", levelScoringClientId);
    f("levelScoringClientSecret", levelScoringClientSecret);
}

ServiceSettings& ServiceSettings::Get() {
    // Filled at the first call and not read again, so edited files take effect at the next start.
    static auto settings = ReadSettings<ServiceSettings>("service");
    return settings;
}
