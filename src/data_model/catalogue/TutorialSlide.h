/*
 * Holds the texts and the picture of one tutorial slide; the picture is null until it is set.
 */
#pragma once

#include "data_model/catalogue/ImageUrl.h"

namespace Model {

struct TutorialSlide : DatabaseItem {
    Text title;
    Text description;
    Record<ImageUrl> imageUrls;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("title", title)("description", description)("imageUrls", imageUrls);
    }
};

}  // namespace Model
