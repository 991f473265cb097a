#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

// Whom the registration form is for.
struct RegisterAdultType : UIModelOf<RegisterAdultType> {
    PROPERTY(std::string, userType);  // "Adult", "Teacher" or "Child"
    PROPERTY(bool, isTeacher);
};

}  // namespace ScreenModel
