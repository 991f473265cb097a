#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "net/HttpRequest.h"

// Asks the scoring service how well a recording says the text. Answered once in a later frame, unless the
// owner is gone by then. Nothing is sent where others could listen in.
void SendScoringRequest(const Subscriber& aOwner, const std::string& aText,
                        const std::vector<std::uint8_t>& aWav,
                        std::function<void(const HttpAnswer&)> aAnswer);
