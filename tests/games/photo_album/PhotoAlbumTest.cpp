/*
 * Opens a photo album by its cover and checks which photos remain after taps, with and without a
 * fixed order. The album has no win to reach: leaving it reports Fail.
 */
#include "games/common/GameTest.h"

namespace {

class PhotoAlbumTest : public GameTest {
protected:
    // `settings` follows the list of items, so it must be empty or begin with a comma. The name
    // "lost" has no layer and must not disturb the others.
    void OpenAlbum(const std::string& settings) {
        OpenGame("photo_album",
                 R"({"layertoggle": "cover", "items": ["a", "b", "lost", "c"])" + settings + "}",
                 WritePictures({"cover", "a", "b", "c"}));
        Tap("cover");
    }
    // Those that can be seen.
    static std::string GetPhotos() {
        std::string photos;
        for (const char* photo : {"a", "b", "c"}) photos += Get(photo).IsActive() ? photo : "";
        return photos;
    }
};

TEST_F(PhotoAlbumTest, ShowsAllPhotosAgainAfterTheLast) {
    OpenAlbum("");
    EXPECT_EQ(GetPhotos(), "abc");
    Tap("c");
    Tap("a");
    EXPECT_EQ(GetPhotos(), "b");
    Tap("b");
    EXPECT_EQ(GetPhotos(), "abc");
    Tap("cover");
    EXPECT_EQ(GetPhotos(), "");
    Book::Instance->ShowNextPage();
    Run(1);
    EXPECT_EQ(results, std::vector<std::string>{"photo_album : Fail"});
}

TEST_F(PhotoAlbumTest, CanKeepItsOrder) {
    OpenAlbum(R"(, "useorder": true)");
    Page& page = *Book::Instance->GetCurrentPage();
    page.Pause();
    // A pause must leave the open album as it was, with its photos showing.
    page.Resume();
    // It isn't this photo's turn: "a" comes first. The same holds for "c" below, until "b" is
    // gone.
    Tap("b");
    EXPECT_EQ(GetPhotos(), "abc");
    Tap("a");
    Tap("c");
    Tap("b");
    EXPECT_EQ(GetPhotos(), "c");
}

}  // namespace
