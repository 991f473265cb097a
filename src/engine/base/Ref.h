#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>

// What is left of an object for those who still refer to it. Objects live on the main loop alone, so the
// count needs no lock.
struct Life {
    std::uint32_t holders = 1;
    bool isAlive = true;    // false from the moment of destruction
    bool hasMemory = true;  // false once `->` can no longer reach it
};

class LifeHandle {
public:
    LifeHandle() = default;
    explicit LifeHandle(Life* life) : mLife(life) { Hold(); }
    LifeHandle(const LifeHandle& other) : mLife(other.mLife) { Hold(); }
    LifeHandle(LifeHandle&& other) noexcept : mLife(std::exchange(other.mLife, nullptr)) {}
    LifeHandle& operator=(LifeHandle other) noexcept {
        std::swap(mLife, other.mLife);
        return *this;
    }
    ~LifeHandle() {
        if (mLife && --mLife->holders == 0) delete mLife;
    }

    bool IsAlive() const { return mLife && mLife->isAlive; }
    bool HasMemory() const { return mLife && mLife->hasMemory; }

private:
    void Hold() {
        if (mLife) ++mLife->holders;
    }

    Life* mLife = nullptr;
};

// Base or member of everything that can be referred to by `Ref` or called by an `Event`.
class Subscriber {
public:
    Subscriber() : mLife(new Life) {}
    Subscriber(const Subscriber&) : Subscriber() {}
    Subscriber& operator=(const Subscriber&) { return *this; }
    virtual ~Subscriber() {
        mLife->isAlive = mLife->hasMemory = false;
        if (--mLife->holders == 0) delete mLife;
    }

    bool IsAlive() const { return mLife->isAlive; }
    LifeHandle GetLife() const { return LifeHandle(mLife); }
    virtual std::string GetPath() const { return ""; }  // what log lines call it

protected:
    // Every reference reads as none from now on, although the memory stays.
    void EndLife() { mLife->isAlive = false; }

private:
    Life* mLife;
};

struct NullReference : std::logic_error {
    NullReference() : std::logic_error("reference to an object that does not exist") {}
};

// Refers to an object that someone else owns; tests as none once that object is destroyed.
// `T` is a class that derives from `Subscriber`, or an interface that such objects implement.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : mObject(object) {
        if (object) mLife = LifeOf(object);
    }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
        : mObject(other.mLife.HasMemory() ? other.mObject : nullptr), mLife(other.mLife) {}

    explicit operator bool() const { return mLife.IsAlive(); }
    T* Get() const { return mLife.IsAlive() ? mObject : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!mLife.HasMemory()) throw NullReference();
        return *mObject;
    }

    template <class U>
    Ref<U> As() const {
        return Ref<U>(dynamic_cast<U*>(Get()));
    }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
    template <class U>
    friend class Ref;
    friend std::hash<Ref>;

    static LifeHandle LifeOf(T* object) {
        if constexpr (std::is_base_of_v<Subscriber, T>) {
            return object->GetLife();
        } else {
            return dynamic_cast<Subscriber&>(*object).GetLife();
        }
    }

    T* mObject = nullptr;
    LifeHandle mLife;
};

template <class T>
struct std::hash<Ref<T>> {
    // The same before and after the object's end, so that containers still find the entry.
    std::size_t operator()(const Ref<T>& reference) const { return std::hash<T*>()(reference.mObject); }
};
