/*
 * Checks how catalogue records are read from JSON and written back, how picture links are put
 * together and when two records count as equal. Computed members are written along with the stored
 * ones but never taken from the input, which keeps a second round of reading and writing stable.
 */
#include <gtest/gtest.h>

#include "base/Json.h"
#include "data_model/catalogue/Book.h"
#include "data_model/catalogue/Faq.h"
#include "data_model/children/SpecialBook.h"
#include "data_model/results/BookReadingData.h"

namespace {

TEST(Book, KeepsWhatTheServerSaysAndAddsComputedMembers) {
    const auto book = Json::Read<Model::Book>(R"({
        "id": 12, "title": "Number Nine", "terms": [3, "7"], "narrationTime": 90.5, "wordCount": null,
        "WordCount": 99, "customSize": 2, "publishedAt": "2024-05-01T10:00:00Z", "shelf": {"unknown": []},
        "coverUrls": {"url": "pics/cover", "versions": {"optimal": "_m"}, "extension": "png", "optimal": "no"}
    })");
    EXPECT_EQ(book.id, "12");
    // Ids may come as numbers or as strings and are kept as strings.
    EXPECT_EQ(book.terms, (std::vector<std::string>{"3", "7"}));
    EXPECT_FALSE(book.author);
    // The size is local to the program: it is not read here, nor written below when it is set.
    EXPECT_FALSE(book.customSize);
    // The link is the address, the suffix of the version, a dot and the extension; the "optimal"
    // that the server sent is ignored.
    EXPECT_EQ(book.coverUrls->GetOptimal(), "pics/cover_m.png");
    EXPECT_EQ(book.coverUrls->GetOriginal(), "");

    Model::Book sized = book;
    sized.customSize = Model::Book::CoverSize::Tall;
    const std::string text = Json::Write(sized, {.hasNulls = false});
    EXPECT_EQ(
        text,
        R"({"id":"12","title":"Number Nine","coverUrls":{"url":"pics/cover","versions":{"optimal":"_m"},)"
        R"("extension":"png","original":"","optimal":"pics/cover_m.png","original_xl":"","original_m":"",)"
        R"("original_s":"","landscape_m":""},"experiencePoints":0,"terms":["3","7"],"numberOfPages":0,)"
        R"("isFeatured":false,"featuredOrder":0,"narrationTime":90.5,"publishedAt":"2024-05-01T10:00:00Z",)"
        R"("relatedBookIds":[],"isSample":false,"NarrationTime":90.5,"WordCount":0})");
    // Reading the computed members back must not change them or the stored ones.
    EXPECT_EQ(Json::Write(Json::Read<Model::Book>(text), {.hasNulls = false}), text);
}

TEST(ImageUrlV2, HasNoLinkWithoutAddressOrEnding) {
    // The first two pictures have no usable address, the others neither a suffix nor an extension.
    const char* const pictures[] = {
        R"({"versions": {"optimal": "_m"}, "extension": "png"})",
        R"({"url": "", "versions": {"optimal": "_m"}})",
        R"({"url": "a"})",
        R"({"url": "a", "versions": {"optimal": ""}})",
    };
    for (const char* picture : pictures) {
        EXPECT_EQ(Json::Read<Model::ImageUrlV2>(picture).GetOptimal(), "") << picture;
    }
}

TEST(DatabaseItem, EqualsByItsIdAndKind) {
    Model::Book nameless, five;
    five.id = "5";
    Model::Faq faq;
    faq.id = "5";
    // A record without an id accepts even another kind, while one with an id needs both the kind
    // and the id to match.
    EXPECT_TRUE(nameless.Equals(faq));
    EXPECT_FALSE(five.Equals(faq));
    EXPECT_TRUE(five.Equals(Model::Book(five)));
    EXPECT_FALSE(five.Equals(nameless));

    Model::SpecialBook mine, yours;
    mine.userId = "1", yours.userId = "2";
    // Neither has an id, but special books also differ by their user.
    EXPECT_FALSE(mine.Equals(yours));

    Model::BookReadingData first, second;
    first.bookId = "1", second.bookId = "2";
    // Different books don't matter as long as both readings lack an id; a single id sets them
    // apart.
    EXPECT_TRUE(first.Equals(second));
    first.id = "7";
    EXPECT_FALSE(first.Equals(second));
}

}  // namespace
