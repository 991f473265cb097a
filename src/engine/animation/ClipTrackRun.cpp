/*
 * Works out the value of a track's field at a given time and sets it. The constructor chooses by
 * the field's present value whether keys are mixed as numbers or taken in steps, and converts them
 * once. Start must come before Show, because it notes the value that empty keys stand for.
 * mNumbers keeps the same indices as the track's keys.
 */
#include "animation/ClipTrackRun.h"

#include <algorithm>

ClipTrackRun::ClipTrackRun(const Clip::Track& track, Member member)
    : mTrack(&track), mMember(std::move(member)) {
    const Value present = mMember.Get();
    if (present.Holds<float>() || present.Holds<double>()) mForm = Form::Number;
    if (present.Holds<Vec2>()) mForm = Form::Vector;
    if (present.Holds<Color>()) mForm = Form::Color;
    if (mForm != Form::Steps) ReadNumbers();
}

void ClipTrackRun::ReadNumbers() {
    for (const Clip::Key& key : mTrack->keys) {
        const auto numbers = ToNumbers(key.value);
        if (!numbers && !key.value.IsNothing()) {
            throw std::runtime_error("not a " + mMember.GetField().type->GetName() + ": " +
                                     key.value.ToText().value());
        }
        // An empty key gets zeros to keep the indices in line; Start fills in those of the first.
        mNumbers.push_back(numbers.value_or(Numbers{}));
    }
}

std::optional<ClipTrackRun::Numbers> ClipTrackRun::ToNumbers(const Value& value) const {
    if (mForm == Form::Number) {
        if (const auto number = value.ToNumber()) return Numbers{static_cast<float>(*number)};
    } else if (mForm == Form::Vector) {
        if (const auto vector = value.ToVector()) return Numbers{vector->x, vector->y};
    } else {
        if (const auto color = value.ToColor()) return Numbers{color->r, color->g, color->b, color->a};
    }
    return {};
}

void ClipTrackRun::Start() {
    // Forgets the last run's value, so that the first Show sets the field even if it is the same.
    mShown = {};
    mFound = mMember.Get();
    if (mForm != Form::Steps && mTrack->keys.front().value.IsNothing())
        mNumbers.front() = ToNumbers(mFound).value();
}

void ClipTrackRun::Show(float time) {
    Value value = GetValue(time);
    // A value that stays the same is not set again, so a track past its last key leaves the field
    // alone.
    if (value == mShown) return;
    mMember.Set(value);
    mShown = std::move(value);
}

Value ClipTrackRun::GetValue(float time) const {
    const auto& keys = mTrack->keys;
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, auto& key) { return t < key.time; });
    // Needs a time of at least 0. With keys at 0, 1, 1 and 2, time 1 finds the third: the later of
    // two equal keys wins, and the gap divided by below is never 0.
    const auto last = next - 1;
    const auto index = static_cast<std::size_t>(last - keys.begin());
    if (mForm == Form::Steps) return last->value.IsNothing() ? mFound : last->value;
    if (next == keys.end()) return Mix(mNumbers[index], mNumbers[index], 0);
    // From 10 at 1 to 20 at 3, time 1.5 is a quarter of the way: 12.5 when linear.
    const float part = Ease(last->easing, (time - last->time) / (next->time - last->time));
    return Mix(mNumbers[index], mNumbers[index + 1], part);
}

Value ClipTrackRun::Mix(const Numbers& from, const Numbers& to, float part) const {
    Numbers mixed;
    for (std::size_t i = 0; i < mixed.size(); ++i) mixed[i] = from[i] + (to[i] - from[i]) * part;
    if (mForm == Form::Number) return mixed[0];
    if (mForm == Form::Vector) return Vec2{mixed[0], mixed[1]};
    return Color{mixed[0], mixed[1], mixed[2], mixed[3]};
}
