#pragma once

#include <functional>
#include <optional>
#include <string>

class Subscriber;

// Connects, sends nothing, and reads until the other side closes, as the daytime protocol wants it.
// Answers in a later frame unless `owner` is gone by then; with nothing after a failure or a long silence.
void ReadTcpReply(const Subscriber& owner, const std::string& host, int port,
                  std::function<void(std::optional<std::string>)> answer);
