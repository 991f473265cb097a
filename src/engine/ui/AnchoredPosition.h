#pragma once

#include "ui/RectTransform.h"

// Move a rectangle along one axis.
inline void SetAnchoredX(RectTransform& rect, float x) {
    rect.SetAnchoredPosition({x, rect.GetAnchoredPosition().y});
}
inline void SetAnchoredY(RectTransform& rect, float y) {
    rect.SetAnchoredPosition({rect.GetAnchoredPosition().x, y});
}
