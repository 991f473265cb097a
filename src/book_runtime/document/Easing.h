#pragma once

// The curves between two animation keys; `u` runs from 0 to 1.
namespace Xml::Easing {

float EaseInOut(float u);
float EaseIn(float u);   // fast at first
float EaseOut(float u);  // slow at first
float Bounce(float u);
float Spring(float from, float to, float u);  // overshoots

}  // namespace Xml::Easing
