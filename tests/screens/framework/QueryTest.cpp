/*
 * Reads models by property name, keeps query parameters, turns binding and condition texts into
 * objects and back, and runs queries through the source manager. The first three tests work on
 * plain objects. The last two share the global `tiles`, which supplies the answer to the query
 * "Tiles" and records each run, so their fixture resets it and builds a scene with the manager
 * before each test.
 */
#include <gtest/gtest.h>

#include "TestModels.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/binding/Condition.h"
#include "screens/framework/queries/PresenterSourceManager.h"

namespace {

using namespace sample;
using Sources = PresenterSourceManager;

TEST(UIModel, ReadsOwnAndInheritedPropertiesByName) {
    SeriesTile tile;
    tile.title = "Pip";
    tile.mood = Mood::Glad;
    const UIModel& model = tile;
    EXPECT_EQ(model.GetPropertyValue<std::string>("title"), "Pip");
    EXPECT_EQ(model.GetPropertyValue<int>("mood"), 1);
    // No value was set here or in the next line: -1 is the default declared in the base Tile, 3
    // the one declared in SeriesTile.
    EXPECT_EQ(model.GetPropertyValue<int>("pathType"), -1);
    EXPECT_EQ(model.GetPropertyValue<int>("books"), 3);
    // A plain Tile has no `books`, so the name is unknown there and gives a zero int, just as the
    // empty name does.
    EXPECT_EQ(Tile().GetPropertyValue<int>("books"), 0);
    EXPECT_EQ(model.GetPropertyValue<int>(""), 0);
    // `tint` is declared but never set, "unknown" is not declared; the value read does not tell
    // the two apart.
    for (const char* name : {"tint", "unknown"})
        EXPECT_EQ(model.GetPropertyValue<Color>(name), Color(0, 0, 0, 0));
    // A known name read as a type it does not convert to throws instead of giving a default. An
    // enum does convert: Mood::Glad reads as 1 above.
    EXPECT_THROW(model.GetPropertyValue<int>("title"), std::logic_error);
}

TEST(QueryParamList, KeepsTheLastValueAndConvertsWhenRead) {
    QueryParamList list;
    list.AddParam("Book", "id", "3");
    list.AddParam("Book", "id", "7");
    // The comma belongs to the first text, so the list must come back as two entries, not three.
    list.AddParam("Book", "topics", QueryParams::ListOf({"a,b", "c"}));
    list.AddParam("Book", "series", {});
    const QueryParams& params = *list.GetParams("Book");
    // Three names remain from four calls, since the second "id" replaced the first.
    EXPECT_EQ(std::ranges::distance(params), 3);
    EXPECT_EQ(params.GetInt("id"), 7);
    EXPECT_EQ(params.GetTexts("topics"), (std::vector<std::string>{"a,b", "c"}));
    // An empty value still counts as given. Only a name that was not added, like "accepted", takes
    // the default passed by the caller.
    EXPECT_TRUE(params.Has("series"));
    EXPECT_TRUE(params.GetFlag("accepted", true));
    EXPECT_FALSE(list.GetParams("Other"));
    EXPECT_FALSE(list.GetParam("Other", "id"));
}

TEST(Binding, ReadsBackWhatItWritesAndRefusesTheRest) {
    for (const char* text : {"", "Q", "Q[2]", "Q.title", "Q[1].state=-1", ".title", ".state=2"}) {
        Binding<> binding;
        EXPECT_TRUE(binding.Parse(text)) << text;
        EXPECT_EQ(binding.ToString(), text);
    }
    // An index must be closed, numeric and not negative, and needs a name before it. A state may
    // be negative, as the list above shows.
    for (const char* text : {"Q[", "Q[x].a", "Q[-1]", "Q.a.b", "Q.a=x", "Q a", "[1].a"}) {
        EXPECT_FALSE(Binding<>().Parse(text)) << text;
    }
    // One object takes all the texts in turn, so each parse has to replace the terms of the one
    // before.
    Condition condition;
    for (const char* text : {"", "not .a", "Q.a and not .b or not Q[1].c or .d"}) {
        EXPECT_TRUE(ValueForm<Condition>::FromValue(text, condition)) << text;
        EXPECT_EQ(ValueForm<Condition>::ToValue(condition).ToText(), text);
    }
    for (const char* text : {"or .a", ".a and", ".a .b", "Q", "not"}) {
        EXPECT_FALSE(ValueForm<Condition>::FromValue(text, condition)) << text;
    }
}

struct Queries : testing::Test {
    Queries() {
        // A new Answers brings a fresh model, no hook and an empty list of runs.
        tiles = {};
        SceneObject::Create("Sources").Add<Sources>();
    }
    ~Queries() override { Scene::Clear(); }
};

TEST_F(Queries, ReadAlongAPathAndGiveDefaultsOffIt) {
    tiles.model->title = "root";
    // The nested calls put "deep" two levels down, at item 0 of item 0, hence the path {0, 0}
    // below.
    tiles.model->AddItem<Tile>().AddItem<Tile>().title = "deep";
    const auto title = [](std::vector<int> path) {
        return Sources::GetSourceData<std::string>("Tiles", path, "title");
    };
    EXPECT_EQ(title({}), "");
    Sources::RunQuery("Tiles");
    Sources::RunQuery("NoSuchQuery");
    EXPECT_EQ(title({}), "root");
    EXPECT_EQ(title({0, 0}), "deep");
    // A negative index, one past the end and a path one level too deep. Joining the texts shows in
    // one comparison that all three are empty.
    EXPECT_EQ(title({-1}) + title({1}) + title({0, 0, 0}), "");
    // The manager goes with the scene, and its static calls must still answer with empty values.
    Scene::Clear();
    EXPECT_EQ(title({}), "");
    EXPECT_FALSE(Sources::GetSourceList("Tiles"));
}

TEST_F(Queries, RememberParametersOnlyWhenPersistent) {
    const auto given = [](QueryParams params) { return std::make_shared<QueryParams>(params); };
    Sources::RunQuery("Tiles", given({{"password", "secret"}}));
    EXPECT_TRUE(Sources::GetLastParam("Tiles").IsEmpty());

    // The flag sits on the model the query returned, so it can be set only after a first run.
    Sources::GetSourceModel("Tiles")->persistent = true;
    Sources::RunQuery("Tiles", given({{"id", 7}, {"series", 1}}));
    Sources::RunQuery("Tiles");
    EXPECT_EQ(tiles.runs.back().GetInt("id"), 7);
    // The pointer is kept because the run changes the caller's object: the remembered series 1 is
    // filled in beside the new id 9.
    const auto later = given({{"id", 9}});
    Sources::RunQuery("Tiles", later);
    EXPECT_EQ(Sources::GetLastParam("Tiles").GetInt("id"), 9);
    EXPECT_EQ(later->GetInt("series"), 1);
}

}  // namespace
