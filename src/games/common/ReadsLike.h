#pragma once

#include "book_runtime/layers/Layer.h"

// Whether both show the same word, so that a child can't tell one from the other.
inline bool ReadsLike(Layer& aWord, Layer& aOther) {
    const std::string text = aWord.GetText();
    return !text.empty() && text == aOther.GetText();
}
