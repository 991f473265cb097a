/*
 * Wraps requests in exchanges, holds them back until their frame comes, and tracks whether the
 * service can be reached. SendApiCall queues an exchange while the component exists and OnFrame
 * releases it; without the component, or when forced, the exchange starts at once. TellAnswer
 * feeds the silence clock, IsSilent reads it, and SetConnection joins that with the state of the
 * network to decide when OnConnected is raised.
 */
#include "api/engine/APIRequestHandler.h"

#include "api/engine/APIExchange.h"
#include "api/engine/ServiceSettings.h"
#include "base/EnumText.h"
#include "device/Device.h"
#include "net/Network.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(APIRequestHandler);

Ref<APIRequestHandler> APIRequestHandler::Instance;
APIRequestHandler::DBType APIRequestHandler::dBType = DBType::production;
std::vector<std::string> APIRequestHandler::exceptions;
std::vector<std::string> APIRequestHandler::wordpressPaths;
std::vector<std::string> APIRequestHandler::wordpressPaths2;
bool APIRequestHandler::Offline = false;

namespace {

// Outlives the component, so that the next one answers what still waits. Of equal priority, the first comes
// first.
std::multimap<int, std::shared_ptr<APIExchange>> waiting;

bool isConnected = true;
using Time = std::chrono::steady_clock;
std::optional<Time::time_point> silentSince;  // none while the service answers

void SetConnection(bool isOnline) {
    if (!isOnline) silentSince.reset();  // without a network nothing is known of the line
    const bool isAnswered = isOnline && !APIRequestHandler::IsSilent();
    // The new state is stored before the event runs, and the event needs a change from unreachable
    // to reachable. As the state starts out true, a first start online raises nothing.
    if (!std::exchange(isConnected, isAnswered) && isAnswered) APIRequestHandler::OnConnected()();
}

}  // namespace

// The address is fixed when the request is built, so a later change of dBType doesn't reach it.
APIRequest::APIRequest() : APIBASE(APIRequestHandler::REALAPIBASE()), MIDDLE(APIRequestHandler::MOBILE) {}

const std::string& APIRequestHandler::REALAPIBASE() {
    const ServiceSettings& settings = ServiceSettings::Get();
    if (dBType == DBType::old_class) return settings.oldClassAddress;
    return dBType == DBType::production ? settings.productionAddress : settings.stagingAddress;
}

std::string APIRequestHandler::environment() { return GetEnumText(dBType); }

void APIRequestHandler::SendApiCall(APIRequest request, bool forceSend) {
    if (!forceSend && !Instance && !IsOnline()) {
        return request.errorCallback("NO INTERNET", Model::ErrorCode::NoInternetError);
    }
    const int priority = request.priority;
    auto exchange = std::make_shared<APIExchange>(std::move(request));
    if (forceSend || !Instance) {
        exchange->Send();
    } else {
        waiting.emplace(priority, std::move(exchange));
    }
}

bool APIRequestHandler::IsOnline() {
    const bool isOnline = !Offline && Device::Get().hasNetwork;
    if (!Instance) SetConnection(isOnline);
    return isOnline;
}

void APIRequestHandler::TellAnswer(bool isAnswer) {
    if (isAnswer) silentSince.reset();
    // The first failure starts the clock and later ones leave it alone: after failures at 0 and
    // 0.8 seconds, silence is still measured from 0.
    if (!isAnswer && !silentSince) silentSince = Time::now();
}

bool APIRequestHandler::IsSilent() {
    return Network::IsWatched() && silentSince && Time::now() - *silentSince > std::chrono::seconds(1);
}

Event<>& APIRequestHandler::OnConnected() {
    static Event<> event;
    return event;
}

Event<const std::string&>& APIRequestHandler::eventError() {
    static Event<const std::string&> event;
    return event;
}

void APIRequestHandler::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
    SetConnection(IsOnline());
}

void APIRequestHandler::OnFrame() {
    // The entry leaves the queue before it is sent, so requests queued during Send can't disturb
    // it.
    if (!waiting.empty()) waiting.extract(waiting.begin()).mapped()->Send();
    SetConnection(IsOnline());
}
