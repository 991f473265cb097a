#include "book_runtime/layers/CardLayer.h"

void CardLayer::FlipCard() {}
