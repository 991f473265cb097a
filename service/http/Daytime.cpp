#include "http/Daytime.h"

#include <arpa/inet.h>
#include <unistd.h>

#include <system_error>
#include <thread>

#include "store/Time.h"

namespace {

constexpr int julianDayOf1970 = 40587;  // modified

// "\n61400 26-12-26 12:00:00 00 0 0   0.0 UTC(DEMO) *\n"
std::string TellTime() {
    const std::int64_t now = Time::Now();
    const std::string text = Time::ToText(now);
    return "\n" + std::to_string(julianDayOf1970 + now / Time::day) + " " + text.substr(2, 8) + " " +
           text.substr(11, 8) + " 00 0 0   0.0 UTC(DEMO) *\n";
}

}  // namespace

void ServeDaytime(int port) {
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port)};
    inet_pton(AF_INET, "127.0.0.2", &address.sin_addr);
    const int listener = socket(AF_INET, SOCK_STREAM, 0), yes = 1;
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    if (bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0 ||
        listen(listener, 8) != 0) {
        throw std::system_error(errno, std::generic_category(), "the daytime port " + std::to_string(port));
    }
    std::thread([listener] {
        for (int client; (client = accept(listener, nullptr, nullptr)) >= 0; close(client)) {
            const std::string time = TellTime();
            send(client, time.data(), time.size(), MSG_NOSIGNAL);
        }
    }).detach();
}
