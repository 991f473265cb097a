#pragma once

#include "scene/Component.h"
#include "ui_kit/scrolling/ScrollRectEx.h"

// A row of covers that two arrows page through. They are shown only when the row is long enough.
class Carousel : public Component {
public:
    Ref<SceneObject> slideLeftButton;
    Ref<SceneObject> slideRightButton;
    Ref<ScrollRectEx> scrollRect;
    bool isCommonUseCase = false;  // else it holds the favourites, and counts them itself
    int carouselsBooksCount = 1;
    int booksPerPage = 6;
    float scrollSpeed = 2;  // pages a second
    // The share of the row that must be wider than its place before arrows are needed.
    float mobileCorrectionMultiplier = 0.48f;
    float tabletCorrectionMultiplier = 0.55f;

    void Describe(Fields& f) override;

    // After the number of books has changed.
    void Setup();
    void InitCleanup() { StopRoutines(); }

    void OnLeftSliderClicked() { Slide(-1); }
    void OnRightSliderClicked() { Slide(1); }
    void ScrollRectOnMouseDrag() { StopRoutines(); }

protected:
    void OnCreate() override;
    void OnEnable() override { Setup(); }
    void OnFrame() override;

private:
    int CountBooks() const;
    float GetSliderStep() const;  // one page, as a share of the way
    float GetContentWidth() const;
    float GetVisibleWidth() const;
    bool NeedsArrows() const;
    void Slide(float direction);
    Routine ScrollTo(float target);

    int mPagesCount = 1;
};
