#pragma once

// How a touched thing moves: it dips within a tenth of a second and swings back when let go.
class TouchDip {
public:
    void Advance(bool isPressed, float seconds) {
        constexpr float step = 1.0f / 240;  // small enough for the spring to stay calm at any frame rate
        constexpr float stiffness = 2000;
        constexpr float damping = 40;
        const float target = isPressed ? 1.0f : 0.0f;
        for (mTime += seconds; mTime >= step; mTime -= step) {
            mSpeed += (stiffness * (target - mDepth) - damping * mSpeed) * step;
            mDepth += mSpeed * step;
        }
        const bool isCalm = std::abs(mSpeed) < 0.1f && std::abs(target - mDepth) < 0.01f;
        if (isCalm) *this = TouchDip(target);
    }

    bool IsAtRest() const { return mDepth == 0 && mSpeed == 0; }
    float GetDepth() const { return mDepth; }  // 0 at rest, 1 pressed

    TouchDip() = default;

private:
    explicit TouchDip(float depth) : mDepth(depth) {}

    float mDepth = 0;
    float mSpeed = 0;
    float mTime = 0;
};
