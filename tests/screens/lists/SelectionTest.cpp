/*
 * Tests how ticks travel between the toggles of a select list, the filter categories behind it and
 * the params of the next query. The fixture puts a filter of two categories on a single Choice,
 * and OpenWith builds a screen whose list shows the items of that Choice. Each test then flips
 * toggles or swaps the model's filter, and reads the outcome from the toggles, the filter, the
 * params or the log.
 */
#include "ListTest.h"
#include "base/Logging.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/lists/SelectListPresenter.h"
#include "screens/framework/lists/SelectSources.h"
#include "screens/framework/lists/StringParamPresenter.h"
#include "screens/models/library/SelectCategories.h"
#include "ui/Toggle.h"

namespace {

// The default id equals that of the fixture's first category, which the form test uses to pick
// this category alone.
struct Choice : UIModelOf<Choice, ScreenModel::SelectCategories> {
    PROPERTY(std::string, id, "topics");
};

class SelectionTest : public ListTest {
protected:
    // In the notation of the tests the filter starts as "--x--x". The choice offers "any", "a" and
    // "b" but not "c", so the ticks on "c" have no toggle of their own.
    SelectionTest() {
        for (const char* id : {"topics", "levels"}) {
            filter->categories.push_back(std::make_shared<SelectSourceCategory>(SelectSourceCategory{
                .id = id, .items = {{.id = "a"}, {.id = "b"}, {.id = "c", .selected = true}}}));
        }
        choice->sourceCategories = filter;
        for (const char* id : {"any", "a", "b"}) choice->AddItem<ScreenModel::SelectItem>().id = id;
        shelf = choice;
    }

    // The extra sources come after the list in the same markup, so they can name it or its fields.
    void OpenWith(const std::string& sources) {
        Open("<SelectListPresenter field='Covers' listItemTemplate='Item'/>" + sources,
             "<Toggle/><SelectTogglePresenter toggleSource='.selected' id='.id'/>");
    }
    Toggle& GetToggle(int row) const { return *FindItem(row)->Get<Toggle>(); }

    std::shared_ptr<SelectSourceCategories> filter = std::make_shared<SelectSourceCategories>();
    std::shared_ptr<Choice> choice = std::make_shared<Choice>();
};

TEST_F(SelectionTest, AnyStandsForAllTheOthers) {
    OpenWith("");
    screen->UIRefresh();
    int notices = 0;
    for (int row = 0; row < 3; ++row) GetToggle(row).onValueChanged.Add(*screen, [&](bool) { ++notices; });
    // Each pair flips one row of the state the pair before left. "any" ticks all; "a" off takes
    // "any" with it; "a" on completes the others, so "any" returns; "any" off clears all; "b" then
    // stands alone.
    for (const auto& [row, expected] :
         {std::pair{0, "xxx"}, {1, "--x"}, {1, "xxx"}, {0, "---"}, {2, "--x"}}) {
        GetToggle(row).SetOn(!GetToggle(row).IsOn());
        std::string ticks;
        for (int i = 0; i < 3; ++i) ticks += GetToggle(i).IsOn() ? "x" : "-";
        EXPECT_EQ(ticks, expected);
    }
    // One notice for each flip by hand. The first flip alone changes three toggles, so those that
    // merely follow must stay silent.
    EXPECT_EQ(notices, 5);
}

TEST_F(SelectionTest, AFormWritesTheTicksIntoOneCategoryOrAll) {
    // With a category presenter the text "topics" limits the write to the first category, so "a"
    // is ticked once. Without it "a" is ticked in both. "c" has no row here and keeps its tick
    // either way.
    for (const auto& [category, expected] :
         {std::pair{"categoryIdPresenter='Screen'", "x-x--x"}, {"", "x-xx-x"}}) {
        OpenWith(
            std::string("<StringPresenter textSource='Covers.id'/><SelectListController ") + category +
            " categoriesProperty='Covers.sourceCategories' param='Next.categories' listPresenter='Screen'/>");
        GetToggle(1).SetOn(true);
        const SourceParams given = Get<SelectListController>().GetParams();
        EXPECT_EQ(given.query, "Next");
        // The param must be the model's own filter, not a copy with equal contents.
        EXPECT_EQ(given.params.GetShared<SelectSourceCategories>("categories"), filter);
        std::string ticks;
        for (const auto& each : filter->categories) {
            for (const auto& item : each->items) ticks += item.selected ? "x" : "-";
        }
        EXPECT_EQ(ticks, expected);
    }
}

TEST_F(SelectionTest, AReloadGetsTheFilterAndTermOfTheRefreshBefore) {
    // The screen opens without a filter, so the first reload has none to remember.
    choice->sourceCategories = nullptr;
    OpenWith(
        "<SelectPermanentParamSource categoriesProperty='Covers.sourceCategories' param='Covers.categories'/>"
        "<StringPermanentParamSource categoriesProperty='Covers.sourceCategories' param='Covers.term'/>"
        "<SelectSourcePresenter categoriesSource='Covers.sourceCategories'/>");
    const auto reload = [&] {
        const auto params = std::make_shared<QueryParamList>();
        screen->Load(params);
        return std::pair{params->GetParam("Covers", "categories"), params->GetParam("Covers", "term")};
    };
    filter->searchTerm = "fox";
    choice->sourceCategories = filter;
    // The filter was set just before this load, yet the params still come out empty; it counts
    // from the next load on.
    EXPECT_TRUE(reload() == std::pair(Value(), Value()));
    // A new, empty filter shows the difference: the second reload must still give the old one with
    // "fox".
    choice->sourceCategories = std::make_shared<SelectSourceCategories>();
    EXPECT_TRUE(reload() == std::pair(Value(filter), Value("fox")));

    // The choice holds the empty filter by now, but the presenter is expected to give the
    // categories of the one before.
    const SourceParams first = Get<SelectSourcePresenter>().GetParams({"Next", "all"});
    EXPECT_EQ(*first.params.GetShared<SelectSourceCategories::List>("all"), filter->categories);
}

TEST_F(SelectionTest, ABoundTokenIsGivenButNotLogged) {
    OpenWith("<StringParamPresenter field='Covers.id' param='Next.mobileToken'/>");
    std::string log;
    const Subscriber listener;
    EventLogged().Add(listener, [&](const LogLine& line) { log += line.text; });
    EXPECT_EQ(Get<StringParamPresenter>().GetParams().params.GetText("mobileToken"), "topics");
    // Lines are appended as they come, so equality also rules out a second line that might carry
    // the value.
    EXPECT_EQ(log, "Added Param: Next - mobileToken : ***");
}

}  // namespace
