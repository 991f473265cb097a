#pragma once

#include "base/DateTime.h"
#include "data_model/catalogue/Badge.h"
#include "data_model/catalogue/ImageUrlV2.h"

namespace Model {

// A book of the catalogue.
struct Book : DatabaseItem {
    enum class CoverSize { Regular, Tall, Short };

    Text title;
    Record<ImageUrlV2> coverUrls;
    Record<ImageUrlV2> coverTallUrls;
    Record<ImageUrlV2> coverShortUrls;
    int experiencePoints = 0;
    Record<Badge> badges;            // one, in spite of the name
    std::vector<std::string> terms;  // ids of levels, topics, tags, grammar points and genres
    Record<ImageUrlV2> featuredImageUrls;
    Text author;
    int numberOfPages = 0;
    bool isFeatured = false;
    int featuredOrder = 0;
    Text languageId;
    Text illustratorName;
    Text narratorName;
    Text publisherName;
    std::optional<int> episodeNumber;
    Text description;
    std::optional<int> lexileScore;
    Text lrrVersion;     // of the archive
    Text linuxMediaUrl;  // other link of the archive
    Text learningMaterialLink;
    std::optional<float> narrationTime;  // seconds
    Text type;
    std::optional<int> minAge;
    std::optional<int> maxAge;
    std::optional<int> wordCount;
    std::optional<DateTime> publishedAt;
    Text wordListJsonUrl;
    Text wordListVersion;
    Text mediaUrl;  // direct link of the archive
    Text featuredBookId;
    std::vector<std::string> relatedBookIds;
    Text soundTrackUrl;
    std::optional<bool> isFree;
    mutable std::optional<CoverSize> customSize;  // of its tile in the library; lasts until the program ends
    bool isSample = false;

    void Describe(Fields& f) override;

    float GetNarrationTime() const { return narrationTime.value_or(0); }
    int GetWordCount() const { return wordCount.value_or(0); }
};

}  // namespace Model
