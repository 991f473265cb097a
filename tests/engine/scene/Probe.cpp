/*
 * Registers Probe, so that scene files can use it as an element.
 */
#include "Probe.h"

#include "scene/ComponentType.h"

REGISTER_COMPONENT(Probe);
