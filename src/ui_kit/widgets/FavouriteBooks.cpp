/*
 * Runs the favourites query again and then has the active screen refresh itself, set off by an
 * operation that is registered by name.
 */
#include "ui_kit/widgets/FavouriteBooks.h"

#include "scene/ComponentType.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/PresenterSourceManager.h"

REGISTER_COMPONENT(FavouriteBooks);

void FavouriteBooks::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Operation("FavBookCarouselOnUnfavourite", &FavouriteBooks::FavBookCarouselOnUnfavourite);
}

void FavouriteBooks::ManageInstanceSwap() {
    PresenterSourceManager::RunQuery("ShelfFavourites");
    // Without an active screen the query has still been run, and only the refresh is left out.
    if (PresenterScreen* screen = PresenterNavigator::GetActivePresenterScreen()) screen->UIRefresh();
}
