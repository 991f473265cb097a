#pragma once

#include <array>
#include <optional>

#include "animation/Clip.h"
#include "scene/Member.h"

// A clip's track with the field found that it moves.
class ClipTrackRun {
public:
    ClipTrackRun(const Clip::Track& track, Member member);

    const Member& GetMember() const { return mMember; }
    void Start();
    void Show(float time);

private:
    using Numbers = std::array<float, 4>;
    enum class Form { Steps, Number, Vector, Color };

    void ReadNumbers();
    std::optional<Numbers> ToNumbers(const Value& value) const;
    Value GetValue(float time) const;
    Value Mix(const Numbers& from, const Numbers& to, float part) const;

    const Clip::Track* mTrack;
    Member mMember;
    Form mForm = Form::Steps;
    std::vector<Numbers> mNumbers;  // of each key; empty for steps
    Value mFound;                   // when the clip started
    Value mShown;
};
