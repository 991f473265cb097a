#pragma once

#include "book_runtime/layers/Layer.h"

class CardLayer : public Layer {
public:
    void FlipCard();
};
