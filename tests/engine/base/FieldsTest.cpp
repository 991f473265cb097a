/*
 * Checks the tables through which members of a class are read, set and called by name. A class
 * lists its members once in Describe, and Fields::TableOf makes them available as Field entries
 * that convert from and to Value. Machine covers the kinds of members, and Loud adds to and
 * replaces its entries as a derived class with a second base. Values that don't fit must leave the
 * object as it was.
 */
#include "base/Fields.h"

#include <gtest/gtest.h>

enum class Side { Left, Right };
template <>
struct EnumNames<Side> {
    // Names stand in the order of the enumerators, since Right is matched to the value 1.
    static constexpr std::array names{"Left", "Right"};
};

namespace {

struct Part {
    int size = 1;
    void Describe(Fields& f) { f("size", size); }
};

class Machine : public Subscriber {
public:
    virtual void Describe(Fields& f) {
        f("title", title)("side", side)("level", level)("parts", parts)("sizes", sizes);
        f.Property("speed", &Machine::GetSpeed, &Machine::SetSpeed);
        f.Value("isFast", &Machine::IsFast);
        f.Operation("Add", &Machine::Add);
    }

    std::string title;
    Side side = Side::Left;
    std::optional<int> level;
    std::vector<Part> parts;
    OrderedMap<std::string, float> sizes;
    int changes = 0;

    float GetSpeed() const { return mSpeed; }
    // Counts the calls, so a test can tell whether a value went through the setter.
    void SetSpeed(float speed) { mSpeed = speed, ++changes; }
    bool IsFast() const { return mSpeed > 10; }
    int Add(int a, const std::string& b) { return a + static_cast<int>(b.size()); }

private:
    float mSpeed = 1;
};

// The second base stands behind the first, so its members need another address.
struct Counter {
    virtual ~Counter() = default;
    int GetCount() const { return count; }
    void SetCount(int value) { count = value; }
    void Raise() { ++count; }
    int count = 5;
};

class Loud : public Machine, public Counter {
public:
    // The base describes itself first, so the entries below replace those of the same name: title
    // becomes read-only and speed a plain member.
    void Describe(Fields& f) override {
        Machine::Describe(f);
        f.Value("title", &Loud::GetLoudTitle);
        f("speed", speed);
        f.Property("count", &Counter::GetCount, &Counter::SetCount);
        f.Operation("Raise", &Counter::Raise);
    }
    std::string GetLoudTitle() const { return title + "!"; }
    int speed = 3;
};

// The table belongs to the object's actual class, so a Loud passed as a Machine also finds its
// count.
const Field& Find(Machine& machine, std::string_view name) { return *Fields::TableOf(machine).Find(name); }

TEST(Fields, ReadAndSetThroughValues) {
    Machine machine;
    struct Case {
        const char* field;
        Value value;
        bool fits;
        const char* after;
    };
    // The cases run in turn on one machine, so each starts from what the last one left: level
    // keeps 12 when 1e12 is beyond an int, then an empty value clears it. An enum takes a name or
    // a number but reads as its number. A list such as parts has no text, shown by null.
    const Case cases[] = {
        {"title", 7, true, "7"},         {"side", "Right", true, "1"},     {"side", "Up", false, "1"},
        {"side", 0, true, "0"},          {"level", "x", false, nullptr},   {"level", "12", true, "12"},
        {"level", 1e12, false, "12"},    {"level", {}, true, nullptr},     {"speed", "2.5", true, "2.5"},
        {"speed", "fast", false, "2.5"}, {"isFast", true, false, "false"}, {"parts", 1, false, nullptr},
    };
    for (const Case& c : cases) {
        const Field& field = Find(machine, c.field);
        EXPECT_EQ(field.Set(&machine, c.value), c.fits) << c.field;
        EXPECT_EQ(field.Get(&machine).ToText(), c.after ? std::optional<std::string>(c.after) : std::nullopt)
            << c.field;
    }
    EXPECT_EQ(machine.changes, 1) << "a value that doesn't fit must not reach the setter";
}

TEST(Fields, OperationsTakeWhatConverts) {
    Machine machine;
    const Field& add = Find(machine, "Add");
    EXPECT_EQ(add.Call(&machine, {"40", "ab"}), Value(42));
    // Missing arguments become 0 and an empty text. One that is given but doesn't convert throws
    // instead of counting as 0.
    EXPECT_EQ(add.Call(&machine, {}), Value(0));
    EXPECT_THROW(add.Call(&machine, {"x"}), std::invalid_argument);
}

TEST(Fields, DescribingANameAgainReplacesAllOfItInPlace) {
    Loud loud;
    loud.title = "Hey";
    // The replaced title keeps its first place, so the order of the base stays.
    EXPECT_EQ(Fields::TableOf(loud).GetFields()[0].name, "title");
    EXPECT_EQ(Find(loud, "title").Get(&loud), Value("Hey!"));
    EXPECT_FALSE(Find(loud, "title").IsSettable());

    EXPECT_TRUE(Find(loud, "speed").Set(&loud, 9));
    EXPECT_EQ(loud.speed, 9);
    // Still 0, so the setter of Machine was not left behind in the replaced entry.
    EXPECT_EQ(loud.changes, 0);
}

#ifndef NDEBUG
// So is that of each other type, by all tests that use it.
TEST(Fields, ADescriptionThatDependsOnTheObjectIsRefused) {
    struct Moody {
        bool isOpen = false;
        void Describe(Fields& f) {
            f("isOpen", isOpen);
            if (isOpen) f("width", width);
        }
        int width = 0;
    };
    Fields::TableOf(Moody{});
    // The open object would add width to what the closed one described. One table serves all
    // objects of a type, so their descriptions must agree.
    EXPECT_THROW(Fields::TableOf(Moody{true}), std::logic_error);
}
#endif

TEST(Fields, MembersOfASecondBaseAreReached) {
    Loud loud;
    // Counter lies at another address than the start of Loud. Without that shift the value 8 would
    // be written into Machine's part. Raise then makes it 9.
    EXPECT_TRUE(Find(loud, "count").Set(&loud, 8));
    Find(loud, "Raise").Call(&loud, {});
    EXPECT_EQ(Find(loud, "count").Get(&loud), Value(9));
}

}  // namespace
