#pragma once

#include <optional>

#include "scene/Component.h"

// Gives the library's content, when it is shown again, the rectangle that it had when it was hidden.
class LibraryContentManager : public Component {
public:
    void ApplyWrappedRectTransform();

protected:
    void OnEnable() override { ApplyWrappedRectTransform(); }
    void OnDisable() override;

private:
    struct RectTransformWrapper {
        Vec2 anchorMin;
        Vec2 anchorMax;
        Vec2 pivot;
        Vec2 anchoredPosition;
        Vec2 localScale;
        float localRotation = 0;
        Vec2 sizeDelta;
    };

    std::optional<RectTransformWrapper> mRtWrapper;
};
