#pragma once

#include "base/Color.h"
#include "data_model/catalogue/Book.h"
#include "data_model/users/User.h"

// How well a child did in the games of a book. None for a book without results, and for anyone but a child.
namespace Query {

std::optional<float> GetSuccessRateFloat(const Model::Book& book, const Record<Model::User>& user);  // 0 to 1
std::optional<int> GetSuccessRateInt(const Model::Book& book, const Record<Model::User>& user);  // per cent

Color GetScoreColor(float score);  // of a recording, from 0 to 1: red, yellow or green

// For a tile, or any other model with the six properties of the mark.
void SetupShelfBookSuccessRate(auto& model, const Model::Book& book, const Record<Model::User>& targetUser) {
    const std::optional<int> percent = GetSuccessRateInt(book, targetUser);
    model.hasSuccessRate = percent.has_value();
    model.successRate = percent ? std::to_string(*percent) : "";
    model.successRateFill = static_cast<float>(percent.value_or(0)) / 100;
    model.showSuccessAsRed = percent && *percent < 50;
    model.showSuccessAsBlue = percent && *percent >= 50 && *percent < 100;
    model.showSuccessAsStar = percent && *percent >= 100;
}

}  // namespace Query
