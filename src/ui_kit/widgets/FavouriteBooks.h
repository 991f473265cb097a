#pragma once

#include "scene/Component.h"

// Shows the favourites anew when a book has been taken out of them.
class FavouriteBooks : public Component {
public:
    void Describe(Fields& fields) override;

    void FavBookCarouselOnUnfavourite() { ManageInstanceSwap(); }
    void ManageInstanceSwap();
};
