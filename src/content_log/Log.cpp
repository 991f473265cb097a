#include "content_log/Log.h"

#include "base/Clock.h"
#include "base/Guid.h"
#include "base/Logging.h"
#include "scene/ComponentType.h"

REGISTER_COMPONENT(Log);

void Log::Entry::Describe(Fields& fields) {
    fields("guid", guid)("time", time)("deviceName", deviceName)("message", message)("identifier",
                                                                                     identifier);
}

void Log::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Value("entries", &Log::GetEntries);
}

void Log::OnCreate() { Instance = this; }

void Log::AddEntry(const std::string& aMessage, const std::string& aIdentifier) {
    mEntries.push_back({CreateGuid(), Clock::GetNow(), "", aMessage, aIdentifier});
    LogInfo("content: " + aMessage + (aIdentifier.empty() ? "" : " <" + aIdentifier + ">"));
}
