#pragma once

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/BookReadingData.h"
#include "data_model/results/BookReadingData.h"

namespace Model {
struct GamePlayResult;
}

// From the records that an open book makes to those that are sent to the server.
namespace ModelConverters {

std::shared_ptr<Model::BookReadingData> ConvertBookReadingData(const BookReadingData& data);
std::shared_ptr<Model::GamePlayResult> ConvertGameplayResult(const GamePlayResult& result);

}  // namespace ModelConverters
