/*
 * Writes the version into the text beside it on enabling; an object without one is left alone.
 */
#include "ui_kit/widgets/DisplayVersion.h"

#include "program/ProgramVersion.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "text/Text.h"

REGISTER_COMPONENT(DisplayVersion);

void DisplayVersion::OnEnable() {
    if (auto* text = GetObject().Get<Text>()) text->SetText(programVersion);
}
