#pragma once

#include "scene/Component.h"

// Says which of the device's microphones the voice games record from.
class MicrophoneUtils : public Component {
public:
    static inline Ref<MicrophoneUtils> Instance;

    // Whether the games that record may listen. Each book that has one finds that out before its first page.
    static inline bool isMicrophoneEnabledAndUsable = true;

    static int GetActiveMicrophoneIndex() { return Instance ? Instance->GetMicrophoneIndex() : 0; }
    virtual int GetMicrophoneIndex() { return 0; }

protected:
    void OnCreate() override;
};
