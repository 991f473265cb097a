#pragma once

#include "screens/framework/queries/QueryType.h"

// Models and queries for the tests of the framework. A query answers what the test has put here.
namespace sample {

enum class Mood { Calm, Glad };

struct Tile : UIModelOf<Tile> {
    PROPERTY(std::string, title);
    PROPERTY(bool, isNew);
    PROPERTY(bool, isRead);
    PROPERTY(int, count);
    PROPERTY(int, pathType, -1);
    PROPERTY(float, progress);
    PROPERTY(Mood, mood);
    PROPERTY(Color, tint);
    PROPERTY(Vec2, place);
    PROPERTY(std::vector<std::string>, names);
    PROPERTY(std::vector<std::string>, ids);
};

struct SeriesTile : UIModelOf<SeriesTile, Tile> {
    PROPERTY(int, books, 3);
    PROPERTY(std::shared_ptr<Tile>, first);
};

// Of the queries "Tiles" and "OtherTiles".
struct Answers {
    std::shared_ptr<Tile> model = std::make_shared<Tile>();
    std::function<void(const QueryParams&)> onRun;
    std::vector<QueryParams> runs;
};
inline Answers tiles, otherTiles;

}  // namespace sample
