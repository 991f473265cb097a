#pragma once

#include "book_runtime/layers/Layer.h"

// Whether both show the same word, so that a child can't tell one from the other.
inline bool ReadsLike(Layer& aWord, Layer& aOther) {
    const auto isPicture = [](const Layer& layer) { return layer.GetType() == Layer::LayerType::Image; };
    const std::string text = aWord.GetText();
    return !text.empty() && text == aOther.GetText() && !isPicture(aWord) && !isPicture(aOther);
}
