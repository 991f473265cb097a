#pragma once

#include "api/engine/AccountHandler.h"

// Runs `fetch` with the id of each child of the account. Without children `callback` gets an empty list of
// nobody.
template <class Callback, class Fetch>
void ForEachChild(const Callback& callback, Fetch fetch) {
    const std::vector<std::string> children = AccountHandler::GetChildrenIds();
    if (children.empty()) return callback({}, "");
    for (const std::string& child : children) fetch(child);
}
