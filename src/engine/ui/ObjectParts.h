#pragma once

#include <vector>

class Canvas;
class CanvasGroup;
class Graphic;
class LayoutElement;
class LayoutGroup;
class RectMask;
class SceneObject;
class SizeFitter;
struct ILayoutContent;

// What drawing and layout look for on an object. All but the canvas are switched on.
struct ObjectParts {
    explicit ObjectParts(const SceneObject& object);
    bool operator==(const ObjectParts&) const = default;

    Canvas* canvas = nullptr;
    CanvasGroup* group = nullptr;
    RectMask* mask = nullptr;
    LayoutGroup* layout = nullptr;
    SizeFitter* fitter = nullptr;
    LayoutElement* element = nullptr;
    std::vector<Graphic*> graphics;
    std::vector<ILayoutContent*> contents;
};
