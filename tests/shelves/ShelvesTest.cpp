/*
 * Implements the fixture of the shelf tests: it puts the chosen levels back to their starts, feeds
 * rows to a table through a simulated service answer, and turns a query's result into ids that are
 * easy to compare.
 */
#include "shelves/ShelvesTest.h"

#include "base/Json.h"
#include "data_model/providers/IDatabaseRemote.h"
#include "screens/framework/queries/QueryType.h"
#include "session/ChosenLevels.h"

namespace {

std::vector<std::string> ListIds(const UIModel& shelf) {
    std::vector<std::string> ids;
    for (const auto& row : shelf.items) ids.push_back(row->GetPropertyValue<std::string>("id"));
    return ids;
}

std::string Join(const std::vector<std::string>& ids) {
    std::string text;
    for (const std::string& id : ids) text += (text.empty() ? "" : " ") + id;
    return text;
}

}  // namespace

// The levels are static and would otherwise carry a choice from one test into the next.
ShelvesTest::ShelvesTest() : DemoTest(morning) {
    ChosenLevels::library = ChosenLevel(ChosenLevel::Start::OwnLevel);
    ChosenLevels::search = ChosenLevel(ChosenLevel::Start::AllLevels);
}

void ShelvesTest::Serve(IDatabaseRemote& table, const std::string& call, const std::string& rows) {
    // The body is JSON text inside JSON, so Json::Write quotes it. The rows go in as they are and
    // must form an array.
    SetRules(R"([{"call": "GET mobile/)" + call + R"(", "times": -1, "body": )" +
             Json::Write(R"({"result": {"list": )" + rows + "}}") + "}]");
    // The rule has to stand before the refresh asks for the rows; the frames then let the answer
    // arrive.
    table.RefreshTable([](TableState) {}, true);
    RunFrames();
}

Record<Model::Book> ShelvesTest::ReadBook(const std::string& json) {
    return std::make_shared<Model::Book>(Json::Read<Model::Book>(json));
}

std::shared_ptr<UIModel> ShelvesTest::Run(const std::string& query) {
    QueryParams none;
    return QueryType::Find(query)->Run(none);
}

std::string ShelvesTest::GetIds(const UIModel& shelf) { return Join(ListIds(shelf)); }

// Ids are sorted as text, so "101" would come before "42".
std::string ShelvesTest::GetSortedIds(const UIModel& shelf) { return Join(Sort(ListIds(shelf))); }

const ScreenModel::ShelfBook& ShelvesTest::GetTile(const UIModel& shelf, const std::string& id) {
    const auto ids = ListIds(shelf);
    // For an id that isn't there the index equals the size, and at() below throws. The tile
    // returned belongs to the shelf, which must outlive it.
    const auto index = static_cast<std::size_t>(std::ranges::find(ids, id) - ids.begin());
    return static_cast<const ScreenModel::ShelfBook&>(*shelf.items.at(index));
}
