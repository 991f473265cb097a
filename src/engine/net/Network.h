#pragma once

#include <string>

// Whether the device has a network: `Device::hasNetwork`, which is a plain fact until it is watched.
namespace Network {

// From now on the fact follows the system: once a second from its interfaces, and from how requests end,
// since the server may run on this very machine.
void Watch();
void Unwatch();
bool IsWatched();
// Whether to try a connection: a watched fact may be out of date, and nothing else can prove it.
bool IsWorthATry();

// How a request ended. Only the first without an answer is logged, and the first answer after it.
void TellAnswer(bool hasAnswered, const std::string& failure);
bool IsReachable();  // by the last request

}  // namespace Network
