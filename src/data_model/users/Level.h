/*
 * Adds a taxonomy id, title and images to a stored item, and describes them after the base's
 * fields.
 */
#pragma once

#include "data_model/catalogue/ImageUrl.h"

namespace Model {

// A reading level.
struct Level : DatabaseItem {
    Text taxonomyId;
    Text title;
    Record<ImageUrl> imageUrls;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("taxonomyId", taxonomyId)("title", title)("imageUrls", imageUrls);
    }
};

}  // namespace Model
