#pragma once

#include "scene/Component.h"
#include "scene/Template.h"

class ListItemPresenter;
class ListPresenter;
class ScrollSnap;

// Lets a `ScrollSnap` go on by itself while the user leaves it alone, and makes the items of a list its
// panels, with an indicator for each.
class Slideshow : public Component {
public:
    void Describe(Fields& fields) override;

    void ShowNext();
    void ShowPrev();
    void AutoSwitch() { ShowNext(); }
    void ResetAutoSwitch();
    void OnInteractStart() { mUserOverride = true; }
    void OnInteractEnd();

    void OnItemListRefreshed();
    void ResizeContent();  // to the height of the viewport

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void MatchIndicators(std::size_t aCount);
    int ChooseFirstPanel(const std::vector<ListItemPresenter*>& aItems) const;

    Ref<ScrollSnap> mScrollSnap;  // that of its own object unless set
    Ref<ListPresenter> mItemListPresenter;
    bool mResizeContentOnEnable = false;
    Ref<SceneObject> mIndicatorRoot;
    Template mIndicatorTemplate;
    bool mAutoSwitch = true;
    float mSwitchTime = 5;
    bool mIsAvatarSlideshow = false;  // begins with a neighbour on either side

    std::vector<Ref<SceneObject>> mIndicators;
    bool mUserOverride = false;
    double mTimer = 0;  // when it goes on
};
