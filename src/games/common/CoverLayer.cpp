/*
 * Lays a part of a game over a layer of the page. CoverLayer makes the part a child of the layer
 * and ties its edges to the layer's edges. FitOnLayer is for a part placed that way: it lowers the
 * scale and enlarges the layout area in the same measure until the content's minimum size fits.
 */
#include "games/common/CoverLayer.h"

#include "book_runtime/layers/Layer.h"
#include "games/common/ShrinkUntil.h"
#include "scene/SceneObject.h"
#include "ui/Layout.h"
#include "ui/LayoutElement.h"
#include "ui/RectTransform.h"

void CoverLayer(SceneObject& aPart, const Layer& aLayer) {
    auto* element = aPart.Get<LayoutElement>();
    if (!element) element = &aPart.Add<LayoutElement>();
    element->SetIgnoringLayout(true);  // of a button's caption
    aPart.SetParent(aLayer.GetObject(), false);
    RectTransform& rect = aPart.GetRect();
    rect.SetRotation(0);
    rect.SetScale({1, 1});
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetOffsets({0, 0}, {0, 0});
}

void FitOnLayer(SceneObject& aPart) {
    RectTransform& rect = aPart.GetRect();
    const Vec2 room = aPart.GetParent()->GetRect().GetSize();
    ShrinkUntil([&](float scale) {
        // The scaled part still covers the layer: for a room 190 wide and a scale of 0.95 the size
        // is 200, the delta 10, and 200 * 0.95 is 190 again.
        const Vec2 size = room / scale;
        rect.SetScale({scale, scale});
        rect.SetSizeDelta(size - room);
        return Layout::GetNeed(rect, Axis::X).minimum <= size.x &&
               Layout::GetNeed(rect, Axis::Y).minimum <= size.y;
    });
}
