// The other services that the stand-in imitates, reached by the addresses of the program's settings.
#include <arpa/inet.h>
#include <unistd.h>

#include "api/engine/ServiceSettings.h"
#include "api/engine/SettingsFile.h"
#include "games/common/SpeechSettings.h"
#include "games/flash_cards/ScoringRequest.h"
#include "service/CallTest.h"

namespace {

using Method = HttpRequest::Method;

class NeighboursTest : public CallTest {
protected:
    NeighboursTest()
        : CallTest({"--people", "tests/api/people.json", "--packed", "tests/api/books", "--time",
                    "2026-03-18T12:00:00Z", "--maintenance", "--min-version", "9.1", "--books", "500"}) {}

    // The client id is the right one in each call, so the secret alone decides between a 401 and a
    // token.
    HttpAnswer AskForToken(const std::string& secret) {
        return Ask({.method = Method::Post,
                    .address = settings.levelScoringAddress + "authToken",
                    .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                    .body = "clientID=" + settings.levelScoringClientId + "&clientSecret=" + secret});
    }

    const ServiceSettings& settings = ServiceSettings::Get();
};

TEST_F(NeighboursTest, ScoresReadingLevels) {
    EXPECT_EQ(AskForToken("guess").status, 401);
    const std::string token =
        Data::parse(AskForToken(settings.levelScoringClientSecret).body).at("accessToken");
    // Gives the ability and its uncertainty as one text, or just the status when that is not 200,
    // so that results and refusals compare alike. The members are pasted into a JSON object and so
    // come without braces.
    const auto score = [&](const std::string& kind, const std::string& members, const std::string& bearer) {
        const HttpAnswer answer =
            Send(Method::Post, settings.levelScoringAddress + "api/score/form/id/" + kind,
                 Data::parse(R"({"framework": "lexile", )" + members + "}"), bearer);
        if (answer.status != 200) return std::to_string(answer.status);
        const Data result = Data::parse(answer.body);
        return result["ability"].dump() + " ± " + result["uncertainty"].dump();
    };
    const std::string seven = R"("formId": "L2777", "numberCorrect": 7)";
    const std::string prior = seven + R"(, "priorAbility": 350, "priorUncertainty": 100, "elapsedDays": )";
    EXPECT_EQ(score("standard", seven, token), "550 ± 100");
    // Prior 350 ± 100 and measured 550 ± 100 weigh the same: the mean is 450, and 100 / √2 gives
    // 71.
    EXPECT_EQ(score("bayes", prior + "0", token), "450 ± 71");
    // An older prior counts for less. The result fits a prior widened to ± 300: the measurement
    // then weighs 0.9, and 350 + 0.9 × 200 = 530.
    EXPECT_EQ(score("bayes", prior + "200", token), "530 ± 95");
    EXPECT_EQ(score("standard", seven, "guess"), "401");
    EXPECT_EQ(score("standard", R"("formId": "L2777", "numberCorrect": 11)", token), "422");
    EXPECT_EQ(score("standard", R"("formId": "L1", "numberCorrect": 1)", token), "422");
}

TEST_F(NeighboursTest, TellsSpeechFromSilence) {
    SpeechSettings::Get() = ReadSettings<SpeechSettings>("speech");
    // Both recordings have 2000 equal bytes, so only the value of the sample tells them apart.
    for (const std::uint8_t sample : {0, 60}) {
        SendScoringRequest(
            owner, "goose", std::vector<std::uint8_t>(2000, sample), [&](const HttpAnswer& answer) {
                heard.push_back(Data::parse(answer.body).contains("text_score") ? "scored" : "not scored");
            });
        // The frames run before the next recording goes out, which keeps the answers in the order
        // of the samples.
        RunFrames();
    }
    EXPECT_EQ(heard, (Lines{"not scored", "scored"}));
}

TEST_F(NeighboursTest, TellsTheTime) {
    sockaddr_in server{.sin_family = AF_INET, .sin_port = htons(settings.daytimePort)};
    inet_pton(AF_INET, settings.daytimeHost.c_str(), &server.sin_addr);
    const int connection = socket(AF_INET, SOCK_STREAM, 0);
    ASSERT_EQ(connect(connection, reinterpret_cast<sockaddr*>(&server), sizeof server), 0);
    char reply[100] = "";
    // MSG_WAITALL waits until the buffer is full or the other side closes, so a short reply
    // returns only once the service hangs up. The byte held back stays zero and ends the text.
    EXPECT_GT(recv(connection, reply, sizeof reply - 1, MSG_WAITALL), 27);
    close(connection);
    // 61117 is the modified Julian day of 18 March 2026. The last digit of the minutes is left out
    // because the clock may have moved on since noon.
    EXPECT_TRUE(std::string(reply).starts_with("\n61117 26-03-18 12:0")) << reply;
}

TEST_F(NeighboursTest, ShowsItsPages) {
    for (const std::string& page :
         {settings.policyAddress, settings.appleRelayAddress + "?url=a?b=c&state=state_1",
          address + "api/oauth/apple/redirect?code=demo&state=state_1",
          address + "pages/school/token:demo-pupil"}) {
        EXPECT_TRUE(Ask({.address = page}).body.find("<h1>") != std::string::npos) << page;
    }
}

TEST_F(NeighboursTest, ClosesForMaintenanceAndOldVersions) {
    EXPECT_EQ(Ask({.address = settings.sideAddress + "appMaintenanceMode/"}).body,
              R"({"isMaintenance":true})");
    SignIn("theo.park", "Theo-reads7");
    // Exactly one row may carry the version; a second one would fail as well as none.
    EXPECT_EQ(
        std::ranges::count(Get("config?locale=en"), "9.1", [](const Data& row) { return row["value"]; }), 1);
}

TEST_F(NeighboursTest, MakesUpBooksThatDifferAndOpen) {
    SignIn("theo.park", "Theo-reads7");
    const Data books = Get("v2/books?locale=en");
    for (const char* member : {"id", "title", "coverUrls"}) {
        // A set drops repeats, so two books with the same id, title or covers would leave fewer
        // than 500 values.
        std::set<Data> values;
        for (const Data& book : books) values.insert(book[member]);
        EXPECT_EQ(values.size(), 500) << member;
    }
    EXPECT_EQ(Ask({.address = books.back()["mediaUrl"]}).status, 200);
}

}  // namespace
