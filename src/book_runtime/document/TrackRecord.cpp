/*
 * Names the stored fields of a timeline and its keys, copies timelines, and limits how far a key
 * can be moved or stretched. The limits come from the neighbouring keys, found by comparing start
 * times, and from a latest time where no key follows. The clamp methods only return a value;
 * storing it is up to the caller.
 */
#include "book_runtime/document/TrackRecord.h"

#include "base/Fields.h"

namespace Xml {

namespace {

constexpr float latestTime = 1000;

}  // namespace

void Track::Key::Describe(Fields& fields) {
    fields("guid", guid)("start", start)("length", length)("value", value)("loop", loop);
}

void Track::Describe(Fields& fields) {
    fields("guid", guid)("type", type)("target", target)("keys", keys).Items("Key");
}

// Member by member, so `LastIndex` keeps its value here and the keys become copies, not shared
// ones.
void Track::Copy(const Track& source) {
    guid = source.guid;
    type = source.type;
    target = source.target;
    CopyItems(keys, source.keys);
}

// The type is an int from the document, so it may lie outside the enum; 0 to 7 pass.
bool Track::CanAdjustLength() const {
    return type >= 0 && type <= static_cast<int>(TrackType::DisableHighlight);
}

// Keys that start before the moved one set the lower bound by their end, the others the upper one.
// With a key from 0 to 2, the moved one at 5 with length 3 and the next at 10, the bounds are 2
// and 7: 9 gives 7, and 1 gives 2.
float Track::ClampKeyStart(std::string_view keyGuid, float value) const {
    // Stands in for an unknown guid, with start and length 0.
    const Key none;
    const Key* found = FindByGuid(keys, keyGuid);
    const Key& moved = found ? *found : none;
    float lower = 0;
    float upper = latestTime;
    for (const auto& key : keys) {
        if (key.get() == found) continue;
        if (key->start < moved.start) {
            lower = std::max(lower, key->start + key->length);
        } else if (key->start < upper) {
            upper = key->start - moved.length;
        }
    }
    // The upper bound is applied last, so it wins if the gap is too small for the key.
    return std::min(std::max(value, lower), upper);
}

float Track::ClampKeyLength(std::string_view keyGuid, float start, float length) const {
    const float next = FindNextStart(keyGuid, start);
    // With the key at 4 and the next at 10, at most 6 is left.
    return std::min(next < latestTime ? next - start : latestTime, length);
}

float Track::ClampKeyEnd(std::string_view keyGuid, float start, float length) const {
    // Here `length` is compared with a point in time, not a span: if the next key starts at 10, 12
    // becomes 10.
    return std::min(FindNextStart(keyGuid, start), length);
}

float Track::FindNextStart(std::string_view keyGuid, float start) const {
    float next = latestTime;
    for (const auto& key : keys) {
        // Only strictly later starts count; a key with the very same start is passed over.
        if (key->guid != keyGuid && key->start > start) next = std::min(next, key->start);
    }
    return next;
}

}  // namespace Xml
