#pragma once

#include "base/Geometry.h"
#include "scene/Component.h"
#include "ui/LayoutContent.h"

// Tells layouts what its object needs, whatever its content says. Negative numbers leave that to the content.
class LayoutElement : public Component, public ILayoutContent {
public:
    void Describe(Fields& fields) override;

    const LayoutNeed& GetWidth() const { return mWidth; }
    void SetWidth(const LayoutNeed& width) { Change(mWidth, width); }
    const LayoutNeed& GetHeight() const { return mHeight; }
    void SetHeight(const LayoutNeed& height) { Change(mHeight, height); }
    void SetPreferredSize(Vec2 size);

    // Whether groups leave the object alone.
    bool IsIgnoringLayout() const { return mIsIgnoringLayout; }
    void SetIgnoringLayout(bool isIgnoring) { Change(mIsIgnoringLayout, isIgnoring); }
    int GetLayoutPriority() const override { return mPriority; }
    void SetLayoutPriority(int priority) { Change(mPriority, priority); }

    LayoutNeed GetNeededWidth() override { return mWidth; }
    LayoutNeed GetNeededHeight(float) override { return mHeight; }

protected:
    void OnFieldsSet() override;

private:
    LayoutNeed mWidth;
    LayoutNeed mHeight;
    int mPriority = 1;
    bool mIsIgnoringLayout = false;
};
