#pragma once

#include <algorithm>
#include <cstring>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Guard.h"
#include "base/Ref.h"

// Names one subscription of a function object, to take it out again.
using Subscription = std::shared_ptr<const void>;

// A list of subscribers, called at once in the order in which they came. They may subscribe, unsubscribe
// and raise again while they are called; one whose owner is gone is skipped. A subscriber that came twice
// runs twice, and removing takes out one.
template <class... Args>
class Event {
public:
    Event() = default;
    // Copies of an object don't take over who listens to the original.
    Event(const Event&) {}
    Event& operator=(const Event&) { return *this; }

    template <class Owner, class Base, class Result>
    void Add(Owner* owner, Result (Base::*method)(Args...)) {
        Insert(
            {Key(owner, method), owner, true, [owner, method](Args... args) { (owner->*method)(args...); }});
    }
    template <class Owner, class Base, class Result>
    void Remove(Owner* owner, Result (Base::*method)(Args...)) {
        Erase(Key(owner, method));
    }

    void Add(void (*function)(Args...)) { Insert({Key(nullptr, function), {}, false, function}); }
    void Remove(void (*function)(Args...)) { Erase(Key(nullptr, function)); }

    // For function objects: runs as long as `owner` lives or until removed by the returned name.
    Subscription Add(const Subscriber& owner, std::function<void(Args...)> function) {
        auto name = std::make_shared<int>();
        Insert({Key(name.get(), 0), &owner, true, std::move(function), name});
        return name;
    }
    void Remove(const Subscription& name) {
        if (name) Erase(Key(name.get(), 0));
    }

    // Handlers set in scene files come before all others and stay when those are removed.
    void AddFromScene(const Subscriber& owner, std::function<void(Args...)> function) {
        Entry entry{{}, &owner, true, std::move(function)};
        entry.isFromScene = true;
        auto place = std::find_if(mEntries.begin(), mEntries.end(), [](auto& e) { return !e->isFromScene; });
        mEntries.insert(place, std::make_shared<Entry>(std::move(entry)));
    }

    // Takes out all that were added by code.
    void Clear() {
        std::erase_if(mEntries, [](auto& entry) { return !entry->isFromScene; });
    }

    bool IsEmpty() const {
        return std::none_of(mEntries.begin(), mEntries.end(), [](auto& entry) { return entry->CanRun(); });
    }

    void operator()(Args... args) const {
        if (mEntries.empty()) return;
        const auto snapshot = mEntries;
        for (const auto& entry : snapshot) {
            if (!entry->CanRun()) continue;
            try {
                entry->function(args...);
            } catch (...) {
                LogEscapedError(entry->GetSource());
            }
        }
    }

private:
    struct Entry {
        std::string key;
        Ref<const Subscriber> owner;
        bool hasOwner = false;
        std::function<void(Args...)> function;
        Subscription name;
        bool isFromScene = false;

        bool CanRun() const { return !hasOwner || owner; }
        std::string GetSource() const {
            const std::string path = owner ? owner->GetPath() : "";
            return path.empty() ? "event" : path;
        }
    };

    // Member function pointers have no order or hash, but their bytes tell them apart.
    template <class Function>
    static std::string Key(const void* owner, Function function) {
        std::string key(sizeof owner + sizeof function, '\0');
        std::memcpy(key.data(), &owner, sizeof owner);
        std::memcpy(key.data() + sizeof owner, &function, sizeof function);
        return key;
    }

    void Insert(Entry entry) {
        std::erase_if(mEntries, [](auto& other) { return !other->CanRun(); });
        mEntries.push_back(std::make_shared<Entry>(std::move(entry)));
    }

    void Erase(const std::string& key) {
        auto entry = std::find_if(mEntries.begin(), mEntries.end(), [&](auto& e) { return e->key == key; });
        if (entry != mEntries.end()) mEntries.erase(entry);
    }

    std::vector<std::shared_ptr<Entry>> mEntries;
};
