/*
 * Registers a scroll view whose three drag handlers do nothing.
 */
#include "ui_kit/scrolling/ScrollRectNoDrag.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(ScrollRectNoDrag);
