// The demo's data, as apps get it.
#include "base/Files.h"
#include "service/CallTest.h"
#include "ui_kit/forms/Validator.h"

namespace {

using Data = nlohmann::json;

// Every value below one, with the name of the member that it or its list stands in.
void Visit(const Data& value, const std::string& name,
           const std::function<void(const std::string&, const Data&)>& visit) {
    // A list isn't visited itself, but its parts are, under its name: {"bookIds": [3, 4]} visits
    // the object, then "bookIds" with 3 and "bookIds" with 4. Lists within lists pass the name on.
    if (!value.is_array()) visit(name, value);
    if (!value.is_structured()) return;
    for (const auto& [key, part] : value.items()) Visit(part, value.is_array() ? name : key, visit);
}

// Gives "7" for both the number 7 and the text "7", so ids compare equal whichever way they are
// written.
std::string TextOf(const Data& id) { return id.is_string() ? id.get<std::string>() : id.dump(); }

Data ReadData(const std::string& name) {
    return Data::parse(Files::Read("service/data/" + name + ".json").value());
}

class DemoTest : public CallTest {
protected:
    // A Monday just after midnight, when "this week" and "today" have least to show.
    DemoTest() : CallTest({"--time", DateTime::FromDate(2026, 6, 1, 0, 5).ToUtc().ToIso()}) {
        SignIn("family@demo.example", "Picture-books1");
    }
    // Runs once, before the first test of the suite is built. The path is relative to the
    // project's root.
    static void SetUpTestSuite() { ASSERT_EQ(std::system("tools/make-library"), 0); }

    // All that the family can ask for, by the name of the list.
    Data FetchAll(const std::string& locale) {
        Data all{{"children", Get("children")}, {"questionBank", Get("questionBank")}};
        for (const char* list :
             {"config", "terms", "taxonomies", "badges", "faq", "books/popular", "bookSeries",
              "bookPlaylists", "avatars", "uiTexts", "v2/books", "notifications"}) {
            // The key keeps its slashes, as in "v2/books", and the tests look lists up by that
            // spelling.
            all[list] = Get(list + ("?locale=" + locale));
        }
        for (Data& row : all["config"]) {
            // The promo is JSON inside a string. Parsed, its ids and links can be visited like the
            // rest.
            if (row["key"] == "promo") row["value"] = Data::parse(row["value"].get<std::string>());
        }
        for (const std::string child : {"child/11/", "child/12/", "child/13/"}) {
            for (const char* list : {"stat", "analizedVoices", "gamePlayResults", "comprehensionTests"}) {
                // Adds each child's answer as one element, so these lists hold lists. A key that
                // isn't there yet starts as null and becomes an array here.
                all[list].push_back(Get(child + list));
            }
            for (const char* list : {"notifications", "bookUserData"})
                all[list].push_back(Get(child + list + "?locale=" + locale));
        }
        return all;
    }
};

TEST_F(DemoTest, EveryIdRefersToSomething) {
    Data all = FetchAll("en");
    // These two come from the data files rather than from the service's answers.
    all["people"] = ReadData("people");
    all["tests"] = ReadData("comprehension")["tests"];
    std::map<std::string, std::set<std::string>> ids;
    for (const auto& [list, items] : all.items()) {
        Visit(items, "", [&, list = list](const std::string& name, const Data& value) {
            // Recordings lie one level deeper, in a list for each child, where the loop over "id"
            // below doesn't reach them. Tests are known by testId.
            const bool isOwn = list == "tests" ? name == "testId" : name == "recordingId";
            if (isOwn) ids[list].insert(TextOf(value));
        });
        for (const Data& item : items) {
            if (item.contains("id")) ids[list].insert(TextOf(item["id"]));
        }
    }
    // Users are keyed by their id, so the member's name is the id.
    for (const auto& [id, user] : all["people"]["users"].items()) ids["users"].insert(id);

    // For each list of ids, the members that refer to it. Entries that end in a slash are
    // beginnings of links, which the visit below cuts off and uses as the name. A member that
    // isn't named here goes unchecked, so a new kind of reference needs an entry.
    const std::map<std::string, std::set<std::string>> references{
        {"v2/books",
         {"bookId", "bookIds", "book", "books", "featuredBookId", "relatedBookIds", "latestBookIds",
          "book://", "bookbadge://", "app://book/"}},
        {"terms", {"terms", "levelTermId", "interestedTopics", "favoriteTopicIds", "developedSkillsets"}},
        {"taxonomies", {"taxonomyId"}},
        {"badges", {"badges", "badgeId"}},
        {"avatars", {"avatar"}},
        {"bookPlaylists",
         {"playlistId", "playlistID", "claimedPlaylistIds", "playlist://", "playlistbadge://"}},
        {"tests", {"comptest://"}},
        {"analizedVoices", {"analizedVoice://"}},
        {"users", {"parent", "teacher", "teacherId", "userId", "readerId"}},
    };
    Visit(all, "", [&](std::string name, const Data& value) {
        // A reference can be a bare id or an object that carries one: 7 and {"id": 7} both give
        // "7".
        std::string id = TextOf(value.contains("id") ? value["id"] : value);
        if (name == "link" || name == "buttonLink") {
            name = id.substr(0, id.rfind('/') + 1);
            id = id.substr(name.size(), id.find('?') - name.size());
        }
        for (const auto& [list, names] : references) {
            EXPECT_TRUE(!names.contains(name) || ids[list].contains(id))
                << name << " " << id << " is not in " << list;
        }
    });
    // The service must hand out the whole catalogue, or the checks above would have covered only a
    // part.
    EXPECT_EQ(all["v2/books"].size(), ReadData("catalogue")["v2/books"].size());
}

TEST_F(DemoTest, EveryLinkLeadsToAFile) {
    std::set<std::string> links;
    // The braces make one JSON array of both languages, so links that differ by language are all
    // gathered.
    Visit({FetchAll("en"), FetchAll("cn")}, "", [&](const std::string& name, const Data& value) {
        if (value.contains("versions")) {
            // With versions, the address is only a stem: "pic-", 300 and "png" join to
            // "pic-300.png", one link for each size.
            for (const Data& size : value["versions"])
                links.insert(TextOf(value["url"]) + TextOf(size) + "." + TextOf(value["extension"]));
        } else if (name != "url" && TextOf(value).starts_with("http")) {
            links.insert(value);
        }
    });
    // Keeps the loop below from passing just because hardly any links were found.
    EXPECT_GT(links.size(), 200);
    for (const std::string& link : links) {
        const HttpAnswer answer = Ask({.address = link});
        // Each link has to point at the service itself, so the demo depends on no other host, and
        // has to bring some content.
        EXPECT_TRUE(link.starts_with(address) && answer.IsSuccess() && !answer.body.empty()) << link;
    }
}

TEST_F(DemoTest, EveryChildHasSomethingOnEveryShelf) {
    const std::map<std::string, int> streaks{{"Mila", 2}, {"Theo", 6}, {"Ines", 21}};
    const std::size_t books = Get("v2/books?locale=en").size();
    for (const Data& child : Get("children")) {
        SCOPED_TRACE(TextOf(child["name"]));
        const std::string path = "child/" + TextOf(child["id"]);
        const Data& statistics = child["statistics"];
        // `at` throws for a name that isn't in the table, so a new child needs a streak there.
        EXPECT_EQ(statistics["currentStreak"], streaks.at(child["name"]));
        // The fixture's clock stands five minutes into Monday, so both this week and today must
        // have something from those minutes.
        for (const char* name : {"thisWeekTokenCount", "lastWeekTokenCount", "todayReadTime"})
            EXPECT_GT(statistics[name], 0) << name;

        std::map<std::string, int> marks;
        // Adds 1 only where the value is the boolean true; other values add 0.
        Visit(Get(path + "/bookUserData?locale=en"), "",
              [&](const std::string& name, const Data& value) { marks[name] += value == true; });
        // Compared as JSON arrays, so a failure prints all three counts together. A mark that
        // never occurs counts as 0.
        EXPECT_EQ((Data{marks["favourite"], marks["readLater"], marks["parentRecommended"]}),
                  (Data{2, 1, 1}));

        const Data report = Get(path + "/stat");
        for (const char* name :
             {"booksCompleted", "booksToComplete", "gameMinutes", "wordsRead", "readTimeBeforeSchool",
              "readTimeInSchool", "readTimeAfterSchool", "readTimeWeekend", "readingRangeOnTarget",
              "newWordsLearnedTotal", "wordsToMaster"}) {
            EXPECT_GE(report[name], 2) << name;
        }
        // Fewer than all the books, so each child has some left to read.
        EXPECT_LT(report["booksRead"], books);
        EXPECT_FALSE(report["developedSkillsets"].empty());
    }
}

TEST(DemoFilesTest, EveryTextHasBothLanguages) {
    // Members with these names must have both languages. Any other value is held to it as soon as
    // it has one of the two.
    const std::set<std::string> alwaysTranslated{"description", "message", "category",
                                                 "question",    "answer",  "buttonText"};
    for (const char* file : {"catalogue", "general", "people"}) {
        Visit(ReadData(file), "", [&](const std::string& name, const Data& value) {
            if (!alwaysTranslated.contains(name) && !value.contains("en") && !value.contains("cn")) return;
            // UTF-8 characters from U+4000 to U+9FFF begin with a byte from E4 to E9, and the
            // common Chinese characters lie in that range. The byte must be unsigned, or it could
            // be negative and never match.
            const auto isChinese = [](unsigned char byte) { return byte >= 0xE4 && byte <= 0xE9; };
            // is_object comes first because `value` throws on anything else. A missing language
            // reads as empty text and fails like an empty one.
            EXPECT_TRUE(value.is_object() && !value.value("en", "").empty() &&
                        std::ranges::any_of(value.value("cn", ""), isChinese))
                << file << ": " << value;
        });
    }
}

TEST(DemoFilesTest, TheFormsAcceptEverySignIn) {
    const Data people = ReadData("people");
    // Walks the users' values; their ids, which are the keys, aren't needed here.
    for (const Data& user : people["users"]) {
        SCOPED_TRACE(TextOf(user["name"]));
        EXPECT_TRUE(Validator::ValidateName(TextOf(user["name"])));
        EXPECT_TRUE(Validator::ValidatePassword(TextOf(user["password"])));
        // A child has a plain username and an access code besides the password, while for everyone
        // else the username must be an email address.
        if (user["type"] == "child") {
            EXPECT_TRUE(Validator::ValidateUsername(TextOf(user["username"])));
            EXPECT_TRUE(Validator::ValidateAccessCode(TextOf(user["accessCode"])));
        } else {
            EXPECT_TRUE(Validator::ValidateEmail(TextOf(user["username"])));
        }
    }
}

}  // namespace
