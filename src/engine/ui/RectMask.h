#pragma once

#include "scene/Component.h"

// Cuts off all below its object at the edges of its rectangle, for the eye and for pointers. A turned one
// cuts at the upright rectangle around it. Nested canvases with an order of their own, such as what is
// dragged or drops down, are seen whole.
class RectMask final : public Component {};
