/*
 * Gets the time from a server over TCP and keeps its distance from the device's clock in a static
 * span, which UtcNow and Now add to that clock. A single persistent instance asks once, when it is
 * created. Until a reply has been understood the span is 0 and both give the device's own time.
 */
#include "app/start/DateHandler.h"

#include "api/engine/ServiceSettings.h"
#include "base/Clock.h"
#include "base/Culture.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "base/Unicode.h"
#include "desktop/TcpReply.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(DateHandler);

namespace {

void Log(const std::string& text) { LogInfo("[DATEHANDLER] " + text); }

std::string Format(const DateTime& time) { return Culture::FormatDate(time, "yyyy.MM.dd. HH:mm:ss SS"); }

// Runs before the request and after a good reply, so the log shows what the span changed.
void LogClocks() {
    Log("Test: [Local: " + Format(Clock::GetUtcNow()) + "]   [Corrigated: " + Format(DateHandler::UtcNow()) +
        "]   [Corrigated local: " + Format(DateHandler::Now()) + "]");
}

}  // namespace

DateTime DateHandler::UtcNow() { return Clock::GetUtcNow().AddSeconds(span); }

std::optional<DateTime> DateHandler::ParseReply(std::string_view reply) {
    // Skips the line break, the five digits and the space. The example in the header gives
    // "2024-05-06T14:03:22.50Z": date at 7, time at 16, last two digits at 25. That needs 27
    // characters, and a shorter reply would make substr throw.
    constexpr std::size_t start = 7;
    if (reply.size() < start + 20) return {};
    const auto part = [&](std::size_t from, std::size_t length) {
        return std::string(reply.substr(start + from, length));
    };
    return DateTime::Parse("20" + part(0, 8) + "T" + part(9, 8) + "." + part(18, 2) + "Z");
}

void DateHandler::OnCreate() {
    // A later instance removes its object and sends no second request.
    if (Instance) return GetObject().Destroy();
    Instance = this;
    GetObject().SetPersistent();
    GetServerTime();
}

void DateHandler::GetServerTime() {
    Log("Get Server Time Task started");
    LogClocks();
    const ServiceSettings& settings = ServiceSettings::Get();
    ReadTcpReply(
        *this, settings.daytimeHost, settings.daytimePort,
        [this, requestTime = Clock::GetUtcNow()](const auto& reply) { OnReply(requestTime, reply); });
}

void DateHandler::OnReply(const DateTime& requestTime, const std::optional<std::string>& reply) {
    const DateTime responseTime = Clock::GetUtcNow();
    if (reply) Log("Server plain response: " + Unicode::Trim(*reply));
    const auto serverTime = reply ? ParseReply(*reply) : std::nullopt;
    // Covers both a missing reply and one that can't be parsed; the span keeps its value.
    if (!serverTime) return Log("Something went wrong");
    // Measured at the moment of the reply: server 14:03:22.5 and device 14:03:20.0 give 2.5. The
    // request's time only goes into the log.
    span = serverTime->SecondsSince(responseTime);
    Log("Local Request (UTC): " + Format(requestTime));
    Log("Local Response (UTC): " + Format(responseTime));
    Log("Server Time (UTC): " + Format(*serverTime));
    Log("Span: " + Numbers::ToText(span) + " sec");
    LogClocks();
}
