/*
 * Runs the driver's check command on many tiny scenes, each with one planted fault or none. Small
 * lambdas put the scene text together, and a table pairs it with a part of the expected message.
 * For each row the loop writes a scene file, runs a script of two lines on it and compares both
 * the result and the text. Many rows come in pairs that differ in one detail, which marks the
 * border between a fault and what is sound.
 */
#include <sstream>

#include "base/Files.h"
#include "driver/Driver.h"
#include "engine/scene/Probe.h"

using CheckTest = SceneTest;

TEST_F(CheckTest, FindsEachPlantedFaultAndNothingInWhatIsSound) {
    const auto object = [](const std::string& name, const std::string& place, const std::string& inside) {
        return "<object name='" + name + "' " + place + ">" + inside + "</object>";
    };
    const auto label = [&](const std::string& text, const std::string& place = "",
                           const std::string& style = "") {
        return object("Label", place.empty() ? "size='400 60'" : place,
                      "<Text size='40' text='" + text + "' " + style + "/>");
    };
    const auto button = [&](const std::string& name, const std::string& position) {
        return object(name, "position='" + position + "'", "<Image/><Button/>");
    };
    // The rows hang from the top of a content 2000 high, of which the list shows 400. A row's
    // position counts from the middle of that content, so y = 950 is its first place and y = -950
    // its last.
    const auto list = [&](const std::string& rows) {
        const std::string content = object("Rows", "anchor='0 1 1 1' pivot='0.5 1' size='0 2000'", rows);
        return object("List", "size='400 400'",
                      "<RectMask/><ScrollView content='Rows' isHorizontal='false'/>" + content);
    };
    // The hint shows the field's name while nothing is typed. The title goes inside the field as a
    // further child.
    const auto field = [&](const std::string& typed, const std::string& position,
                           const std::string& title = "") {
        return object("Field", "size='400 60' position='" + position + "'",
                      "<Image alpha='0'/><TextInput label='Typed' placeholder='Hint' text='" + typed + "'/>" +
                          object("Hint", "size='400 60'", "<Text text='Name'/>") +
                          object("Typed", "size='400 60'", "<Text/>") + title);
    };
    // A cropped sprite counts as a picture: beside it a button's title may be cut, while the same
    // title beside a plain image may not.
    const std::string picture = "<Image sprite='icons/book.svg' crop='true'/>";
    const std::string story = "The frog sings all night long in the pond";
    // An empty fault stands for a sound scene. What is in meant follows the check command and
    // names an object whose faults are intended, as in the row that excuses "Label".
    const struct {
        std::string objects, fault, meant = "";
    } cases[] = {
        {label("Good morning 早上好"), ""},
        {label(story), "out of its rectangle"},
        {label(story, "", "isWrapped='false'"), "out of its rectangle"},
        {label(story, "", "maxLines='1'"), "is cut for good"},
        {object("Book", "size='400 60'", "<Image/><Button/>" + label(story, "", "maxLines='1'")),
         "is cut for good"},
        {object("Book", "size='400 60'", picture + "<Button/>" + label(story, "", "maxLines='1'")), ""},
        {label(story), "", "Label"},
        {label("10/10", "size='90 60'", "maxLines='1'"), "is a figure cut short"},
        {label("Caterpillar", "size='150 200'"), "breaks a word"},
        {object(
             "Card", "size='400 20'",
             "<VerticalLayout/>" + object("Tall", "", "<LayoutElement minHeight='90'/><Text text='Frog'/>")),
         "out of Screen/Card"},
        {object("Frame", "size='200 60'", "<RectMask/>" + label("Good morning")), "outside Screen/Frame"},
        {label("library_title"), "shows a text id"},
        {label("Page {0}"), "shows a placeholder"},
        {label("Frog \U000F0000"), "has a letter that no font has"},
        {label("Frog") + label("Toad"), "\"Frog\" lies under Screen/Label \"Toad\""},
        {label("Frog") + object("Card", "position='-100 0'", "<Image/>"), "lies under Screen/Card"},
        {label("Frog") + object("Card", "size='500 200'", "<Image/>"), ""},
        {object("Cover", "", picture) + object("Sign", "position='30 30' size='40 40'", "<Image/>"), ""},
        {object("Cover", "", picture) + object("Sign", "position='0 30' size='100 40'", "<Image/>"),
         "Cover is hidden by Screen/Sign"},
        {field("", "0 0") + field("Ines", "0 200"), "Field is filled and has no label"},
        {field("", "0 0") + field("Ines", "0 200", label("Name", "position='0 60' size='400 60'")), ""},
        {field("Ines", "0 0"), ""},
        {button("Next", "0 0") + button("Back", "100 0"), ""},
        {button("Next", "640 0"), "Screen/Next is 50 px off the screen"},
        {button("Next", "0 0") + button("Back", "60 0"), "Screen/Next lies under Screen/Back"},
        {button("Next", "0 0") + object("Night", "anchor='0 0 1 1' size='0 0'", "<Image/>") +
             button("Yes", "0 0"),
         ""},
        {button("Next", "0 0") + object("Unseen", "anchor='0 0 1 1' size='0 0'", "<Image alpha='0'/>"),
         "under Screen/Unseen"},
        {list(button("Last", "0 -950")), ""},
        {list(button("Beyond", "0 -1100")), "Beyond is 150 px outside Screen/List"},
        {list(button("Beside", "200 0")), "Beside is 50 px outside Screen/List"},
        {list(button("Third", "0 700")) + button("Bar", "0 -100"), ""},
        {list(button("First", "0 950")) + object("Bar", "position='0 0' size='400 400'", "<Image/>"),
         "under Screen/Bar"},
    };
    // One file serves all rows and is written anew for each.
    const std::string file = testing::TempDir() + "check_test.xml";
    for (const auto& [objects, fault, meant] : cases) {
        SCOPED_TRACE(objects);
        Files::Write(file, "<scene>" + object("Screen", "", "<Canvas/>" + objects) + "</scene>");
        // With an empty meant the command has no argument and excuses nothing.
        std::istringstream script("scene " + file + "\ncheck " + meant);
        std::ostringstream found;
        // The driver reports success exactly when the row plants no fault. Both of its streams go
        // to the same text, so the message is found in either.
        EXPECT_EQ(Driver::Run(script, "test", found, found), fault.empty()) << found.str();
        // An empty fault is found in any text, so for sound scenes the line above does the
        // checking.
        EXPECT_NE(found.str().find(fault), std::string::npos) << found.str();
    }
}
