#pragma once

#include <functional>

#include "data_model/TableState.h"

// A table that the server keeps up to date.
class IDatabaseRemote {
public:
    using Callback = std::function<void(TableState)>;

    virtual ~IDatabaseRemote() = default;

    // Answers exactly once, maybe before it returns. Unless forced, local data is enough.
    virtual void RefreshTable(Callback callback, bool forced = false) = 0;
};
