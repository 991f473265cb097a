/*
 * Keeps a single instance: the first component created installs itself, and one created while it
 * exists destroys its own object.
 */
#include "book_runtime/player/MicrophoneUtils.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(MicrophoneUtils);

void MicrophoneUtils::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Value("microphone", &MicrophoneUtils::GetMicrophone);
}

void MicrophoneUtils::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
}
