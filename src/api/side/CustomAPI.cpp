/*
 * Sends single calls to the side service and fills the records that go with them. The constructors
 * take the client secret from the settings and the user's data from the given record; Describe
 * names the fields for writing. Send takes the finished body as text, so a record must be written
 * to JSON and put into `body` first.
 */
#include "api/side/CustomAPI.h"

#include "api/engine/APIRequestHandler.h"
#include "api/engine/ServiceSettings.h"
#include "api/side/RegionProvider.h"
#include "base/Culture.h"
#include "base/EnumText.h"
#include "device/Device.h"
#include "program/ProgramVersion.h"

namespace {

// Calls belong to nobody: each is answered as long as the program runs.
const Subscriber& GetOwner() {
    // Static, so that it outlives the callers and their calls.
    static const Subscriber owner;
    return owner;
}

}  // namespace

std::string CustomAPI::DebugLogUri() { return ServiceSettings::Get().sideAddress + "errorLog/"; }
std::string CustomAPI::BookRatingUri() { return ServiceSettings::Get().sideAddress + "bookRating/"; }
std::string CustomAPI::country3Letter() { return RegionProvider::DeviceRegionCountry3Letter; }

std::shared_ptr<HttpExchange> CustomAPI::Send(ResponseCallback responseCallback, BodyCallback bodyCallback,
                                              RequestMethod method) const {
    const bool isGet = method == RequestMethod::GET;
    // Nothing is sent without an address, or without a body for methods other than GET. The caller
    // gets nullptr, and neither callback runs.
    if (APIUri.empty() || (!isGet && body.empty())) return nullptr;
    HttpRequest request{.address = APIUri, .headers = customHeaders};
    // These follow the caller's own headers and go with a GET too.
    request.headers.emplace_back("Accept", "application/json");
    request.headers.emplace_back("Content-Type", "application/json");
    if (!isGet) {
        request.method = HttpRequest::Method::Post;
        request.body = body;
    }
    const bool wantsBody = isGet || forceUseBodyCallback;
    // Copies the callbacks and `wantsBody` but uses no member, so this object may be gone when the
    // answer comes.
    return HttpClient::Send(GetOwner(), std::move(request), [=](const HttpAnswer& answer) {
        // Only a complete answer with 200 or 201 counts as arrived; 204, for example, is reported
        // as a failure.
        const bool hasArrived = answer.isWhole && (answer.status == 200 || answer.status == 201);
        // At most one callback runs: once a wanted body has arrived, `responseCallback` isn't
        // called, even if `bodyCallback` was left out.
        if (hasArrived && wantsBody) {
            if (bodyCallback) bodyCallback(answer.body);
        } else if (responseCallback) {
            responseCallback(hasArrived);
        }
    });
}

CustomAPI::LogBase::LogBase(const Record<Model::User>& user)
    : client_secret(ServiceSettings::Get().sideClientSecret),
      environment(APIRequestHandler::environment()),
      country(country3Letter()),
      language(Culture::GetSystemLanguage()),
      os(GetEnumText(Device::Get().platform)),
      appversion(programVersion) {
    // Without a user, `userid` and `username` stay absent.
    if (!user) return;
    userid = user->id;
    username = user->username;
}

void CustomAPI::LogBase::Describe(Fields& f) {
    f("client_secret", client_secret)("environment", environment)("userid", userid)("username", username);
    f("country", country)("language", language)("os", os)("appversion", appversion);
}

void CustomAPI::DebugLog::Describe(Fields& f) {
    LogBase::Describe(f);
    // These spellings are what is sent, so changing one changes the message.
    f("prevLogs", prevLogs)("curretnSession", curretnSession)("feadback", feadback);
}

// Ratings have no absent texts.
CustomAPI::BookRating::BookRating(const Record<Model::User>& user) : LogBase(user) {
    userid = userid.value_or("");
    username = username.value_or("");
}

void CustomAPI::BookRating::Describe(Fields& f) {
    LogBase::Describe(f);
    // `userId` is sent beside the `userid` of the base, and the constructor doesn't fill it: the
    // caller must.
    f("rating", rating)("bookId", bookId)("userId", userId);
}

CustomAPI::SpecialUser::SpecialUser(std::string user)
    : client_secret(ServiceSettings::Get().sideClientSecret), userId(std::move(user)) {}

CustomAPI::Placement::Placement(const Record<Model::User>& user)
    : client_secret(ServiceSettings::Get().sideClientSecret), userId(user ? user->id : std::nullopt) {}

void CustomAPI::Placement::Describe(Fields& f) {
    f("client_secret", client_secret)("userId", userId)("startedAt", startedAt)("finshedAt", finshedAt);
    f("correctAnswers", correctAnswers)("wrongAnswers", wrongAnswers)("result", result);
    // The getters turn the lists into texts at the time of writing, so the lists may be filled
    // until then.
    f.Value("visitedLevels", &Placement::GetVisitedLevels).Value("questions", &Placement::GetQuestions);
    f.Value("answers", &Placement::GetAnswers).Value("answersType", &Placement::GetAnswersType);
}
