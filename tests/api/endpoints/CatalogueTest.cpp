/*
 * Checks the lists that don't belong to a single user: the request behind each list, how an answer
 * becomes records, and which error an unusable answer gives. The helpers start a fetch, run frames
 * until the callback has come, and return what it brought. Requests gather until they are taken,
 * so a test can make many fetches and compare the whole sequence at its end. For bad answers,
 * rules given to the server change the reply to one call.
 */
#include "api/ServiceTest.h"
#include "api/endpoints/EndpointProvider.h"
#include "api/side/RegionProvider.h"

namespace {

using namespace EndpointProvider;

class CatalogueTest : public ServiceTest {
protected:
    // The ids that a list gives.
    template <class T>
    Lines Fetch(Endpoint<T>& endpoint, Translations::Lang language = Translations::Lang::en) {
        // The callback writes into this local, so the frames have to run before the return; a
        // later answer would find it gone.
        Lines ids;
        endpoint.GetItems(
            [&](const Records<T>& items, Translations::Lang given) {
                // The callback is told the language of its list, which must be the one asked for.
                EXPECT_EQ(given, language);
                for (const auto& item : items) ids.push_back(item->GetId());
            },
            Fail(), language);
        RunFrames();
        return ids;
    }

    template <class T>
    std::optional<DateTime> FetchUpdate(Endpoint<T>& endpoint) {
        // Stays empty when no date comes, which is how a list without an update time shows itself.
        std::optional<DateTime> update;
        endpoint.GetLatestUpdate([&](const auto& date) { update = date; }, Fail(), Translations::Lang::en);
        RunFrames();
        return update;
    }
};

TEST_F(CatalogueTest, FetchesEachList) {
    EXPECT_EQ(Fetch(ConfigDataEndpoint()).front(), "topic_taxonomy_id");
    EXPECT_EQ(Fetch(TermEndpoint()).front(), "801");
    EXPECT_EQ(Fetch(TaxonomyEndpoint()).front(), "8");
    EXPECT_EQ(Fetch(BadgeEndpoint()).front(), "51");
    EXPECT_EQ(Fetch(FaqEndpoint()).back(), "cust9");
    EXPECT_EQ(Fetch(CountryEndpoint()).front(), "701");
    EXPECT_EQ(Fetch(PopularBooksEndpoint()).back(), "cust9");
    EXPECT_EQ(Fetch(BookSeriesEndpoint()), (Lines{"31", "32"}));
    EXPECT_EQ(Fetch(BookPlaylistsEndpoint()), (Lines{"41", "42", "43"}));
    EXPECT_EQ(Fetch(AvatarEndpoint()).front(), "61");
    EXPECT_EQ(Fetch(UITextEndpoint()).front(), "service_greeting");
    // A request is sent here and its list is empty. ShelfEndpoint below is empty too, but sends
    // none: the fifteen fetches of this test make fourteen requests.
    EXPECT_EQ(Fetch(TutorialSlideEndpoint()), Lines{});
    // Another language than the default shows that the argument reaches the address, as locale=cn.
    EXPECT_EQ(Fetch(BooksEndpoint(), Translations::Lang::cn), Lines{"11"});
    EXPECT_EQ(Fetch(ShelfEndpoint()), Lines{});
    // Fetch isn't used because a field is checked here, not the ids. at() throws if the list has
    // fewer than 81 questions, where [] would read past its end.
    AssessmentQuestionEndpoint().GetItems([](const Records<Model::AssessmentQuestion>& questions,
                                             auto) { EXPECT_EQ(questions.at(80)->level, 9); },
                                          Fail(), Translations::Lang::en);
    RunFrames();
    EXPECT_EQ(TakeSent(),
              (Lines{"GET /api/mobile/config?locale=en", "GET /api/mobile/terms?locale=en",
                     "GET /api/mobile/taxonomies?locale=en", "GET /api/mobile/badges?locale=en",
                     "GET /api/mobile/faq?locale=en", "GET /api/mobile/countries?locale=en",
                     "GET /api/mobile/books/popular?locale=en", "GET /api/mobile/bookSeries?locale=en",
                     "GET /api/mobile/bookPlaylists?locale=en", "GET /api/mobile/avatars?locale=en",
                     "GET /api/mobile/uiTexts?locale=en", "GET /api/mobile/tutorialslideshows?locale=en",
                     "GET /api/mobile/v2/books?locale=cn", "GET /api/mobile/questionBank"}));
}

// Three endpoints ask the server for a date, and only the one for texts names a language.
// TermEndpoint gives no date and sends nothing, so it adds no line to the requests.
TEST_F(CatalogueTest, AsksWhenListsChangedWhereTheServerKnows) {
    EXPECT_TRUE(FetchUpdate(BooksEndpoint()));
    EXPECT_TRUE(FetchUpdate(UITextEndpoint()));
    EXPECT_TRUE(FetchUpdate(AssessmentQuestionEndpoint()));
    EXPECT_FALSE(FetchUpdate(TermEndpoint()));
    EXPECT_EQ(TakeSent(),
              (Lines{"GET /api/mobile/books/latestUpdate", "GET /api/mobile/uiTexts/latestUpdate?locale=en",
                     "GET /api/mobile/questionBank/latestUpdate"}));
}

TEST_F(CatalogueTest, ReadsABookWhole) {
    // The record is shared, so it can be kept after the callback's list is gone.
    Record<Model::Book> book;
    BooksEndpoint().GetItems([&](const Records<Model::Book>& books, auto) { book = books.at(0); }, Fail(),
                             Translations::Lang::en);
    RunFrames();
    // Stops here if no book came, as the lines below would follow a null pointer.
    ASSERT_TRUE(book);
    EXPECT_EQ(book->title, "The Other Sock");
    EXPECT_EQ(book->numberOfPages, 2);
    EXPECT_EQ(book->narrationTime, 12.5f);
    EXPECT_EQ(book->terms.front(), "802");
    // The optimal tall cover is the medium picture, and its address comes out whole, with the
    // server's address in front.
    EXPECT_EQ(book->coverTallUrls->GetOptimal(), address + "files/covers/the-other-sock-tall-medium.png");
    EXPECT_EQ(book->badges->iconUrls->GetOriginalXl(), address + "files/pictures/badge-sock.png");
    // The comparison with false turns the test round: "gzip" has to be found, so the client must
    // offer to take packed answers.
    EXPECT_EQ(TakeWhole().at(0).headers["accept-encoding"].find("gzip") == std::string::npos, false);
}

TEST_F(CatalogueTest, MakesOneRecordOfACountrysList) {
    Records<Model::Whitelist> lists;
    // Both endpoints give the same type and add to one vector. The frames between the two calls
    // keep the order fixed: the country's list is lists[0], the one for playlists lists[1].
    const auto take = [&](const Records<Model::Whitelist>& items, auto) {
        lists.insert(lists.end(), items.begin(), items.end());
    };
    // The region has to be saved before the fetch, which takes the country from it: "CN" becomes
    // "cn" at the end of the path.
    RegionProvider::SaveData(RegionProvider::Region::Chinese, "CN", {}, RegionProvider::Origin::Init);
    GeoLocationEndpoint().GetItems(take, Fail(), Translations::Lang::en);
    RunFrames();
    WhitelistPlaylistsEndpoint().GetItems(take, Fail(), Translations::Lang::en);
    RunFrames();
    ASSERT_EQ(lists.size(), 2u);
    EXPECT_EQ(TakeSent(), (Lines{"GET /api/mobile/whitelist/cn", "GET /api/mobile/whitelistPlaylists/cn"}));
    EXPECT_EQ(lists[0]->id, "whitelist");
    EXPECT_EQ(lists[0]->bookIds, Lines{"11"});

    // Without a country there is no list to ask for. The callback comes inside GetItems, so no
    // frames are run, and the flag starts as false to prove that it came at all.
    RegionProvider::SaveData(RegionProvider::Region::International, "", {}, RegionProvider::Origin::Init);
    bool isEmpty = false;
    GeoLocationEndpoint().GetItems([&](const auto& items, auto) { isEmpty = items.empty(); }, Fail(),
                                   Translations::Lang::en);
    EXPECT_TRUE(isEmpty);
}

TEST_F(CatalogueTest, AnswersOnceWhateverComes) {
    struct Case {
        // A piece of JSON that is put into the rule for the call. The first case becomes [{"call":
        // "GET mobile/terms", "body": ""}].
        std::string rule;
        Model::ErrorCode code;
    };
    // A body that can't be read as a list of terms is an Exception, whether it is empty, no JSON,
    // of the wrong type or null. Status 429 and an answer cut short have codes of their own.
    const Case cases[] = {
        {R"("body": "")", Model::ErrorCode::Exception},
        {R"("body": "<html>")", Model::ErrorCode::Exception},
        {R"("body": {"result": {"terms": 3}})", Model::ErrorCode::Exception},
        {R"("body": {"result": null})", Model::ErrorCode::Exception},
        {R"("body": null)", Model::ErrorCode::Exception},
        {R"("status": 429)", Model::ErrorCode::TooManyRequests},
        {R"("cut": 40)", Model::ErrorCode::NoInternetError},
    };
    for (const Case& one : cases) {
        SetRules(R"([{"call": "GET mobile/terms", )" + one.rule + "}]");
        // A list rather than one value, so that a second error for the same request would fail the
        // comparison.
        std::vector<Model::ErrorCode> codes;
        TermEndpoint().GetItems([](auto&&...) { ADD_FAILURE() << "an answer"; },
                                [&](const std::string&, Model::ErrorCode code) { codes.push_back(code); },
                                Translations::Lang::en);
        RunFrames();
        EXPECT_EQ(codes, std::vector{one.code}) << one.rule;
    }
    // The question bank reports an empty or null body as InvalidData, where the terms above give
    // Exception.
    for (const std::string body : {R"("")", "null"}) {
        SetRules(R"([{"call": "GET mobile/questionBank", "body": )" + body + "}]");
        Model::ErrorCode code{};
        AssessmentQuestionEndpoint().GetItems(
            [](auto&&...) { ADD_FAILURE() << "an answer"; },
            [&](const std::string&, Model::ErrorCode given) { code = given; }, Translations::Lang::en);
        RunFrames();
        EXPECT_EQ(code, Model::ErrorCode::InvalidData);
    }
}

}  // namespace
