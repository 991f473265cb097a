#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

// Where the link that opened the app wants its user back.
struct DeeplinkInformation : UIModelOf<DeeplinkInformation> {
    PROPERTY(bool, isReturnUrlAvailable);
    PROPERTY(std::string, returnUrl);
};

}  // namespace ScreenModel
