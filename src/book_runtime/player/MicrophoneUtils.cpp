#include "book_runtime/player/MicrophoneUtils.h"

#include "scene/ComponentType.h"
#include "scene/SceneObject.h"

REGISTER_COMPONENT(MicrophoneUtils);

void MicrophoneUtils::OnCreate() {
    if (Instance) return GetObject().Destroy();
    Instance = this;
}
