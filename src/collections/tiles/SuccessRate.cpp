#include "collections/tiles/SuccessRate.h"

#include <algorithm>

#include "base/Numbers.h"
#include "data_model/results/GamePlayResult.h"
#include "local_db/LocalData.h"
#include "session/Users.h"

std::optional<float> Query::GetSuccessRateFloat(const Model::Book& book, const Record<Model::User>& user) {
    if (!Users::AsChild(user)) return {};
    const auto rate = Model::GamePlayResult::GetSuccessRateFromPlainDataFloat(
        book, user->GetId(), LocalData::GetAllGamePlayResults());
    if (!rate) return {};
    return std::clamp(*rate, 0.0f, 1.0f);
}

std::optional<int> Query::GetSuccessRateInt(const Model::Book& book, const Record<Model::User>& user) {
    const auto rate = GetSuccessRateFloat(book, user);
    if (!rate) return {};
    return Numbers::Round(*rate * 100);
}
