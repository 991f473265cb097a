#pragma once

#include <string_view>

class SceneObject;

// The template `Stars`: five stars, each with an image "Full" that is filled from the left.
namespace StarRow {

void Show(const SceneObject& row, float stars);
// An average as stars, to the nearest half; 0 for a text that is no number.
float Round(std::string_view average);

}  // namespace StarRow
