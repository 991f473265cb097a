/*
 * Answers look-ups from a single map by id and ignores the language it is asked for. The overloads
 * with a language pass on to those without, which search the map that a derived class hands out
 * through GetItems. That map comes by reference, so a look-up doesn't copy it.
 */
#pragma once

#include "local_db/kinds/Lookups.h"

// Look-ups in a table that is the same in all languages. `Interface` is, or derives from, `IDataProvider<T>`.
template <class T, class Interface = IDataProvider<T>>
class ProviderWithoutLanguage : public Interface {
public:
    using Lang = Translations::Lang;

    // This calls the virtual SelectItems, so a derived class that overrides that one to hide
    // records hides them here too.
    Records<T> GetAll() const override { return SelectItems({}); }
    Records<T> GetAll(Lang) const override { return GetAll(); }
    Record<T> GetById(const std::string& id) const override {
        const auto& items = GetItems();
        const auto item = items.find(id);
        return item == items.end() ? nullptr : item->second;
    }
    Record<T> GetById(const std::string& id, Lang) const override { return GetById(id); }
    Record<T> SelectItem(const Predicate<T>& predicate, const Order<T>& order = {}) const override {
        return Lookups::SelectFirst<T>(GetItems(), predicate, order);
    }
    Record<T> SelectItem(const Predicate<T>& predicate, const Order<T>& order, Lang) const override {
        return SelectItem(predicate, order);
    }
    Records<T> SelectItems(const Predicate<T>& predicate, const Order<T>& order = {}) const override {
        return Lookups::Select<T>(GetItems(), predicate, order);
    }
    Records<T> SelectItems(const Predicate<T>& predicate, const Order<T>& order, Lang) const override {
        return SelectItems(predicate, order);
    }

protected:
    virtual const OrderedMap<std::string, Record<T>>& GetItems() const = 0;  // by id
};
