#pragma once

#include "base/Geometry.h"
#include "base/Ref.h"

class SceneObject;

// What handlers are told of the one pointer. Positions are screen pixels.
struct PointerEvent {
    Vec2 position;
    Vec2 delta;  // since the last event
    Vec2 pressPosition;
    Ref<SceneObject> hit;      // topmost object under the pointer now
    Ref<SceneObject> pressed;  // that took the down
    Ref<SceneObject> dragged;  // that takes the drag
    Vec2 scroll;               // wheel steps; right and up are positive
    bool isDragging = false;
};

// Implemented by components. An event goes to every enabled handler of its kind on the nearest object, from
// the hit upwards, that has one.
struct IPointerDownHandler {
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};
// Told to the object that took the down: on release, or with the pointer still down, when another object
// takes the drag or the press has only stopped a list.
struct IPointerUpHandler {
    virtual ~IPointerUpHandler() = default;
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};
struct IPointerClickHandler {
    virtual ~IPointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};
// Enter and exit go to the hit and to all objects above it, whoever took the down.
struct IPointerEnterHandler {
    virtual ~IPointerEnterHandler() = default;
    virtual void OnPointerEnter(const PointerEvent& event) = 0;
};
struct IPointerExitHandler {
    virtual ~IPointerExitHandler() = default;
    virtual void OnPointerExit(const PointerEvent& event) = 0;
};
struct IBeginDragHandler {
    virtual ~IBeginDragHandler() = default;
    virtual void OnBeginDrag(const PointerEvent& event) = 0;
};
struct IDragHandler {
    virtual ~IDragHandler() = default;
    virtual void OnDrag(const PointerEvent& event) = 0;
};
struct IEndDragHandler {
    virtual ~IEndDragHandler() = default;
    virtual void OnEndDrag(const PointerEvent& event) = 0;
};
struct IScrollHandler {
    virtual ~IScrollHandler() = default;
    virtual void OnScroll(const PointerEvent& event) = 0;
};
