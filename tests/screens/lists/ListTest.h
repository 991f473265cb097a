/*
 * Fixture for list tests: fill `shelf`, call Open, then reach presenters and items through the
 * screen.
 */
#pragma once

#include "PictureServer.h"
#include "engine/ui/UiTest.h"
#include "screens/framework/binding/ListPresenter.h"
#include "screens/framework/navigation/PresenterScreen.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/library/ShelfBook.h"

// One screen of 1000 x 500, written by the test, whose query "Covers" answers `shelf`.
class ListTest : public testing::Test {
public:
    // Static because the query that returns it is a free function without access to the fixture.
    static inline std::shared_ptr<UIModel> shelf;

protected:
    using Cover = ScreenModel::ShelfBook;

    ListTest();
    ~ListTest() override;

    // `item` is what the template "Item" holds.
    void Open(const std::string& content, const std::string& item = "");
    static std::string Scrolled(const std::string& content, const std::string& view = "");

    static void AddCovers(int count, Vec2 size = {});
    static Cover& GetCover(int row) { return static_cast<Cover&>(*shelf->items.at(std::size_t(row))); }

    template <class T>
    T& Get() const {
        // Dereferenced unchecked: Open must have run and the screen must hold a T.
        return *screen->GetObject().GetBelow<T>();
    }
    SceneObject* FindItem(int row) const;

    PictureServer server;
    Ref<PresenterScreen> screen;

private:
    // Initialised before the constructor's body changes the folder, so it holds the one to go back
    // to.
    const std::string mAssets = Folders::GetAssets();
};
