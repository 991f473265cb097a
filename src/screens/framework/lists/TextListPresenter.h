#pragma once

#include "screens/framework/lists/LazyListPresenter.h"

// One column of cells. One whose text doesn't fit even in its smallest letters is as high as the text needs.
class TextListPresenter : public LazyListPresenter {
public:
    std::string text;  // the object in the item that shows it

    void Describe(Fields& f) override;

protected:
    int PrepareRows(const UIModel::Items& rows) override;
    ListPlaces MakePlaces(float breadth) const override;
};
