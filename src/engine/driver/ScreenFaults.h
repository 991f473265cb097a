#pragma once

#include <string>
#include <vector>

class SceneObject;

// Something wrong on the screen that takes no eye to find.
struct ScreenFault {
    const SceneObject* object = nullptr;
    std::string what;
    const SceneObject* other = nullptr;  // that it collides with
};

// Of all that is shown or can be scrolled into view.
std::vector<ScreenFault> FindTextFaults();
std::vector<ScreenFault> FindControlFaults();
std::vector<ScreenFault> FindFieldFaults();
std::vector<ScreenFault> FindPictureFaults();
