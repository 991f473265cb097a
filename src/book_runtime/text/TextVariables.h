#pragma once

#include "text/TextLayout.h"

class Layer;

// How a layer's text looks by its variables: font, size, bold and italic, alignment and line spacing. All
// else is as in `style`.
TextStyle ReadTextStyle(Layer& layer, TextStyle style);
