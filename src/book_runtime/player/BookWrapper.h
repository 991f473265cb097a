#pragma once

#include <memory>
#include <string>

#include "book_runtime/document/BookDocument.h"
#include "book_runtime/player/PageTurner.h"
#include "scene/Component.h"
#include "scene/Template.h"

// Makes the pages of the open book and hands them to the page turner.
class BookWrapper : public Component {
public:
    void Describe(Fields& fields) override;

    void Init(const Template& aPagePrefab, float aDefaultWidth, float aHeight, float aScale);
    Page* GoToPage(std::shared_ptr<Xml::Page> aCurrentPageData, PageTurner::TurnDirection aDirection,
                   const std::string& aCurrentBookId, int aPageNumber);
    bool IsLoaded() const { return mPageTurner && mPageTurner->IsLoaded(); }

protected:
    void OnCreate() override;

private:
    Ref<SceneObject> mHideableObjects;  // where a new page loads, active but out of sight
    Ref<Page> mPreviousPage;
    Ref<PageTurner> mPageTurner;
    Template mPagePrefab;
};
