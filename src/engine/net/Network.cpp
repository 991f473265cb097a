/*
 * Keeps `Device::hasNetwork` up to date while it is watched. Each frame calls `Look`, which acts
 * at most once a second unless `TellAnswer` has cleared `nextLook`. The last request's outcome in
 * `hasAnswered` counts first, and the interfaces are asked only after a request without an answer.
 */
#include "net/Network.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <chrono>

#include "base/Logging.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"

namespace {

using Time = std::chrono::steady_clock;

bool isWatched = false;
bool hasAnswered = true;
Time::time_point nextLook;

// An interface gives itself a link-local address seconds before its network gives it one that leads anywhere.
bool LeadsSomewhere(const sockaddr* address) {
    if (!address || address->sa_family != AF_INET6) return address && address->sa_family == AF_INET;
    return !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(address)->sin6_addr);
}

bool HasInterface() {
    ifaddrs* first = nullptr;
    // When the system can't list its interfaces, a network is assumed, so requests are still
    // tried.
    if (getifaddrs(&first) != 0) return true;
    bool isFound = false;
    for (const ifaddrs* one = first; one && !isFound; one = one->ifa_next) {
        constexpr unsigned wanted = IFF_UP | IFF_RUNNING;
        // Up and running but not loopback: of the three flags, exactly the two wanted ones may be
        // set.
        isFound = LeadsSomewhere(one->ifa_addr) && (one->ifa_flags & (wanted | IFF_LOOPBACK)) == wanted;
    }
    freeifaddrs(first);
    return isFound;
}

void Look() {
    if (!isWatched || Time::now() < nextLook) return;
    nextLook = Time::now() + std::chrono::seconds(1);
    // After an answer this stays true, even with no interface left, until a request fails.
    Device::Get().hasNetwork = hasAnswered || HasInterface();
}

const FrameLoop::Registration look(FrameStep::Network, Look);

}  // namespace

void Network::Watch() { isWatched = true; }
void Network::Unwatch() { isWatched = false; }
bool Network::IsWatched() { return isWatched; }
bool Network::IsWorthATry() { return isWatched || Device::Get().hasNetwork; }

void Network::TellAnswer(bool wasAnswered, const std::string& failure) {
    // The clock is past this zero time, so the next `Look` needn't wait out its second.
    nextLook = {};
    if (std::exchange(hasAnswered, wasAnswered) == wasAnswered) return;
    LogInfo(wasAnswered ? "The network answers again" : "No answer from the network: " + failure);
}

bool Network::IsReachable() { return hasAnswered && Device::Get().hasNetwork; }
