/*
 * Checks the path from a query through its bindings to what components show, along with
 * translations, the script driver and the screen checker. A test fills the sample models, opens
 * markup whose presenters name queries and properties, and reads the results back from the scene.
 * A path that begins with a dot is relative to the surrounding context or list item; others begin
 * with a query's name. The recorded runs show how often, and with which parameters, a query was
 * asked.
 */
#include <sstream>

#include "FrameworkTest.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "device/Device.h"
#include "driver/Driver.h"
#include "local_db/DatabaseTables.h"
#include "local_db/LocalData.h"
#include "scene/Member.h"
#include "screens/framework/binding/ListPresenter.h"
#include "screens/framework/queries/QueryConstants.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/names/ScreenCheck.h"

namespace {

using namespace sample;
using Presenters = FrameworkTest;

TEST_F(Presenters, ShowTheirValues) {
    Tile& model = *tiles.model;
    // Counted in UTF-8 or UTF-16 units, position 4 falls inside the emoji. The crop at 4 must drop
    // it whole and give "Pip...".
    model.title = "Pip😀s";
    model.isNew = true;
    model.count = 2;
    model.mood = Mood::Glad;
    model.progress = 0.53f;
    model.tint = {1, 0, 0, 1};
    model.place = {5, -7};
    model.names = {"one", "two", "three"};
    model.ids = {"1", "2"};
    // Not a number; the fill amount bound to it must become 0.
    otherTiles.model->progress = std::nanf("");
    const std::string options =
        R"(<Dropdown><options><item text="1"/><item text="2"/><item text="2"/></options></Dropdown>)";
    // Each row gives the components of one object, the field to read and its value. An index past
    // the state texts leaves the text alone: count 2 with two texts keeps "x". In a colour switch
    // the last condition that holds wins: isNew gives red, then "not .isRead" gives blue. The
    // width percentage is taken of Main, so 0.53 of 400 is 212. In the last row "or" does not bind
    // more loosely than "and": (true or true) and false is false, where C++ rules would give true.
    const struct {
        std::string components;
        const char* field;
        Value expected;
    } cases[] = {
        {R"(<Text/><TextPresenter textSource=".count" before="close " after="!"/>)", "Text.text", "Close 2!"},
        {R"(<Text/><TextPresenter textSource=".progress"/>)", "Text.text", "0.53"},
        {R"(<Text/><TextPresenter textSource=".title" cropLongText="true" cropFromLenght="4"/>)", "Text.text",
         "Pip..."},
        {R"(<TextInput/><TextPresenter textSource=".mood"/>)", "TextInput.text", "1"},
        {R"(<Text/><TextStatePresenter textSource=".mood" stateTexts="ok; close"/>)", "Text.text", "Close"},
        {R"(<Text text="x"/><TextStatePresenter textSource=".count" stateTexts="ok; close"/>)", "Text.text",
         "x"},
        {R"(<Toggle/><TogglePresenter toggleSource=".isNew"/>)", "Toggle.isOn", true},
        {R"(<Button/><InteractablePresenter interactableSource=".isNew" inverseValue="true"/>)",
         "Button.interactable", false},
        {R"(<Slider/><SliderValuePresenter floatSource=".progress"/>)", "Slider.value", 0.53f},
        {R"(<Image/><ImageFillAmountPresenter floatSource="OtherTiles.progress"/>)", "Image.fillAmount",
         0.0f},
        {R"(<Image/><ImageMaterialPresenter conditionField=".isRead"/>)", "Image.grey", true},
        {R"(<Image/><ColorPresenter colorSource=".tint"/>)", "Image.color", Color(1, 0, 0, 1)},
        {R"(<Text/><ColorSwitchPresenter switchBoolItems=".isNew: #FF0000; not .isRead: #0000FF; .isRead: sun"/>)",
         "Text.color", Color(0, 0, 1, 1)},
        {R"(<Image/><ColorSwitchPresenter switchBoolItems=".isRead: sun" defaultColor="#000000"/>)",
         "Image.color", Color(0, 0, 0, 1)},
        {R"(<PositionPresenter sizeSource=".place"/>)", "position", Vec2(5, -7)},
        {R"(<LayoutElement/><PreferredHeightPresenter heightSource=".count"/>)",
         "LayoutElement.preferredHeight", 2.0f},
        {R"(<PreferredWidthPresenter widthSource=".count"/>)", "size", Vec2(2, 100)},
        {R"(<WidthPercentagePresenter widthSource=".progress"/>)", "size", Vec2(400 * 0.53f, 100)},
        {options + R"(<DropdownPresenter textSource=".count"/>)", "Dropdown.value", 2},
        {R"(<Dropdown/><DropdownOptionsPresenter textSource=".names" valueSource=".ids" selectedValue=".count"/>)",
         "Dropdown.value", 2},
        {R"(<VisibilityPresenter visibilitySource=".isNew" inverseValue="true"/>)", "active", false},
        {R"(<VisibilityComparePresenter compareSource=".count" compareTo="3"/>)", "active", false},
        {R"(<VisibilityStatePresenter visibilitySource=".mood=1"/>)", "active", true},
        {R"(<VisibilityStatePresenter visibilitySource=".mood=0"/>)", "active", false},
        {R"(<VisibilityCompoundPresenter condition=".isRead or not OtherTiles.isNew"/>)", "active", true},
        {R"(<VisibilityCompoundPresenter condition=".isNew or .isNew and .isRead"/>)", "active", false}};
    std::string objects = R"(<BindingContext source="Tiles"/>)";
    for (const auto& each : cases) objects += R"(<object name="Case">)" + each.components + "</object>";
    Show(objects);

    // All the cases together need just one run of Tiles.
    EXPECT_EQ(tiles.runs.size(), 1u);
    // BindingContext is a component of Main and not a child object, so child and case have the
    // same index.
    std::size_t index = 0;
    for (const auto& [components, field, expected] : cases) {
        // Compared as text, since the fields hold different types.
        EXPECT_EQ(Member::FindField(Find("Main").GetChild(index++), field).Get().ToText(), expected.ToText())
            << components;
    }
}

TEST_F(Presenters, FollowAStateThatTheirQueryTellsOf) {
    // The StatePresenter hands its query an event under the name stateCallbacks. The test calls it
    // as the query would when its state changes.
    Show(R"(<StatePresenter stateChangedField="Tiles"/><object name="Yes"/><object name="No"/>
        <object name="Mover">
            <ConditionalParentPresenter visibilitySource="Tiles.isNew" trueConditionParent="Yes" falseConditionParent="No"/>
        </object>)");
    EXPECT_EQ(Find("Mover").GetParent(), &Find("No"));
    tiles.model->isNew = true;
    (*tiles.runs.at(0).GetShared<Event<>>("stateCallbacks"))();
    EXPECT_EQ(Find("Mover").GetParent(), &Find("Yes"));
    // The bindings were read again from the same model, without a second run of the query.
    EXPECT_EQ(tiles.runs.size(), 1u);
}

TEST_F(Presenters, AQueryOrABindingThatFailsDoesNotCostTheScreen) {
    tiles.model->title = "old";
    otherTiles.model->title = "fine";
    Show(R"(<object name="Wrong"><VisibilityPresenter visibilitySource="OtherTiles.title"/></object>
        <object name="A"><Text/><TextPresenter textSource="Tiles.title"/></object>
        <object name="B"><Text/><TextPresenter textSource="OtherTiles.title"/></object>)");
    // Set after the first opening, so A has already shown "old". Once the query fails, A must be
    // empty instead of keeping the outdated text, while B, which uses another query, is
    // unaffected.
    tiles.onRun = [](auto&) { throw std::runtime_error("broken"); };
    PresenterNavigator::OpenScreen("Main");
    EXPECT_EQ(Shown(), "Main");
    EXPECT_EQ(TextOf("A") + TextOf("B"), "fine");
    for (const char* text : {"query Tiles", "Tile::title is text, but is read as bool"}) {
        EXPECT_NE(errors.find(text), std::string::npos) << errors;
    }
    // The fixture's destructor expects no errors, so the ones provoked here are removed after they
    // have been checked.
    errors.clear();
}

TEST_F(Presenters, ListsInListsShowTheirRowsFromTheFirstRefreshAndKeepTheirItems) {
    // Row names no field and so lists the items of the shelf it stands in.
    WriteAsset("templates/TestShelf.xml", R"(<object name="Shelf"><Text/><TextPresenter textSource=".title"/>
        <object name="Row"><ListPresenter listItemTemplate="TestTile"/></object></object>)");
    // In a tile, .title is its own, Tiles.title belongs to the whole model, and Tiles[1].title to
    // the shelf around it. Outer is visible only if that shelf is new and the tile is unread.
    WriteAsset("templates/TestTile.xml", R"(<object name="Tile"><Text/><TextPresenter textSource=".title"/>
        <object name="Root"><Text/><TextPresenter textSource="Tiles.title"/></object>
        <object name="Outer"><Text/><TextPresenter textSource="Tiles[1].title"/>
            <VisibilityCompoundPresenter condition="Tiles[1].isNew and not .isRead"/></object></object>)");
    tiles.model->title = "-";
    for (const std::string name : {"A", "B"}) {
        Tile& shelf = tiles.model->AddItem<Tile>();
        shelf.title = name;
        shelf.isNew = name == "B";
        shelf.AddItem<Tile>().title = name + "1";
        Tile& second = shelf.AddItem<Tile>();
        second.title = name + "2";
        second.isRead = true;
    }
    Show(R"(<object name="List"><ListPresenter field="Tiles" listItemTemplate="TestShelf"/></object>)");
    // Shelf A is not new, so its tiles show just their own title and the "-". Shelf B is new: B1
    // is unread and adds "B", while B2 is read and does not.
    EXPECT_EQ(TextsBelow("List"), "A A1 - A2 - B B1 - B B2 -");

    auto& list = Get<ListPresenter>("List");
    // Handles to the item objects, which turn false once their object is gone. After shelf A is
    // erased, the first object is reused for shelf B and the surplus second one is removed.
    const auto items = list.childPresenters;
    int refreshes = 0;
    list.EventUIRefreshed.Add(list, [&] { ++refreshes; });
    tiles.model->items.erase(tiles.model->items.begin());
    Get<PresenterScreen>("Main").UIRefresh();
    EXPECT_EQ(TextsBelow("List"), "B B1 - B B2 -");
    EXPECT_TRUE(items[0] && !items[1]);
    // The event does not fire inside UIRefresh but in a later frame, and once only.
    EXPECT_EQ(refreshes, 0);
    Run(0.1f);
    EXPECT_EQ(refreshes, 1);

    // A missing model must empty the list instead of leaving the old rows.
    tiles.model = nullptr;
    PresenterNavigator::OpenScreen("Main");
    EXPECT_EQ(Find("List").GetChildCount(), 0u);
}

TEST_F(Presenters, TextsComeFromTheServerThenTheLanguageThenChinese) {
    WriteAsset("translations/test.json",
               R"({"t_both": {"en": "Both", "cn": "都"}, "t_cn": {"en": "", "cn": "中"},
        "t_none": {"en": "", "cn": ""}, "t_server": {"en": "Built in"}})");
    auto& table = DatabaseTables::Get().mTextTable;
    // The text t_server is also built in, so the result shows that the table wins. Its value
    // reaches the table as a backslash and an n, and is shown as a line break.
    Files::Write(
        Folders::GetData() + "/" + table.GetName().GetFile(),
        R"({"mElements": {"en": {"t_server": {"value": "a\\nb"}}, "cn": {"t_late": {"value": "新"}}}})");
    table.ReadFile()();
    Show(R"(<object name="Label"><Text text="t_both"/><TextTranslation after=" t_cn"/></object>)");
    // Spaces around an id are kept. An id without any text comes back unchanged, whether it is
    // unknown like t_x or has only empty texts like t_none. The entry t_late exists only in
    // Chinese, and that is used although the language is English.
    const std::pair<const char*, const char*> cases[] = {{"t_both", "Both"}, {"t_none", "t_none"},
                                                         {" t_x ", " t_x "}, {"  t_server ", "  a\nb "},
                                                         {"t_late", "新"},   {" ", " "}};
    for (const auto& [id, text] : cases) EXPECT_EQ(TranslationManager::GetTranslation(id), text);

    EXPECT_EQ(TextOf("Label"), "Both 中");
    LocalData::settingsDatabase().Settings().language = Translations::Lang::cn;
    // Labels that are already on screen change only through this call, which translates them again
    // from their ids.
    TranslationManager::RefreshLang();
    EXPECT_EQ(TextOf("Label"), "都 中");
}

TEST_F(Presenters, QueriesShareTheirPathsAndLibraryTabs) {
    EXPECT_EQ(Query::GetPathType(0, true), -1);
    EXPECT_EQ(Query::GetPathType(8, false), 0);
    Device::Get().SetScreen({2400, 1080}, {});
    EXPECT_EQ(Query::GetPathType(9, true), 12);

    Load(R"(<object name="Library"><PresenterScreen/>
        <object name="ShelfAll"><PresenterTab/></object><object name="ShelfFavourites"><PresenterTab/></object></object>)");
    // The query takes no argument and answers for the open screen, so it is asked after each
    // opening. Tab 1 is ShelfFavourites; 2 lies past the two tabs and still has the selector.
    for (const int tab : {0, 1, 2}) {
        PresenterNavigator::OpenScreen("Library", nullptr, tab);
        EXPECT_EQ(Query::LibraryHasLevelSelector(), tab != 1);
    }
}

TEST_F(Presenters, TheDriverOpensScreensAndPrintsModels) {
    SeriesTile& row = tiles.model->AddItem<SeriesTile>();
    row.first = std::make_shared<Tile>();
    row.first->names = {"a\"b"};
    row.progress = std::nanf("");
    Show(R"(<EmptyPresenter emptySource="Tiles"/>)");
    // Three commands: open Main on tab 2 with parameters, run a query directly, and open a
    // misspelt screen. The last one makes the whole script fail, and the message must suggest the
    // nearest name.
    std::istringstream script(
        "screen Main 2 Tiles.id=7 Tiles.a=b Tiles.series=\nquery Tiles id=8\nscreen Mein");
    std::ostringstream output, failures;
    EXPECT_FALSE(Driver::Run(script, "script", output, failures));
    EXPECT_NE(failures.str().find("did you mean Main?"), std::string::npos) << failures.str();

    // The first run belongs to Show, the next to the screen command and the third to the query
    // command. A parameter with nothing after its equals sign is still passed on, as the check for
    // series shows.
    ASSERT_EQ(tiles.runs.size(), 3u);
    EXPECT_TRUE(tiles.runs[1].GetInt("id") == 7 && tiles.runs[1].Has("series"));
    EXPECT_EQ(tiles.runs[2].GetInt("id"), 8);
    EXPECT_EQ(Get<PresenterScreen>("Main").currentTab, 2);
    // The printed model has to stay valid JSON: a progress that is not a number becomes null, and
    // a quote within a text is escaped.
    for (const char* part : {R"("list":[{"title":"","isNew":false,)", R"("progress":null,)",
                             R"("books":3,"first":{)", R"("names":["a\"b"])"}) {
        EXPECT_NE(output.str().find(part), std::string::npos) << output.str();
    }
}

TEST_F(Presenters, TheCheckOfScreensSaysWhatIsWrong) {
    // The Lists test writes a template of the same name into the shared folder, so each test
    // writes its own version before loading.
    WriteAsset("templates/TestTile.xml",
               R"(<object name="Tile"><TextPresenter textSource=".titel"/></object>)");
    WriteAsset("templates/TestFine.xml",
               R"(<object name="Tile"><TextPresenter textSource=".books"/></object>)");
    // The first case has no problem; each of the others has exactly one. The checker follows a
    // template into its rows: .titel in TestTile is reported as Tiles[1].titel, the item one list
    // deep. A suggestion is part of the expected message where a similar name exists.
    const std::pair<const char*, const char*> cases[] = {
        {R"(<ListPresenter field="Tiles" listItemTemplate="TestFine"/><TextPresenter textSource="Tiles.mood" after=" %"/>)",
         ""},
        {R"(<ListPresenter field="Tiles" listItemTemplate="TestTile"/>)",
         "Tiles[1].titel: sample::Tile or sample::SeriesTile has no such property, did you mean title?"},
        {R"(<ListPresenter field="OtherTiles" listItemTemplate="TestFine"/>)", "names no rows at depth 1"},
        {R"(<TextPresenter textSource="Tils.title"/>)",
         "no query is registered as Tils, did you mean Tiles?"},
        {R"(<TextPresenter textSource="Tiles[1].title"/>)", "stands in no item of such a list"},
        {R"(<TextPresenter textSource=".title"/>)", ".title names no query"},
        {R"(<VisibilityCompoundPresenter condition="Tiles.isNew or Tiles.count"/>)",
         "Tiles.count is int, but the presenter takes bool"},
        {R"(<VisibilityPresenter/><VisibilityComparePresenter/>)", "two visibility presenters"},
        {R"(<Text text="clos"/><TextTranslation/>)", "text id \"clos\", did you mean close?"},
        {R"(<StringController param="Tils.id"/>)", "no query is registered as Tils"},
        {R"(<SubmitController screen="Mein"/>)", "there is no screen Mein, did you mean Main?"},
        {R"(<SubmitController screen="Main" activeTabIndex="1"/>)", "Main has no tab 1"}};
    for (const auto& [components, problem] : cases) {
        // Load without a first screen, as the checker reads the tree itself and Main need not be
        // opened.
        Load(R"(<object name="Main"><PresenterScreen/>)" + std::string(components) + "</object>");
        ScreenCheck check;
        check.CheckTree(Find("Main"));
        // An empty problem starts with the terminating zero, so no findings are expected. The
        // search below finds an empty text in any report, which leaves this count as the real
        // check for that case.
        EXPECT_EQ(check.problems.size(), *problem ? 1u : 0u) << check.GetReport();
        EXPECT_NE(check.GetReport().find(problem), std::string::npos) << check.GetReport();
    }
}

}  // namespace
