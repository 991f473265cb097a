#pragma once

#include <functional>
#include <string>

#include "data_model/Lang.h"
#include "data_model/Record.h"
#include "data_model/TableState.h"

// Which records are wanted, and which of two comes first; both may be left out.
template <class T>
using Predicate = std::function<bool(const T&)>;
template <class T>
using Order = std::function<bool(const T& a, const T& b)>;

// Ascending by one member.
template <class T, class Base, class Key>
Order<T> By(Key Base::*member) {
    return [member](const T& a, const T& b) { return a.*member < b.*member; };
}

// Read access to a local table. Without a language the present one is meant, and the default language until
// that was fetched.
template <class T>
class IDataProviderGet {
public:
    virtual ~IDataProviderGet() = default;

    virtual Records<T> GetAll() const = 0;
    virtual Record<T> GetById(const std::string& id) const = 0;  // none when there is no such record
};

template <class T>
class IDataProvider : public IDataProviderGet<T> {
public:
    using IDataProviderGet<T>::GetAll;
    using IDataProviderGet<T>::GetById;

    virtual Records<T> GetAll(Translations::Lang language) const = 0;
    virtual Record<T> GetById(const std::string& id, Translations::Lang language) const = 0;

    // The first match, or none.
    virtual Record<T> SelectItem(const Predicate<T>& predicate, const Order<T>& order = {}) const = 0;
    virtual Record<T> SelectItem(const Predicate<T>& predicate, const Order<T>& order,
                                 Translations::Lang language) const = 0;
    virtual Records<T> SelectItems(const Predicate<T>& predicate, const Order<T>& order = {}) const = 0;
    virtual Records<T> SelectItems(const Predicate<T>& predicate, const Order<T>& order,
                                   Translations::Lang language) const = 0;

    virtual SyncState GetState() const = 0;
};
