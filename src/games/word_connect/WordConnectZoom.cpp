/*
 * Offers HideWhenFinished as a named operation, by which the closing clip switches off the object
 * it has played on.
 */
#include "games/word_connect/WordConnectZoom.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(WordConnectZoom);

void WordConnectZoom::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Operation("HideWhenFinished", &WordConnectZoom::HideWhenFinished);
}

void WordConnectZoom::HideWhenFinished() { GetObject().SetActive(false); }
