#pragma once

#include "data_model/results/GameResultKinds.h"

// Game results from the server and from table files. Wherever they are read, `gameTypeId` makes each the kind
// of its game.
namespace GamePlayResultConverter {

using Results = std::vector<std::shared_ptr<Model::GamePlayResult>>;

// Results of games without a kind of their own.
struct ApiResponse : Model::CountedResult<ApiResponse> {
    std::string type = "GamePlayResult";

    void Describe(Fields& f) override;
};

Results ConvertApiResponse(std::string_view answer);

// A list from the file of a queue, without those that lack a counter of their kind or can't be read: the
// others are still to be sent.
Results ConvertStored(const std::vector<JsonText>& stored);

}  // namespace GamePlayResultConverter
