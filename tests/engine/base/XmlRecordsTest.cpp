/*
 * Checks reading XML into records that list their members in `Describe`. A member may stand as an
 * element or as an attribute, in any order; what is unknown is skipped, and what is missing keeps
 * its default. A wrong value or broken XML throws a `FormatError`, in most cases with the line.
 */
#include "base/XmlRecords.h"

#include <gtest/gtest.h>

#include "base/DateTime.h"

enum class Shape { Round, Square };
template <>
struct EnumNames<Shape> {
    // The names are not used in the XML: there 1 means Square, and the word `Square` is refused.
    static constexpr std::array names{"Round", "Square"};
};

namespace {

struct Setting {
    std::string name, value;
    void Describe(Fields& f) { f("name", name)("value", value); }
};

struct Leaf {
    std::string text = "none";
    Shape shape = Shape::Round;
    float size = 1.5f;
    bool isGreen = true;
    Vec2 pivot{0.5f, 0.5f};
    std::optional<DateTime> date;
    std::vector<Setting> settings;
    std::vector<std::string> words;
    std::vector<Leaf> leaves;
    void Describe(Fields& f) {
        f("text", text)("shape", shape)("size", size)("isGreen", isGreen)("pivot", pivot)("date", date);
        f("settings", settings)
            .Items("Setting")("words", words)
            .Items("string")("leaves", leaves)
            .Items("leaf");
    }
};

TEST(XmlRecords, ReadsElementsAndAttributesInAnyOrder) {
    // Unknown things stand at several levels: the attribute `foo`, the element `foo` with a `text`
    // of its own, and `other` among the leaves. None may change a member or count as an item.
    const auto leaf = XmlRecords::Read<Leaf>(
        R"(<?xml version="1.0"?><!DOCTYPE leaf [<!ENTITY e SYSTEM "file:///etc/passwd">]>
        <leaf foo="1">
            <leaves><leaf><isGreen>0</isGreen><size> -1e2 </size></leaf><other/><leaf/></leaves>
            <pivot><y>0.25</y></pivot>
            <foo><text>no</text></foo>
            <shape>1</shape>
            <date>
                2024-05-01T10:00:00 </date>
            <words><string> </string><string/><string>a&lt;<!-- - -->b<![CDATA[<c>]]></string></words>
            <settings><Setting name="a" value="1&#9;2	3"/></settings>
            <text></text>
        </leaf>)",
        "leaf");
    // An empty element sets the text to "", whereas the missing one in the second inner leaf
    // leaves "none".
    EXPECT_EQ(leaf.text, "");
    EXPECT_EQ(leaf.shape, Shape::Square);
    // Only `y` is given, so `x` keeps its 0.5.
    EXPECT_EQ(leaf.pivot, (Vec2{0.5f, 0.25f}));
    EXPECT_TRUE(leaf.date);
    // A text of blanks is kept, unlike the blanks around numbers and dates, and the pieces around
    // a comment and a CDATA section are joined.
    EXPECT_EQ(leaf.words, (std::vector<std::string>{" ", "", "a<b<c>"}));
    ASSERT_EQ(leaf.settings.size(), 1u);
    EXPECT_EQ(leaf.settings[0].value, "1\t2 3") << "a raw tab becomes a blank, a written one stays";
    ASSERT_EQ(leaf.leaves.size(), 2u);
    EXPECT_FALSE(leaf.leaves[0].isGreen);
    EXPECT_EQ(leaf.leaves[0].size, -100);
    EXPECT_EQ(leaf.leaves[1].text, "none");
}

TEST(XmlRecords, AWrongValueNamesItsLine) {
    struct Case {
        const char* text;
        const char* message;
    };
    const Case cases[] = {
        {"<leaf>\n<shape>Square</shape></leaf>", "line 2: expected whole number in shape"},
        {"<leaf>\n<size/></leaf>", "line 2: expected number in size"},
        {"<leaf><isGreen>True</isGreen></leaf>", "line 1: expected flag in isGreen"},
        {"<leaf><pivot>1 2</pivot><pivot><x>a</x></pivot></leaf>", "line 1: expected number in x"},
        {"<tree/>", "expected the root element leaf"},
        {"<leaf>\n<text></leaf>", "line 2: Start-end tags mismatch"},
        {"", "line 1: No document element found"},
    };
    for (const Case& c : cases) {
        try {
            XmlRecords::Read<Leaf>(c.text, "leaf");
            ADD_FAILURE() << c.text;
        } catch (const FormatError& error) {
            EXPECT_STREQ(error.what(), c.message) << c.text;
        }
    }
}

TEST(XmlRecords, DeepNestingEndsInAnError) {
    std::string text;
    // With 200,000 elements inside each other, a reader that recursed without a limit would run
    // out of stack instead of throwing.
    for (int i = 0; i < 100'000; ++i) text += "<leaf><leaves>";
    for (int i = 0; i < 100'000; ++i) text += "</leaves></leaf>";
    EXPECT_THROW(XmlRecords::Read<Leaf>(text, "leaf"), FormatError);
}

}  // namespace
