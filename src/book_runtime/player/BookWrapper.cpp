/*
 * Opens a page by copying the page template, loading the page's data into the copy and giving it
 * to the page turner together with the picture to show meanwhile. Init must come before the first
 * GoToPage, because it supplies the template.
 */
#include "book_runtime/player/BookWrapper.h"

#include "book_runtime/game_base/Game.h"
#include "book_runtime/player/Page.h"
#include "book_runtime/player/ResourceHandler.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(BookWrapper);

void BookWrapper::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("hideableObjects", mHideableObjects);
    fields.Value("isLoaded", &BookWrapper::IsLoaded);
}

void BookWrapper::OnCreate() { mPageTurner = GetObject().Get<PageTurner>(); }

void BookWrapper::Init(const Template& aPagePrefab, float aDefaultWidth, float aHeight, float) {
    mPagePrefab = aPagePrefab;
    // Covers the case that OnCreate has not yet found the turner.
    if (!mPageTurner) mPageTurner = GetObject().Get<PageTurner>();
    mPageTurner->SetLoadingScreens({aDefaultWidth, aHeight});
}

Page* BookWrapper::GoToPage(std::shared_ptr<Xml::Page> aCurrentPageData, PageTurner::TurnDirection aDirection,
                            const std::string& aCurrentBookId, int aPageNumber) {
    // For the first page there is nothing to leave, so no page turn is announced either.
    if (mPreviousPage) {
        mPreviousPage->Leave();
        ResourceHandler::Instance->BeginPageTurn();
    }
    SceneObject& object = SceneObject::Copy(mPagePrefab, mHideableObjects.Get());
    object.SetName("Page " + aCurrentPageData->name);
    Page* page = object.Get<Page>();
    page->Load(aCurrentPageData, aCurrentBookId, aPageNumber);

    PageTurner::LoadingImage image;
    image.guid = aCurrentPageData->loadingscreen;
    // A page without layers keeps the default size and position.
    if (!aCurrentPageData->layers.empty()) {
        image.size = aCurrentPageData->layers.front()->size;
        image.position = aCurrentPageData->layers.front()->position.GetXY();
    }
    // Must follow Load, which creates the game. The game's picture replaces the guid and adds a
    // width to calculate from, but the position stays that of the first layer.
    if (const Game* game = page->GetGame(); game && game->HasCustomLoadingScreen()) {
        image.guid = game->GetCustomLoadingScreenResource();
        image.calculatedWidth = game->GetCustomLoadingScreenWidth();
    }
    mPageTurner->TurnToPage(page, aDirection, image);
    mPreviousPage = page;
    return page;
}
