#pragma once

#include "base/DateTime.h"
#include "scene/Component.h"

// Measures once a run how far the device's clock is from a time server's, and writes that into the log.
class DateHandler : public Component {
public:
    static inline Ref<DateHandler> Instance;
    static inline double span = 0;  // seconds that the server is ahead

    static DateTime UtcNow();
    static DateTime Now() { return UtcNow().ToLocal(); }

    // "\n60436 24-05-06 14:03:22 50 0 0 …"; the code for summer time counts as hundredths of a second.
    static std::optional<DateTime> ParseReply(std::string_view reply);

protected:
    void OnCreate() override;

private:
    void GetServerTime();
    void OnReply(const DateTime& requestTime, const std::optional<std::string>& reply);
};
