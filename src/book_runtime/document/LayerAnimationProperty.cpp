/*
 * Computes what a property is worth at a given time, and keeps its keys. `GetValue` and
 * `GetValueColor` find the keys on both sides of the time and blend them with `Interpolate`, in
 * the way that the later key asks for. `FindOrAddKey` is the common path for setting keys: it
 * reuses one that is close enough, or else adds one and restores the order by time.
 */
#include <cmath>

#include "base/Fields.h"
#include "base/Logging.h"
#include "book_runtime/document/Easing.h"
#include "book_runtime/document/LayerAnimation.h"

namespace Xml {

namespace {

// The search starts with this distance, so a key 10000 or more away is never found.
constexpr float farthestKey = 10000;
// Keys nearer than this count as the same one: setting a value at 1.05 changes a key that stands
// at 1.
constexpr float sameTime = 0.1f;

// The nearest key that `isWanted`; of two at the same distance the one that stands first.
template <class Condition>
LayerAnimationKey* FindNearest(const ListOf<LayerAnimationKey>& keys, float time, const Condition& isWanted) {
    LayerAnimationKey* nearest = nullptr;
    float distance = farthestKey;
    for (const auto& key : keys) {
        const float keyDistance = std::abs(time - key->time);
        // The comparison is strict, which is what lets the first of two equally near keys win.
        if (isWanted(*key) && keyDistance < distance) {
            distance = keyDistance;
            nearest = key.get();
        }
    }
    return nearest;
}

}  // namespace

void SerializableColor::Describe(Fields& fields) { fields("r", r)("g", g)("b", b)("a", a); }

void LayerAnimationKey::Describe(Fields& fields) {
    fields("guid", guid)("time", time)("value", value)("value_color", value_color)(
        "interpolation", interpolation)("weight", weight);
}

void LayerAnimationProperty::Describe(Fields& fields) {
    fields("guid", guid)("type", type)("relative", relative)("keys", keys).Items("key");
}

void LayerAnimationProperty::Copy(const LayerAnimationProperty& source) {
    guid = source.guid;
    type = source.type;
    relative = source.relative;
    CopyItems(keys, source.keys);
}

float LayerAnimationProperty::GetValue(float time) const {
    const LayerAnimationKey* previous = GetPreviousKey(time);
    const LayerAnimationKey* next = GetNextKey(time);
    if (previous && next) {
        // Never divides by zero: the previous key is at or before `time`, the next one after it.
        // With 10 at time 1 and 20 at time 3, time 2.5 gives `u` = 0.75 and, if linear, 17.5.
        const float u = (time - previous->time) / (next->time - previous->time);
        return Interpolate(next->interpolation, next->weight, previous->value, next->value, u);
    }
    // Before the first key and after the last, the value of the nearest one holds.
    if (previous) return previous->value;
    if (next) return next->value;
    LogError("GetValue: the animation has no keys!!!");
    return 0;
}

::Color LayerAnimationProperty::GetValueColor(float time) const {
    const LayerAnimationKey* previous = GetPreviousKey(time);
    const LayerAnimationKey* next = GetNextKey(time);
    if (previous && next) {
        const float u = (time - previous->time) / (next->time - previous->time);
        // All four channels share `u` and the curve, so they move in step.
        const auto mix = [&](float from, float to) {
            return Interpolate(next->interpolation, next->weight, from, to, u);
        };
        const SerializableColor& from = previous->value_color;
        const SerializableColor& to = next->value_color;
        return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
    }
    if (previous) return previous->value_color.GetColor();
    if (next) return next->value_color.GetColor();
    LogError("GetValue: the animation has no keys!!!");
    return {1, 1, 1, 1};
}

float LayerAnimationProperty::Interpolate(int interpolation, float weight, float start, float end, float u) {
    const float way = end - start;
    const float linear = start + way * std::clamp(u, 0.0f, 1.0f);
    switch (interpolation) {
        case LayerAnimationKey::EaseInOut:
            return start + way * Easing::EaseInOut(u);
        case LayerAnimationKey::EaseIn:
            return start + way * Easing::EaseIn(u);
        case LayerAnimationKey::EaseOut:
            return start + way * Easing::EaseOut(u);
        case LayerAnimationKey::BounceIn:
            // The bounce is added to the straight line. `std::abs` makes it push upwards even when
            // the value falls: from 10 to 0 with weight 0.5 it adds at most 5.
            return linear + std::abs(way) * weight * Easing::Bounce(u);
        case LayerAnimationKey::BounceOut:
            return linear + std::abs(way) * weight * Easing::Bounce(1 - u);
        case LayerAnimationKey::ElasticIn:
            return Easing::Spring(start, end, u);
        case LayerAnimationKey::ElasticOut:
            // Runs the spring backwards with swapped ends, so it still begins at `start` and
            // finishes at `end`, but swings near the start.
            return Easing::Spring(end, start, 1 - u);
        default:
            // An unknown number is treated as `Linear`.
            return linear;
    }
}

LayerAnimationKey* LayerAnimationProperty::GetPreviousKey(float time) const {
    // A key exactly at `time` counts as previous and not as next, so its own value is returned for
    // that moment unless the curve bends it.
    return FindNearest(keys, time, [&](const LayerAnimationKey& key) { return key.time <= time; });
}

LayerAnimationKey* LayerAnimationProperty::GetNextKey(float time) const {
    return FindNearest(keys, time, [&](const LayerAnimationKey& key) { return key.time > time; });
}

LayerAnimationKey* LayerAnimationProperty::GetKeyAt(float time) const {
    // Takes the first key in range, which need not be the nearest: with keys at 1 and 1.15, time
    // 1.08 gives the one at 1.
    const auto found = std::find_if(keys.begin(), keys.end(),
                                    [&](auto& key) { return std::abs(key->time - time) < sameTime; });
    return found == keys.end() ? nullptr : found->get();
}

LayerAnimationKey& LayerAnimationProperty::FindOrAddKey(float time) {
    if (LayerAnimationKey* found = GetKeyAt(time)) return *found;
    LayerAnimationKey& added = Append(keys);
    added.time = time;
    // The sort moves the pointers and not the keys, so `added` still refers to the new key
    // afterwards.
    std::stable_sort(keys.begin(), keys.end(), [](auto& a, auto& b) { return a->time < b->time; });
    return added;
}

void LayerAnimationProperty::UpdateOrCreateKey(float time, bool overwrite, float value) {
    LayerAnimationKey& key = FindOrAddKey(time);
    // A reused key keeps its own time, even if `time` differs a little.
    key.value = overwrite ? value : GetValue(time);
    EventKeysChanged();
}

void LayerAnimationProperty::UpdateOrCreateKey(float time, const ::Color& color, bool overwrite) {
    LayerAnimationKey& key = FindOrAddKey(time);
    key.value_color = SerializableColor(overwrite ? color : GetValueColor(time));
    EventKeysChanged();
}

void LayerAnimationProperty::ClearKey(const LayerAnimationKey* key) {
    // Compares addresses, so `key` must come from this list; null or a foreign key removes
    // nothing.
    std::erase_if(keys, [&](auto& each) { return each.get() == key; });
}

void LayerAnimationProperty::ClearKeysAt(float time) {
    // Removes every key in range, where `GetKeyAt` would return just the first.
    std::erase_if(keys, [&](auto& key) { return std::abs(key->time - time) < sameTime; });
}

void LayerAnimationProperty::DeleteKey(std::string_view keyGuid) {
    RemoveLastByGuid(keys, keyGuid);
    // Raised even when no key had this guid.
    EventKeysChanged();
}

}  // namespace Xml
