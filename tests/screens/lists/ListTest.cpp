/*
 * Turns the markup of a test into files, loads them as a scene and loads the screen in it, while
 * the query "Covers" answers with the shared shelf. The constructor supplies a new shelf and its
 * own asset folder; the destructor clears the scene and templates before the old folder returns.
 */
#include "ListTest.h"

namespace Query {

static std::shared_ptr<UIModel> Covers() { return ListTest::shelf; }
REGISTER_QUERY(Covers, ScreenModel::ShelfBook);

}  // namespace Query

ListTest::ListTest() {
    Device::Get().SetScreen({1000, 500});
    Folders::SetAssets(Folders::GetData() + "/assets");
    shelf = std::make_shared<UIModel>();
}

ListTest::~ListTest() {
    Scene::Clear();
    Template::ForgetAll();
    Folders::SetAssets(mAssets);
}

void ListTest::Open(const std::string& content, const std::string& item) {
    // A test may call Open several times with different items, and a template remembered from
    // before would hide the new file.
    Template::ForgetAll();
    Files::Write(Folders::FindAsset("templates/Item.xml"), "<object name='Item'>" + item + "</object>");
    Files::Write(Folders::FindAsset("scenes/test.xml"),
                 "<scene><object name='Services'><PresenterSourceManager/><LazyLoader/></object>"
                 "<object name='Screen'><Canvas/><PresenterScreen/>" +
                     content + "</object></scene>");
    Scene::Load("test");
    FrameLoop::RunFrame(0);
    // Root 0 is "Services" and root 1 is "Screen", so this depends on their order in the text
    // above.
    screen = Scene::GetRoots().at(1)->Get<PresenterScreen>();
    screen->Load(nullptr);
}

std::string ListTest::Scrolled(const std::string& content, const std::string& view) {
    return "<object name='View' anchor='0 0 1 1'><ScrollView content='Content'/>" + view + content +
           "</object>";
}

void ListTest::AddCovers(int count, Vec2 size) {
    for (int i = 0; i < count; ++i) {
        Cover& cover = shelf->AddItem<Cover>();
        cover.customCoverWidth = size.x;
        cover.customCoverHeight = size.y;
    }
}

// Compares row numbers, not positions, because lists that reuse items hold them in another order.
// Gives null for a row that has no item.
SceneObject* ListTest::FindItem(int row) const {
    for (const auto& item : Get<ListPresenter>().childPresenters) {
        if (item->GetRow() == row) return &item->GetObject();
    }
    return nullptr;
}
