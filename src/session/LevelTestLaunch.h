#pragma once

#include "base/Event.h"

// For features that start the reading-level test: raise the event, then open the screen "LexileStart".
namespace LevelTestLaunch {

struct Origin {
    bool isOnboarding = false;
    bool isLibrary = false;
};

inline Event<Origin> EventChooseForm;

}  // namespace LevelTestLaunch
