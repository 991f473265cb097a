#pragma once

#include "scene/Component.h"

// Says which of the device's microphones the voice games record from.
class MicrophoneUtils : public Component {
public:
    static inline Ref<MicrophoneUtils> Instance;

    void Describe(Fields& fields) override;

    // Whether the games that record may listen. Each book that has one finds that out before its first page.
    static inline bool isMicrophoneEnabledAndUsable = true;

    // Its name; "" for the one that is the desktop's default when the recording begins.
    static std::string GetActiveMicrophone() { return Instance ? Instance->GetMicrophone() : ""; }
    virtual std::string GetMicrophone() const { return ""; }

    // Where it is in the list of microphones, for those who show them.
    static int GetActiveMicrophoneIndex() { return Instance ? Instance->GetMicrophoneIndex() : 0; }
    virtual int GetMicrophoneIndex() { return 0; }

protected:
    void OnCreate() override;
};
