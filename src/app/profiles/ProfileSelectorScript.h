#pragma once

#include "scene/Component.h"

// The way from a chosen profile to the library, through the steps of the set-up that a child has yet to take.
class ProfileSelectorScript : public Component {
public:
    enum class ScreenOrder { None, AvatarPickerReg, TopicPickerReg, TestLauncher, Library };

    static void ProcessLoggedInFirstScreen();
    static void ProcessNextScreen(ScreenOrder finished);
    static ScreenOrder GetScreenBeforeLibrary(ScreenOrder finished);
};
