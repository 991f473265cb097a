/*
 * Takes a child's success in a book's games from the stored results, as a fraction and as a
 * percentage, and picks the colour for a score.
 */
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
    // The percentage comes from the clamped fraction, so it stays within 0 to 100: 0.734 gives 73.
    return Numbers::Round(*rate * 100);
}

Color Query::GetScoreColor(float score) {
    const auto rgb = [](float r, float g, float b) { return Color{r / 255, g / 255, b / 255}; };
    // Each limit belongs to the better colour: 0.9 is green and 0.5 is yellow.
    return score >= 0.9f ? rgb(17, 174, 148) : score >= 0.5f ? rgb(255, 195, 38) : rgb(255, 70, 112);
}
