/*
 * Lists the values of a catalogue book for whatever `Fields` is passed in: the inherited id, then
 * the book's own members, then two values that getters work out. `Fields` receives the string and
 * not the C++ name, so a renamed member can keep its string.
 */
#include "data_model/catalogue/Book.h"

namespace Model {

// A new member must be added here by hand. `customSize` is left out, as it lasts only until the
// program ends.
void Book::Describe(Fields& f) {
    DatabaseItem::Describe(f);
    f("title", title)("coverUrls", coverUrls)("coverTallUrls", coverTallUrls);
    f("coverShortUrls", coverShortUrls)("experiencePoints", experiencePoints)("badges", badges);
    f("terms", terms)("featuredImageUrls", featuredImageUrls)("author", author);
    f("numberOfPages", numberOfPages)("isFeatured", isFeatured)("featuredOrder", featuredOrder);
    f("languageId", languageId)("illustratorName", illustratorName)("narratorName", narratorName);
    f("publisherName", publisherName)("episodeNumber", episodeNumber)("description", description);
    f("lexileScore", lexileScore)("lrrVersion", lrrVersion)("linuxMediaUrl", linuxMediaUrl);
    f("learningMaterialLink", learningMaterialLink)("narrationTime", narrationTime)("type", type);
    f("minAge", minAge)("maxAge", maxAge)("wordCount", wordCount)("publishedAt", publishedAt);
    f("wordListJsonUrl", wordListJsonUrl)("wordListVersion", wordListVersion)("mediaUrl", mediaUrl);
    f("featuredBookId", featuredBookId)("relatedBookIds", relatedBookIds);
    f("soundTrackUrl", soundTrackUrl)("isFree", isFree)("isSample", isSample);
    // These differ from the members above in the capital letter, and give 0 where the member is
    // absent.
    f.Value("NarrationTime", &Book::GetNarrationTime).Value("WordCount", &Book::GetWordCount);
}

}  // namespace Model
