#pragma once

#include <string>

#include "api/engine/APIRequest.h"

namespace Secrets {

// The text without the tokens of this program and, when the request has secrets, without anything that it
// says.
std::string Hide(std::string text, const APIRequest& request);

}  // namespace Secrets
