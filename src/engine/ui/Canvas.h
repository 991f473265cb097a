#pragma once

#include "scene/Component.h"

// The root of what is drawn. The rectangle of a root canvas is the screen. A nested canvas can be drawn, and
// hit, in an order of its own.
class Canvas : public Component {
public:
    void Describe(Fields& fields) override;

    // Screen pixels for one canvas unit; set by a scaler on the root canvas, whose rectangle follows.
    float GetScaleFactor() const { return mScaleFactor; }
    void SetScaleFactor(float factor);

    // Higher is drawn later. Counts between root canvases, and below one of them for nested canvases that
    // override the order of the tree; what is on no such canvas has order 0.
    int GetSortingOrder() const { return mSortingOrder; }
    void SetSortingOrder(int order);
    bool IsOverridingSorting() const { return mIsOverridingSorting; }
    void SetOverridingSorting(bool isOverriding);

    bool IsRoot() const;
    static float FindScaleFactor(const SceneObject& object);  // of the root canvas above; 1 without one

    // Something that is drawn has changed: the next frame draws the picture anew.
    static void SetDirty();
    static std::uint64_t GetVersion();  // raised by that, and by each change of the tree
    static bool TakeDirty();            // whether there is a new one; for the drawing step

protected:
    void OnCreate() override;
    void OnFieldsSet() override;

private:
    void FitScreen();

    float mScaleFactor = 1;
    int mSortingOrder = 0;
    bool mIsOverridingSorting = false;
};
