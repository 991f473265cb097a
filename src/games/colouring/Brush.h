#pragma once

#include "base/Color.h"
#include "draw/Texture.h"

// Paint for a picture of which there is an untouched copy: the colour is multiplied with what was drawn
// there, so lines stay dark and earlier paint is replaced. What is transparent stays as it is.
namespace Brush {

// The brush's alpha is its shape, and its colours tint the paint. The centre counts from the lower left
// corner.
void Stamp(const Texture& brush, Vec2 center, Color color, const Texture& untouched, Texture& picture);
void Fill(Color color, const Texture& untouched, Texture& picture);

}  // namespace Brush
