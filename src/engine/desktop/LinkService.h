#pragma once

#include <string>

#include "base/Event.h"

// Links that the desktop hands to the program. It starts the program with the link as an argument, also when
// one is running already.
namespace LinkService {

// Makes this process the one that takes links, and answers true. Where another has done so, that one gets the
// link, if there is one, and comes to the front; this one should end.
bool Claim(const std::string& applicationId, const std::string& link);

Event<const std::string&>& EventLinkActivated();

}  // namespace LinkService
