#pragma once

#include "screens/framework/lists/RecyclingListPresenter.h"

// A masonry of covers. Each row gives its size as "customCoverWidth" and "customCoverHeight".
class FlexListPresenter : public RecyclingListPresenter {
public:
    float defaultWidth = 0;  // for rows that give none
    float defaultHeight = 0;
    float titleHeight = 0;  // of what stands below each cover
    int minColumns = 0;     // where fewer would fit, the covers shrink

    void Describe(Fields& f) override;

protected:
    ListPlaces MakePlaces(float breadth) const override;
    Ref<RecyclingListPresenter>& GetLastGenerated() const override;
};
