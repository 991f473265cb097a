#pragma once

#include "screens/layout/IMobileRefreshEvent.h"
#include "ui/GridLayout.h"

class HorizontalLayout;

// Lays the children of its object out as a grid on tablets and as one row on phones.
class ResponsiveLayoutController : public Component, public IMobileRefreshEvent {
public:
    struct GridLayoutWrapper {
        Margins gridLayoutPadding;
        Vec2 gridLayoutCellSize{100, 100};
        Vec2 gridLayoutSpacing;
        GridLayout::Corner gridLayoutStartCorner = GridLayout::Corner::UpperLeft;
        GridLayout::StartAxis gridLayoutStartAxis = GridLayout::StartAxis::Horizontal;
        Align gridLayoutChildAlignment = Align::UpperLeft;
        GridLayout::Constraint gridLayoutConstraint = GridLayout::Constraint::Flexible;
        int gridLayoutConstraintCount = 2;

        void Describe(Fields& fields);
        void ApplyTo(GridLayout& grid) const;
    };

    struct HorizontalLayoutWrapper {
        Margins horizontalLayoutPadding;
        float spacing = 0;
        Align horizontalLayoutChildAlignment = Align::UpperLeft;
        bool childControlWidth = false;
        bool childControlHeight = false;
        bool useChildScaleWidth = false;
        bool useChildScaleHeight = false;
        bool childForceExpandWidth = false;
        bool childForceExpandHeight = false;

        void Describe(Fields& fields);
        void ApplyTo(HorizontalLayout& row) const;
    };

    void Describe(Fields& fields) override;

    // Removes the wrong group now, and sets up the right one in the next frame.
    void RebuildLayoutGroup();
    void OnMobileRefresh() override { RebuildLayoutGroup(); }

protected:
    void OnEnable() override { RebuildLayoutGroup(); }

private:
    template <class Group, class Settings>
    Routine ChangeGroup(Settings settings);

    Ref<SceneObject> mContext;  // when set, must be active for anything to happen
    GridLayoutWrapper mGridLayoutProperties;
    HorizontalLayoutWrapper mHorizontalLayoutProperties;
};
