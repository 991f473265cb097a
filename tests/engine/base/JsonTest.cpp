/*
 * Checks how records travel between C++ and JSON by way of `Describe`, the one list of members
 * that serves both reading and writing. `Json` reads strictly: a wrong value throws a
 * `FormatError` that names its place. `ForeignJson` reads the same records but gives up only the
 * odd value and logs it. `Book` has members of many kinds and is the target of most tests, which
 * compare either its fields or the text written from it.
 */
#include "base/ForeignJson.h"

#include <gtest/gtest.h>

#include <sstream>

#include "base/DateTime.h"
#include "base/Logging.h"

enum class Language { English, Chinese };
template <>
struct EnumNames<Language> {
    // Names go by the position of the enumerator, so a new language needs its name at the same
    // place: `cn` is second, as Chinese is.
    static constexpr std::array names{"en", "cn"};
    static constexpr bool isText = true;
};

// Without `EnumNames` the number stands in the document: `"mood": 1` is read as Merry and Calm is
// written as 0.
enum class Mood { Calm, Merry };

struct Animal {
    virtual ~Animal() = default;
    virtual void Describe(Fields& f) { f("name", name); }
    std::string name;
};

struct Bird : Animal {
    int wings = 2;
    // The base goes first, so `name` is written before `wings`.
    void Describe(Fields& f) override { Animal::Describe(f), f("wings", wings); }
};

template <>
struct RecordKinds<Animal> {
    static constexpr std::string_view member = "$kind";
    // Must mirror `GetName`: the empty name stands for a plain Animal, which is written without
    // `$kind`, and null makes the reader report an unknown kind of record.
    static std::unique_ptr<Animal> Create(std::string_view name) {
        if (name == "bird") return std::make_unique<Bird>();
        return name.empty() ? std::make_unique<Animal>() : nullptr;
    }
    static std::string_view GetName(const Animal& animal) {
        // A further subclass needs a case here and in `Create`, or it would be written as a plain
        // Animal and lose its kind on the way back.
        return dynamic_cast<const Bird*>(&animal) ? "bird" : "";
    }
};

namespace {

struct Author {
    std::string name = "nobody";
    std::optional<int> age;
    void Describe(Fields& f) { f("name", name)("age", age); }
};

struct Book {
    std::string id;
    std::optional<std::string> title;
    int pages = 12;
    float price = 0.1f;
    bool isNew = true;
    Mood mood = Mood::Calm;
    Color color;
    std::optional<DateTime> date;
    std::vector<Author> authors;
    OrderedMap<Language, std::vector<int>> marks;
    std::vector<std::shared_ptr<Animal>> animals;
    std::optional<JsonText> extra;

    std::string GetLabel() const { return id + "!"; }
    // Multiplying by ten gives the setter away: had reading `tens` called it with any number,
    // `pages` would be a multiple of ten and not the 12 that the test of odd values expects.
    void SetPages(int value) { pages = value * 10; }
    int GetPages() const { return pages; }
    void Flip() {}

    void Describe(Fields& f) {
        // The order of these calls is the order of the written members.
        f("id", id)("title", title)("pages", pages)("price", price)("isNew", isNew)("mood", mood);
        f("color", color)("date", date)("authors", authors)("marks", marks)("animals", animals)("extra",
                                                                                                extra);
        f.Property("tens", &Book::GetPages, &Book::SetPages);
        // Has a getter only, so it is written, while a `Label` in a document is passed over, as
        // the 5 in the first test is.
        f.Value("Label", &Book::GetLabel);
        f.Operation("Flip", &Book::Flip);
    }
};

TEST(Json, ReadsMembersOfAllKinds) {
    // Holds conversions that strict reading still allows: the number 40 becomes the text "40" and
    // the text "7" the number 7. The unknown member is skipped whole, so the `title` inside it
    // must not reach the book.
    const auto book = Json::Read<Book>(R"({
        "unknown": {"deep": [1, {"title": "no"}]}, "id": 40, "pages": "7", "price": 2, "isNew": false, "mood": 1,
        "title": null, "color": {"r": 0.5, "g": 0, "b": 0}, "date": "2024-05-01T10:00:00Z", "Label": 5,
        "authors": [{"name": "A\u00e9\ud83d\ude00", "age": 0}, {}, null],
        "marks": {"cn": [3, 4], "en": []},
        "animals": [{"name": "owl", "wings": 1, "$kind": "bird"}, {"name": "cat"}, null],
        "extra": {"a": [1, 2.50, "x\n"], "a": true}
    })");
    EXPECT_EQ(book.id, "40");
    EXPECT_FALSE(book.title);
    EXPECT_EQ(book.pages, 7);
    EXPECT_EQ(book.price, 2);
    EXPECT_FALSE(book.isNew);
    EXPECT_EQ(book.mood, Mood::Merry);
    EXPECT_EQ(book.color, (Color{0.5f, 0, 0, 1}));
    EXPECT_EQ(book.date->ToBritish(), "01/05/2024 10:00:00");
    // The null still makes an author, whereas the null among `animals`, which are pointers, is
    // dropped and leaves two of three.
    ASSERT_EQ(book.authors.size(), 3u);
    EXPECT_EQ(book.authors[0].name, "Aé😀");
    // An optional equals 0 only if it holds a value, so this also shows that 0 is not taken for a
    // missing age.
    EXPECT_EQ(book.authors[0].age, 0);
    EXPECT_EQ(book.authors[1].name, "nobody");
    EXPECT_EQ(book.marks,
              (OrderedMap<Language, std::vector<int>>{{Language::Chinese, {3, 4}}, {Language::English, {}}}));
    ASSERT_EQ(book.animals.size(), 2u);
    // `$kind` stands last in its record, so the kind has to be found before the other members can
    // be read into the right class.
    EXPECT_EQ(dynamic_cast<Bird&>(*book.animals[0]).wings, 1);
    EXPECT_EQ(book.animals[1]->name, "cat");
    // Only the blanks between tokens go: 2.50 keeps its zero and both members named `a` stay.
    EXPECT_EQ(book.extra->text, R"({"a":[1,2.50,"x\n"],"a":true})");
}

TEST(Json, KeepsThePlacesOfOptionalItems) {
    const auto authors = Json::Read<std::vector<std::optional<Author>>>("[null, {\"age\": 7}]");
    ASSERT_EQ(authors.size(), 2u);
    EXPECT_FALSE(authors[0]);
    EXPECT_EQ(authors[1]->age, 7);
}

TEST(Json, AWrongDocumentNamesThePlaceAndLeavesTheTarget) {
    struct Case {
        const char* text;
        const char* message;
    };
    // The word `secret` stands in several documents and in no message, since an error tells the
    // place and what was expected, not the value. Columns count from one: `{"title": "x"}` takes
    // 14 and a blank one more, so the stray word is at column 16.
    const Case cases[] = {
        {R"({"title": "x", "authors": [{}, {"age": "secret"}]})", "authors[1].age: expected whole number"},
        {R"({"title": "x", "pages": 1.5})", "pages: expected whole number"},
        {R"({"title": "x", "pages": true})", "pages: expected whole number"},
        {R"({"title": "x", "tens": []})", "tens: expected whole number"},
        {R"({"title": "x", "id": {}})", "id: expected text"},
        {R"({"title": "x", "isNew": 1})", "isNew: expected flag"},
        {R"({"title": "x", "color": "red"})", "color: expected colour"},
        {R"({"title": "x", "marks": {"fr": []}})", "marks[0]: unknown key"},
        {R"({"title": "x", "animals": [{"$kind": "system"}]})", "animals[0]: unknown kind of record"},
        {R"({"title": "x", "animals": [{"$kind": "bird", "wings": "secret"}]})",
         "animals[0].wings: expected whole number"},
        {"[]", "expected record"},
        {"{\"title\": \"x\",\n \"secret", "line 2, column 8: not valid JSON"},
        {"", "line 1, column 1: not valid JSON"},
        {R"({"title": "x"} secret)", "line 1, column 16: not valid JSON"},
    };
    Book book;
    for (const Case& c : cases) {
        try {
            Json::Read(c.text, book);
            ADD_FAILURE() << c.text;
        } catch (const FormatError& error) {
            EXPECT_STREQ(error.what(), c.message) << c.text;
        }
        // Most documents give a title before the mistake, so a reader that filled the target as it
        // went would leave "x" here, and in all later cases too, as they share the book.
        EXPECT_FALSE(book.title) << c.text;
    }
}

TEST(Json, TakesOnlyWhatIsJson) {
    const std::pair<const char*, const char*> texts[] = {
        {R"("longer than eight letters")", "longer than eight letters"},
        {R"("\"\\\/\b\f\n\r\t\u0041 and on")", "\"\\/\b\f\n\r\tA and on"},
        {R"("\u00e9\u4e2d\ud83d\ude00")", "é中😀"},
        {R"("é中😀, as they are")", "é中😀, as they are"},
        {" -12 ", "-12"},
        {"1.5E+2", "150"},
    };
    for (const auto& [text, value] : texts) EXPECT_EQ(Json::Read<std::string>(text), value) << text;

    // The texts are split at `~`, which occurs in none of them; a line break would not do, as one
    // text contains it. The last row holds bytes that are not UTF-8: an overlong form, a
    // surrogate, a code point past U+10FFFF, a sequence cut short and a lone continuation byte.
    std::istringstream others(
        "01~1.~.5~1e~+1~-~1e999~nulll~tru~'a'~[1,]~[1 2]~[]]~{a:1}~{\"a\" 1}~{\"a\"}~{\"a\":1,}~"
        "\"open~\"a\nb\"~\"\\~\"\\x\"~\"\\u12g4\"~\"\\ud83d\"~\"\\ude00\"~"
        "\"\xc0\x80\"~\"\xed\xa0\x80\"~\"\xf4\x90\x80\x80\"~\"\xe2\x82\"~\"\x80 alone\"");
    for (std::string text; std::getline(others, text, '~');) {
        EXPECT_THROW(Json::Read<JsonText>(text), FormatError) << text;
    }
}

TEST(Json, GarbageEndsInAnError) {
    // Reading that went one call deeper for each bracket, without a limit, would use up the stack,
    // and that ends the process instead of throwing. The depth is therefore tried in raw text, in
    // an unknown member and in a list of records.
    const std::string many(3'000'000, '[');
    std::string objects;
    for (int i = 0; i < 300'000; ++i) objects += R"({"extra":)";
    for (const std::string& text :
         {many, objects, R"({"extra":)" + many, R"({"unknown":)" + many, R"({"animals":[)" + objects,
          std::string(3'000'000, '\xff'), std::string(9, '\0')}) {
        EXPECT_THROW(Json::Read<Book>(text), FormatError) << text.substr(0, 20);
    }
}

TEST(Json, WritesInTheOrderDescribed) {
    Book book;
    book.id =
        "a\"\\\n\x01\xff"
        "é";
    book.date = DateTime::FromDate(2024, 5, 1);
    book.authors = {{"A", 5}, {}};
    book.marks = {{Language::Chinese, {1, 2}}, {Language::English, {}}};
    book.animals = {std::make_shared<Bird>(), std::make_shared<Animal>()};
    // Without nulls, `title`, `extra` and the second author's age are left out. The byte FF is no
    // UTF-8 and comes out as U+FFFD, and `Flip`, an operation, is not written.
    EXPECT_EQ(
        Json::Write(book, {.hasNulls = false}),
        R"({"id":"a\"\\\n\u0001)"
        "\uFFFD"
        R"(é","pages":12,"price":0.1,"isNew":true,"mood":0,)"
        R"("color":{"r":1,"g":1,"b":1,"a":1},"date":"2024-05-01T00:00:00",)"
        R"("authors":[{"name":"A","age":5},{"name":"nobody"}],"marks":{"cn":[1,2],"en":[]},)"
        R"("animals":[{"$kind":"bird","name":"","wings":2},{"name":""}],"tens":12,"Label":"a\"\\\n\u0001)"
        "\uFFFD"
        R"(é!"})");
    EXPECT_EQ(Json::Write(std::vector<Author>{{"A", {}}}, {.isIndented = true}),
              "[\n  {\n    \"name\": \"A\",\n    \"age\": null\n  }\n]");
    // Floats get the shortest usual text, not the digits of the nearest double, and infinity, for
    // which JSON has no number, becomes null.
    EXPECT_EQ(
        Json::Write(std::vector<float>{0, 100'000, 0.0001f, 1e20f, std::numeric_limits<float>::infinity()}),
        "[0,100000,0.0001,1e+20,null]");
}

TEST(Json, TextIsSplicedIn) {
    Book book;
    book.extra = JsonText{R"({"b":1})"};
    EXPECT_TRUE(Json::Write(book).find(R"("extra":{"b":1})") != std::string::npos);
    // Members of both records are put side by side as text, so the second `id` stays and inner
    // blanks too. The comma has to go when either side is empty, as in the next two lines.
    EXPECT_EQ(Json::Join(R"({"id":2})", "{ \"a\": 1, \"id\":2 }\n"), R"({"id":2,"a": 1, "id":2})");
    EXPECT_EQ(Json::Join("{}", R"({"a":{}})"), R"({"a":{}})");
    EXPECT_EQ(Json::Join("{ }", "{}"), "{}");
}

TEST(Json, SkipsAByteOrderMark) { EXPECT_EQ(Json::Read<int>("\xEF\xBB\xBF 7"), 7); }

TEST(ForeignJson, OneOddValueCostsOnlyItself) {
    struct Case {
        const char* member;
        const char* value;
        const char* read;  // as it is written again
    };
    // An empty `read` means the member is absent when written without nulls. A value that can't be
    // used leaves the default, such as 12 pages; in lists and maps the odd item is dropped, but a
    // record with one odd member is kept without that member.
    const Case cases[] = {
        {"isNew", "0", "false"},
        {"isNew", "2", "true"},
        {"pages", R"("many")", "12"},
        {"pages", "1e999", "12"},
        {"price", R"({"sum": [1]})", "0.1"},
        {"title", "[]", ""},
        {"title", R"("Bo \ud83d!")", "\"Bo \uFFFD!\""},
        {"title", "\"Bo \xf0\x9f\x98\"", "\"Bo \uFFFD\""},
        {"date", R"("")", ""},
        {"tens", R"("ten")", "12"},
        {"marks", R"({"fr": [7], "en": [1, "x", 2, true]})", R"({"en":[1,2]})"},
        {"authors", R"([5, {"name": "A", "age": "old"}, [], {"age": 7}, "B"])",
         R"([{"name":"A"},{"name":"nobody","age":7}])"},
        {"animals", R"([{"$kind": "system"}, {"$kind": "bird", "name": "owl", "wings": "two"}, 5])",
         R"([{"$kind":"bird","name":"owl","wings":2}])"},
    };
    for (const Case& c : cases) {
        // The `mood` after the odd value and the second book show that reading goes on behind it.
        const std::string odd = std::string("{\"") + c.member + "\": " + c.value + R"(, "mood": 1})";
        const auto books = ForeignJson::Read<std::vector<Book>>("[" + odd + R"(, {"id": 2}])");
        ASSERT_EQ(books.size(), 2u) << odd;
        EXPECT_EQ(books[0].mood, Mood::Merry) << odd;
        EXPECT_EQ(Json::FindMember(Json::Write(books[0], {.hasNulls = false}), c.member), c.read) << odd;
    }
    // Tolerance ends at the document itself: it has to be whole JSON and a list at the top.
    for (const char* text : {"{}", "7", "<html>", R"([{"id": 2})", R"([{"id": "})"}) {
        EXPECT_THROW(ForeignJson::Read<std::vector<Book>>(text), FormatError) << text;
    }
}

TEST(ForeignJson, LogsAnOddMemberOnce) {
    Subscriber owner;
    std::string log;
    EventLogged().Add(owner, [&](const LogLine& line) { log += line.text + "\n"; });
    // `pages` is odd in two books but logged for the first only, so the index in the list does not
    // make it another member. `authors[0].age` is one and gets its own line.
    ForeignJson::Read<std::vector<Book>>(R"([{}, {"pages": "x", "authors": [{"age": []}]}, {"pages": "y"}])");
    EXPECT_EQ(log,
              "Left out of an answer: [1].pages: expected whole number\n"
              "Left out of an answer: [1].authors[0].age: expected whole number\n");
}

TEST(Json, FindsAMemberWithoutReadingTheRest) {
    // The result is a slice of the input with its blanks untouched. A `result` deeper down or
    // inside a string doesn't count, and text that is cut off or no record gives "" instead of an
    // error, while a null that is there gives "null".
    const std::pair<const char*, const char*> cases[] = {
        {R"({"result": [1, {"a": 2}] , "b": 3})", R"([1, {"a": 2}])"},
        {R"( {"a": {"result": 1}, "b": "}\\\"result\"", "c": [], "result": "x\"y"})", R"("x\"y")"},
        {R"({"a": -1.5e3,"result":true })", "true"},
        {R"({"a": 1, "result": null})", "null"},
        {"\xEF\xBB\xBF{\"result\": 1}", "1"},
        {R"({"a": "result"})", ""},
        {R"({})", ""},
        {R"({"a": [1, 2)", ""},
        {R"({"result": "cut off\)", ""},
        {R"(["result", 1])", ""},
        {"<html>result</html>", ""},
        {"", ""},
    };
    for (const auto& [object, member] : cases)
        EXPECT_EQ(Json::FindMember(object, "result"), member) << object;
}

}  // namespace
