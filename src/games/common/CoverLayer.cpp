#include "games/common/CoverLayer.h"

#include "book_runtime/layers/Layer.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

void CoverLayer(SceneObject& aPart, const Layer& aLayer) {
    aPart.SetParent(aLayer.GetObject(), false);
    RectTransform& rect = aPart.GetRect();
    rect.SetRotation(0);
    rect.SetScale({1, 1});
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetOffsets({0, 0}, {0, 0});
}
