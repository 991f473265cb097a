#pragma once

#include "data_model/catalogue/ImageUrlV2.h"

namespace Model {

// Books to be read one after another for a badge.
struct BookPlaylists : DatabaseItem {
    Text title;
    Text description;
    Record<ImageUrlV2> coverUrls;
    Record<ImageUrlV2> coverTallUrls;
    Record<ImageUrlV2> coverShortUrls;
    std::vector<std::string> books;  // ids
    Record<ImageUrlV2> featuredImageUrls;
    Record<ImageUrlV2> featuredTopImageUrls;
    bool compTestGeneration = false;  // a comprehension test is made of it
    Text badgeId;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("title", title)("description", description)("coverUrls", coverUrls);
        f("coverTallUrls", coverTallUrls)("coverShortUrls", coverShortUrls)("books", books);
        f("featuredImageUrls", featuredImageUrls)("featuredTopImageUrls", featuredTopImageUrls);
        f("compTestGeneration", compTestGeneration)("badgeId", badgeId);
    }
};

}  // namespace Model
