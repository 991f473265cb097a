#pragma once

#include "scene/Component.h"
#include "ui/LayoutContent.h"

// Tells layouts what its object needs, whatever its content says. Negative numbers leave that to the content.
class LayoutElement : public Component, public ILayoutContent {
public:
    void Describe(Fields& fields) override;

    const LayoutNeed& GetWidth() const { return mWidth; }
    void SetWidth(const LayoutNeed& width);
    const LayoutNeed& GetHeight() const { return mHeight; }
    void SetHeight(const LayoutNeed& height);
    void SetPreferredSize(Vec2 size);

    bool IsIgnoringLayout() const { return mIsIgnoringLayout; }  // groups leave the object alone
    void SetIgnoringLayout(bool isIgnoring);
    void SetLayoutPriority(int priority);

    LayoutNeed GetNeededWidth() override { return mWidth; }
    LayoutNeed GetNeededHeight(float) override { return mHeight; }
    int GetLayoutPriority() const override { return mPriority; }

protected:
    void OnFieldsSet() override;

private:
    LayoutNeed mWidth;
    LayoutNeed mHeight;
    int mPriority = 1;
    bool mIsIgnoringLayout = false;
};
