/*
 * Reads books from strings and checks what becomes of their values, variables, animations and
 * encodings. The rule behind most cases is that a variable which can't be read as the type asked
 * for gives a zero value, whereas a document with a broken structure or a bad number in a field
 * throws FormatError. Elements that are unknown are passed over.
 */
#include <gtest/gtest.h>

#include "base/FormatError.h"
#include "book_runtime/document/BookDocument.h"
#include "book_runtime/document/ReadDocuments.h"

TEST(DocumentTest, VariablesReadAsWhatIsAskedFor) {
    struct Case {
        const char* text;
        bool flag;
        int whole;
        float number;
        Color color;
    };
    const Color none{0, 0, 0, 0};
    // Spaces around a value don't count, and "1" is a number but no true flag. "12.0" is not a
    // whole number, though it is a float. One comma may stand for the decimal point, but "1.234,5"
    // is refused. Numbers too large for the type give 0, as 99999999999 does for int and 1e99 for
    // float.
    const Case cases[] = {
        {"", false, 0, 0, none},
        {" TRUE ", true, 0, 0, none},
        {"1", false, 1, 1, none},
        {" 12 ", false, 12, 12, none},
        {"12.0", false, 0, 12, none},
        {"1,5", false, 0, 1.5f, none},
        {"1.234,5", false, 0, 0, none},
        {"#F00", false, 0, 0, {1, 0, 0, 1}},
        {"#FF0000FF", false, 0, 0, {1, 0, 0, 1}},
        {"red", false, 0, 0, {1, 0, 0, 1}},
        {"#12", false, 0, 0, none},
        {"99999999999", false, 0, 99999999999.f, none},
        {"1e99", false, 0, 0, none},
        {"nan", false, 0, 0, none},
    };
    for (const Case& each : cases) {
        EXPECT_EQ(Xml::Variable("", each.text).Get<bool>(), each.flag) << each.text;
        EXPECT_EQ(Xml::Variable("", each.text).Get<int>(), each.whole) << each.text;
        EXPECT_FLOAT_EQ(Xml::Variable("", each.text).Get<float>(), each.number) << each.text;
        EXPECT_EQ(Xml::Variable("", each.text).Get<Color>(), each.color) << each.text;
    }
    // Tabs are written as a marker in variables and turned back when read as a string.
    Xml::Variable variable("", "a<[TAB]>b");
    EXPECT_EQ(variable.Get<std::string>(), "a\tb");
    variable.Set(Color{1, 0.5f, 0, 1});
    // 0.5 * 255 = 127.5 is rounded up to 128, which is 80 in hex.
    EXPECT_EQ(variable.value, "#FF8000FF");
}

TEST(DocumentTest, VariablesAreFoundByTheirOlderNamesToo) {
    Xml::Layer layer;
    layer.SetVariable("bg_color", "old");
    EXPECT_EQ(Xml::FindVariable(layer.variables, Xml::VariableType::BgColor)->value, "old");
    // When both names are used, the newer one wins.
    layer.SetVariable("bgcolor", "new");
    EXPECT_EQ(Xml::FindVariable(layer.variables, Xml::VariableType::BgColor)->value, "new");
    // Names are told apart by case, so this one isn't found.
    layer.SetVariable("Color", "capital");
    EXPECT_EQ(Xml::FindVariable(layer.variables, Xml::VariableType::Color), nullptr);
}

TEST(DocumentTest, AnimationsGoFromKeyToKey) {
    struct Case {
        int interpolation;
        float weight;
        float middle;
    };
    // Time 1 is halfway between the keys, so linear gives 5. Kind 2 gives 10 * sin(45°) = 7.071
    // and kind 3 gives 10 * (1 - cos(45°)) = 2.929. Kind 6 goes beyond the end value on its way,
    // and the unknown 99 falls back to linear.
    const Case cases[] = {{0, 0, 5}, {1, 0, 5},     {2, 0, 7.071f}, {3, 0, 2.929f},
                          {4, 0, 5}, {4, 1, 10.0f}, {6, 0, 10.51f}, {99, 0, 5}};
    for (const Case& each : cases) {
        Xml::LayerAnimationProperty property;
        // The later key is created first, and the curve must still go from time 0 to time 2.
        // Outside the keys the nearest value holds.
        property.UpdateOrCreateKey(2, true, 10);
        property.UpdateOrCreateKey(0, true, 0);
        property.keys.back()->interpolation = each.interpolation;
        property.keys.back()->weight = each.weight;
        EXPECT_FLOAT_EQ(property.GetValue(-1), 0);
        EXPECT_NEAR(property.GetValue(1), each.middle, 0.02f) << each.interpolation;
        EXPECT_FLOAT_EQ(property.GetValue(3), 10);
    }
    EXPECT_EQ(Xml::LayerAnimationProperty().GetValue(1), 0);
}

TEST(DocumentTest, ChannelsOfOlderBooksMakeUpTheColor) {
    Xml::LayerAnimation animation;
    const auto set = [&](int type, float value) {
        animation.CreateProperty(type);
        animation.UpdateProperty(type, 0, true, value);
    };
    set(Xml::LayerAnimationProperty::ColorG_DEPRECATED, 0.5f);
    set(Xml::LayerAnimationProperty::ColorA_DEPRECATED, 0.2f);
    // Channels without an animation, here red and blue, keep those of the color passed in.
    EXPECT_EQ(animation.GetAnimationColor(0, {1, 1, 1, 1}, 0), Color(1, 0.5f, 1, 0.2f));
    set(Xml::LayerAnimationProperty::Opacity, 0.7f);
    // Opacity takes precedence over the older alpha channel, so 0.7 replaces 0.2.
    EXPECT_EQ(animation.GetAnimationColor(0, {1, 1, 1, 1}, 0), Color(1, 0.5f, 1, 0.7f));
}

TEST(DocumentTest, SkipsWhatItDoesntKnowButRefusesWhatItCantRead) {
    const auto read = Xml::ReadBook;
    const auto book = read(
        "<book><new/><pages><page><length>4.5</length><gameoverlay> false "
        "</gameoverlay><layers><layer type='Image'><guid/></layer></layers>"
        "<effects><sound/></effects></page>"
        "<other/></pages></book>");
    ASSERT_EQ(book.pages.size(), 1u);
    EXPECT_EQ(book.pages[0]->length, 4.5f);
    EXPECT_TRUE(book.pages[0]->hasenddelay);
    EXPECT_FALSE(book.pages[0]->gameoverlay);
    EXPECT_TRUE(book.pages[0]->effects.empty());
    // In turn: no document, an element left open, the wrong root, a size that is no number and an
    // empty length.
    for (const char* broken : {"", "<book>", "<pages/>", "<book><fontsize>large</fontsize></book>",
                               "<book><pages><page><length/></page></pages></book>"}) {
        EXPECT_THROW(read(broken), FormatError) << broken;
    }
}

TEST(DocumentTest, ReadsTheEncodingThatADocumentNames) {
    // There is no declaration here, so the byte order mark alone tells the encoding.
    const std::u16string units = u"\uFEFF<book><id>月</id></book>";
    // The second character of the GB2312 case lies outside that set and needs its superset GBK.
    // The document that claims utf-16 is really UTF-8, and so is the one with an unknown name, and
    // both must be read as such.
    const std::pair<std::string, std::string> cases[] = {
        {"<?xml version='1.0' encoding='windows-1252'?><book><id>Caf\xE9</id></book>", "Café"},
        {"<?xml version=\"1.0\" encoding=\"GB2312\"?><book><id>\xD4\xC2\x89\x56</id></book>", "月塚"},
        {"<?xml version='1.0' encoding='utf-16'?><book><id>月</id></book>", "月"},
        {"<?xml version='1.0' encoding='mine'?><book><id>月</id></book>", "月"},
        {"\xEF\xBB\xBF<?xml version='1.0'?><book><id>月</id></book>", "月"},
        {std::string(reinterpret_cast<const char*>(units.data()), 2 * units.size()), "月"},
    };
    for (const auto& [document, id] : cases) EXPECT_EQ(Xml::ReadBook(document).id, id) << document;
}

TEST(DocumentTest, LeavesOutOrRefusesWhatIsBeyondAllReason) {
    const auto repeat = [](const std::string& text, int count) {
        std::string all;
        for (int i = 0; i < count; ++i) all += text;
        return all;
    };
    // Each text has 250 characters. 1000 layers would hold 250,000 of them, and the total allowed
    // runs out before that, so the last layer kept has an empty text.
    const std::string layer =
        "<layer><variables><Variable name='text' value='" + repeat("word ", 50) + "'/></variables></layer>";
    const auto book = Xml::ReadBook("<book><pages><page><layers>" + repeat(layer, 1200) +
                                    "</layers></page></pages></book>");
    const auto& layers = book.pages.at(0)->layers;
    EXPECT_EQ(layers.size(), 1000u);
    EXPECT_NE(layers.front()->variables[0]->value, "");
    EXPECT_EQ(layers.back()->variables[0]->value, "");
    // Too many layers are cut off, but too many pages refuse the whole book.
    EXPECT_THROW(Xml::ReadBook("<book><pages>" + repeat("<page/>", 6000) + "</pages></book>"), FormatError);
}
