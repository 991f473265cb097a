#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// A question that is often asked, with its answer.
struct Faq : DatabaseItem {
    Text question;
    Text answer;
    Text category;

    void Describe(Fields& f) override {
        DatabaseItem::Describe(f);
        f("question", question)("answer", answer)("category", category);
    }
};

}  // namespace Model
