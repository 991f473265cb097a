#pragma once

#include "data_model/catalogue/ImageUrl.h"

namespace Model {

// A picture that users can choose for themselves.
struct Avatar : DatabaseItem {
    Record<ImageUrl> mediaUrls;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("mediaUrls", mediaUrls);
    }
};

}  // namespace Model
