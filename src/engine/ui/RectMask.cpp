/*
 * Registers the mask, which adds no data to its base.
 */
#include "ui/RectMask.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(RectMask);
