#pragma once

#include <vector>

#include "ui/ScrollView.h"

class SceneObject;

// A row of panels that comes to rest with one of them in the middle of its viewport. The panels are the
// active children of its content, which it places itself. The toggles below `pagination` stand for them in
// order.
class ScrollSnap : public ScrollView {
public:
    void Describe(Fields& fields) override;

    int startingPanel = 0;
    bool isEndless = false;  // the first panel follows the last, when there are at least three
    bool fitsPanels = true;  // to the viewport's size; else each place is as wide as the first panel
    float spacing = 0;

    Event<> onPanelSelecting;  // the user takes hold of it
    Event<> onPanelSelected;   // and lets go
    Event<> onPanelChanging;   // it sets out for another panel
    Event<> onPanelChanged;    // and has arrived

    std::vector<SceneObject*> GetPanels() const;
    int GetPanelCount() const { return static_cast<int>(GetPanels().size()); }
    // The object itself; one that is a panel already only changes its place.
    void AddPanel(SceneObject& panel, int index);
    SceneObject* GetPagination() const { return mPagination.Get(); }
    void SetPagination(SceneObject* pagination);

    int GetCurrentPanel() const { return mCurrentPanel; }  // on which it rested last
    int GetTargetPanel() const { return mTargetPanel; }    // to which it moves, or on which it rests
    void GoToPanel(int index);
    void GoToNextPanel() { Step(1); }
    void GoToPreviousPanel() { Step(-1); }
    // At once. Raises nothing, except that a change under way still ends with `onPanelChanged`.
    void SetTargetPanel(int index);
    void Reset() { SetTargetPanel(startingPanel); }

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    bool IsWrapping() const { return isEndless && GetPanelCount() >= 3; }
    float GetStride() const;  // from one panel to the next
    void Step(int panels);
    void HeadFor(int place);
    void FollowPress();
    void SetHeld(bool isHeld);
    void Approach();
    void Arrange();
    void ShowPagination();
    void OnIndicatorChanged(bool isOn);

    Ref<SceneObject> mPagination;

    // Places count panels from the first; in an endless row they run on past both ends.
    float mPlace = 0;
    int mTargetPlace = 0;
    int mTargetPanel = 0;
    int mCurrentPanel = 0;
    bool mIsChanging = false;

    bool mIsHeld = false;
    bool mIsSwiping = false;
    float mSwipeStart = 0;  // a place
    float mLastMove = 0;    // of the finger
    double mLastMoveTime = 0;
};
