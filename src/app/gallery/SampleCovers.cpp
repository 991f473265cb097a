// Queries for the gallery's page of lists.

#include "api/engine/SettingsFile.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/layout/Mobile.h"
#include "screens/models/library/ShelfBook.h"

namespace {

// What the settings named "gallery" hold. `covers` is put directly before a book's `folder`, with
// nothing between them, so it has to bring its own closing slash.
struct GallerySettings {
    struct Book {
        std::string title;
        std::string folder;
        void Describe(Fields& f) { f("title", title)("folder", folder); }
    };

    std::string covers;
    std::vector<Book> books;
    void Describe(Fields& f) { f("covers", covers)("books", books); }
};

void AddTiles(UIModel& shelf, std::size_t count) {
    constexpr std::pair<const char*, float> shapes[] = {
        {"square", 1}, {"tall", 1.22f}, {"short", 0.78f}, {"square", 1}};
    const auto settings = ReadSettings<GallerySettings>("gallery");
    // An empty list of books ends the loop before the remainder below would divide by zero; the
    // shelf then stays empty.
    for (std::size_t i = 0; i < count && !settings.books.empty(); ++i) {
        const auto& book = settings.books[i % settings.books.size()];
        // Books and shapes go round independently, so a book changes its shape from round to round
        // unless the number of books is a multiple of four.
        const auto& [shape, height] = shapes[i % std::size(shapes)];
        auto& tile = shelf.AddItem<ScreenModel::ShelfBook>();
        tile.title = book.title;
        tile.coverImage.url = settings.covers + book.folder + "-" + shape + "-medium.png";
        tile.customCoverWidth = Mobile::IsMobile() ? 500 : 400;
        // The height follows from the width: a tall cover is 500 * 1.22 = 610 on mobile and 488
        // elsewhere.
        tile.customCoverHeight = tile.originalCoverHeight = tile.customCoverWidth * height;
        // Tiles 0, 7 and 14 are new, 2, 9 and 16 read; no tile is both.
        tile.hasNewSign = i % 7 == 0;
        tile.hasReadSign = i % 7 == 2;
    }
}

}  // namespace

namespace Query {

static std::shared_ptr<UIModel> SampleCovers() {
    auto shelf = std::make_shared<UIModel>();
    AddTiles(*shelf, 203);
    return shelf;
}
REGISTER_QUERY(SampleCovers, ScreenModel::ShelfBook);

static std::shared_ptr<UIModel> SampleShelves() {
    auto shelves = std::make_shared<UIModel>();
    // A shelf with many tiles and one with just two, each a model of its own inside the outer one.
    for (const std::size_t count : {30u, 2u}) AddTiles(shelves->AddItem<UIModel>(), count);
    return shelves;
}
REGISTER_QUERY(SampleShelves, UIModel, ScreenModel::ShelfBook);

}  // namespace Query
