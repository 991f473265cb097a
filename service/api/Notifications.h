#pragma once

#include "store/Store.h"

// Sends a user a notification of which at least the `message` is given; it comes from the library and now,
// unless it says otherwise.
void Notify(Store& store, int user, const Json& notification);

// One of the service's own messages in both languages, about a title or a number.
Json Message(const std::string& name, const Json& subject);
