#include "screens/framework/UIModel.h"

const ModelType& UIModel::GetType() const { return ModelType::Of<UIModel>(); }
