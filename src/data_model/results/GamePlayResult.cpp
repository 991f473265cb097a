/*
 * Does the work that the kinds of game results share: describing fields, checking stored text,
 * copying and rating. The kinds plug in through GetCounters, Clone and GetGrossSuccess, which are
 * called here without knowing the kind.
 */
#include "data_model/results/GamePlayResult.h"

namespace Model {

void GamePlayResult::Describe(Fields& f) {
    BooksUserSpecificData::Describe(f);
    f("beginsAt", beginsAt)("duration", duration)("gameTypeId", gameTypeId)("readerId", readerId);
    f("pageNumber", pageNumber)("pageGuid", pageGuid)("status", status);
}

bool GamePlayResult::CheckClean(const JsonText& stored) const {
    const auto members = Json::Read<OrderedMap<std::string, JsonText>>(stored.text);
    const auto counters = GetCounters();
    // Looks for the names in the raw text, because a counter of 0 and a missing one could look
    // alike once read. A kind without counters passes.
    return std::all_of(counters.begin(), counters.end(),
                       [&](const std::string& counter) { return members.contains(counter); });
}

std::shared_ptr<GamePlayResult> GamePlayResult::Copy() const {
    auto copy = Clone();
    copy->id.reset();
    copy->userId.reset();
    return copy;
}

std::optional<float> GamePlayResult::GetShare(int elements, int attempts) const {
    // Both zero tests give no rating instead of a bad one; 4 elements in 5 attempts give 0.8.
    if (!status || elements == 0 || attempts == 0) return {};
    return static_cast<float>(elements) / static_cast<float>(attempts);
}

std::optional<float> GamePlayResult::GetSuccessRateFromPlainDataFloat(
    const Book& book, const std::string& childId, const Records<GamePlayResult>& results) {
    if (childId.empty()) return {};
    std::map<int, float> bestOfPages;
    for (const auto& result : results) {
        // Results from Copy have lost their userId and so never match here.
        if (result->userId != childId || result->bookId != book.id || !result->status) continue;
        const auto success = result->GetGrossSuccess();
        if (!success) continue;
        // The first rating of a page seeds its best one. Page 1 with 0.5 and 0.8 and page 2 with
        // 0.4 give (0.8 + 0.4) / 2 = 0.6.
        float& best = bestOfPages.try_emplace(result->pageNumber, *success).first->second;
        best = std::max(best, *success);
    }
    if (bestOfPages.empty()) return {};
    float sum = 0;
    for (const auto& [page, best] : bestOfPages) sum += best;
    return sum / static_cast<float>(bestOfPages.size());
}

}  // namespace Model
