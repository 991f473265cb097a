#pragma once

#include <functional>

#include "base/DateTime.h"
#include "data_model/ErrorCode.h"
#include "data_model/Lang.h"
#include "data_model/Record.h"

// When the server's list last changed; none when there is no way to know, so that it always counts as newer.
using LatestUpdateCallback = std::function<void(std::optional<DateTime>)>;

// A list of the catalogue. Callbacks may run before the call returns.
template <class T>
class Endpoint {
public:
    using Callback = std::function<void(Records<T>, Translations::Lang)>;

    virtual ~Endpoint() = default;

    virtual void GetItems(Callback callback, ErrorMessage errorCallback, Translations::Lang language) = 0;
    virtual void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback,
                                 Translations::Lang language) = 0;
};

// A list without a language.
template <class T>
class SimpleEndpoint {
public:
    using Callback = std::function<void(Records<T>)>;

    virtual ~SimpleEndpoint() = default;

    virtual void GetItems(Callback callback, ErrorMessage errorCallback) = 0;
    virtual void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback) = 0;
};

// Lists that each user of the account has. The callback runs once for each user, maybe before the call
// returns.
template <class T>
class UserSpecificEndpoint {
public:
    using Callback = std::function<void(Records<T>, const std::string& userId)>;

    virtual ~UserSpecificEndpoint() = default;

    virtual void GetItems(Callback callback, ErrorMessage errorCallback) = 0;
    virtual void GetLatestUpdate(LatestUpdateCallback callback, ErrorMessage errorCallback) = 0;
};

// Sends queued records of one user.
template <class T>
class IMultipleSendEndpoint {
public:
    using Callback = std::function<void(std::int64_t sentAt)>;  // the server's time

    virtual ~IMultipleSendEndpoint() = default;

    // May correct the records.
    virtual void SendData(Callback callback, ErrorMessage errorCallback,
                          const std::vector<std::shared_ptr<T>>& records, const std::string& userId) = 0;
};

template <class T>
class ISendEndpoint {
public:
    virtual ~ISendEndpoint() = default;

    virtual void SendData(std::function<void()> callback, ErrorMessage errorCallback, const T& data) = 0;
};
