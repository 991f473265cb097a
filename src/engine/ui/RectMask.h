#pragma once

#include "scene/Component.h"

// Cuts off all below its object at the edges of its rectangle, for the eye and for pointers. A turned one
// cuts at the upright rectangle around it.
class RectMask final : public Component {};
