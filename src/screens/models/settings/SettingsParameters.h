/*
 * Carries the chosen language as text for the settings.
 */
#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

struct SettingsParameters : UIModelOf<SettingsParameters> {
    PROPERTY(std::string, language);
};

}  // namespace ScreenModel
