#pragma once

#include <deque>
#include <set>
#include <vector>

#include "base/Ref.h"
#include "ui/Pointer.h"
#include "ui/PointerEvents.h"

// Turns what the window reports into the events of the one pointer.
class PointerStream {
public:
    struct Report {
        enum class Kind { Press, Move, Release, Scroll, Cancel };
        Kind kind = Kind::Move;
        int finger = Pointer::mouse;
        Vec2 position;
        Vec2 steps;
        std::optional<double> time;
    };

    static PointerStream& Get();

    void Add(const Report& report);
    void Step();  // the pointer's part of a frame
    void ForgetClick() { mClickTime.reset(); }
    void DropClick();

    Vec2 GetPosition() const { return mPosition; }
    bool IsDown() const { return mIsDown; }
    bool IsPressedNow() const { return mIsPressedNow; }
    bool IsReleasedNow() const { return mIsReleasedNow; }
    bool IsScrolledNow() const { return mIsScrolledNow; }
    int GetFingerCount() const { return static_cast<int>(mFingers.size()); }

private:
    // An object and all above it, as the pointer met them, innermost first.
    using Path = std::vector<Ref<SceneObject>>;

    PointerStream();

    static Path FindPath(Vec2 position);
    template <class Handler>
    static Ref<SceneObject> FindOn(const Path& path);

    bool IsPointer(const Report& report) const;
    bool IsSecondTap(const Report& press) const;
    void Handle(const Report& report);
    void Press(const Report& report);
    void Move(Vec2 position);
    void BeginDrag();
    void LetGo();  // of what takes the press
    void Release(bool isClick);
    void Scroll(const Report& report) const;
    void FollowPointer();
    PointerEvent Describe() const;

    std::deque<Report> mReports;
    std::set<int> mFingers;

    int mFinger = Pointer::mouse;  // that is the pointer now, or was the last one
    Vec2 mPosition;
    Vec2 mDelta;
    bool mIsOnScreen = false;
    bool mIsLifted = false;  // and leaves the screen with the next frame
    bool mIsDown = false;
    bool mIsPressedNow = false;
    bool mIsReleasedNow = false;
    bool mIsScrolledNow = false;
    Path mEntered;
    std::optional<double> mClickTime;  // of the last press, if it ended in a click

    // Of the present press
    Vec2 mPressPosition;
    std::optional<double> mPressTime;
    Path mPressPath;
    Ref<SceneObject> mPressed;
    Ref<SceneObject> mClicked;  // that gets the click, unless another object takes the drag
    Ref<SceneObject> mDragged;
    bool mHasMoved = false;  // past the threshold
};
