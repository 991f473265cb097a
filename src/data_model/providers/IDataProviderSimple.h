#pragma once

#include "data_model/Record.h"

// Read access to a table that is one plain list.
template <class T>
class IDataProviderSimple {
public:
    virtual ~IDataProviderSimple() = default;

    virtual Records<T> GetItems() const = 0;
    virtual bool ServerConnected() const = 0;
};
