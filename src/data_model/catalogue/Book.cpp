#include "data_model/catalogue/Book.h"

#include "data_model/TolerantJson.h"

namespace Model {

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
    f("minAge", minAge)("maxAge", maxAge)("wordCount", wordCount);
    f.Property("publishedAt", &Book::WritePublishedAt, &Book::ReadPublishedAt);
    f("wordListJsonUrl", wordListJsonUrl)("wordListVersion", wordListVersion)("mediaUrl", mediaUrl);
    f("featuredBookId", featuredBookId)("relatedBookIds", relatedBookIds);
    f("soundTrackUrl", soundTrackUrl)("isFree", isFree)("isSample", isSample);
    f.Value("NarrationTime", &Book::GetNarrationTime).Value("WordCount", &Book::GetWordCount);
}

std::optional<JsonText> Book::WritePublishedAt() const {
    return publishedAt ? std::optional(JsonText{Json::Write(*publishedAt)}) : std::nullopt;
}

void Book::ReadPublishedAt(const std::optional<JsonText>& json) {
    publishedAt = json ? DateTimeJsonConverter(*json) : std::nullopt;
}

}  // namespace Model
