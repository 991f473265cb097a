/*
 * Holds a series of the catalogue, with its texts, its pictures and the ids of its books. The
 * books themselves are not held, so their records have to be found by id.
 */
#pragma once

#include "data_model/catalogue/ImageUrl.h"

namespace Model {

// Books that belong together, in reading order.
struct BookSeries : DatabaseItem {
    Text title;
    Text description;
    // Null until it is set, like the other pictures here.
    Record<ImageUrl> coverUrls;
    Record<ImageUrl> coverTallUrls;
    Record<ImageUrl> coverShortUrls;
    std::vector<std::string> books;  // ids
    Record<ImageUrl> featuredImageUrls;

    void Describe(Fields& f) override {
        // Adds the id, which the lines below don't name.
        DatabaseItem::Describe(f);
        f("title", title)("description", description)("coverUrls", coverUrls);
        f("coverTallUrls", coverTallUrls)("coverShortUrls", coverShortUrls)("books", books);
        f("featuredImageUrls", featuredImageUrls);
    }
};

}  // namespace Model
