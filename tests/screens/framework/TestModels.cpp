/*
 * Backs the queries "Tiles" and "OtherTiles" with the two global Answers, recording the parameters
 * of each run before the model is handed out.
 */
#include "TestModels.h"

using namespace sample;

namespace {

std::shared_ptr<Tile> Run(Answers& answers, const QueryParams& params) {
    answers.runs.push_back(params);
    // The hook runs before the model is read, so it may still swap the answer.
    if (answers.onRun) answers.onRun(params);
    return answers.model;
}

}  // namespace

namespace Query {

static std::shared_ptr<Tile> Tiles(const QueryParams& params) { return Run(tiles, params); }
REGISTER_QUERY(Tiles, AnyOf<Tile, SeriesTile>, Tile);

static std::shared_ptr<Tile> OtherTiles(const QueryParams& params) { return Run(otherTiles, params); }
REGISTER_QUERY(OtherTiles);

}  // namespace Query
