#pragma once

#include "screens/framework/UIModel.h"

namespace ScreenModel {

// Of queries that only act.
struct EmptyResult : UIModelOf<EmptyResult> {};

}  // namespace ScreenModel
