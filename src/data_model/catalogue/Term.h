#pragma once

#include "data_model/catalogue/ImageUrl.h"

namespace Model {

// One entry of a taxonomy: a level, topic, tag, grammar point, genre or language level.
struct Term : DatabaseItem {
    Text title;
    Text taxonomyId;
    Record<ImageUrl> imageUrls;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("title", title)("taxonomyId", taxonomyId)("imageUrls", imageUrls);
    }
};

}  // namespace Model
