/*
 * Opens deep links in a running app and checks whose account is active afterwards. The fixture
 * puts the link handler into the scene and signs in a family, with Theo active. Open stores a
 * link, has it handled at once and lets a simulated second pass; what waits for the service needs
 * RunFrames as well.
 */
#include "app/links/ProcessDeeplinkManager.h"
#include "app/registration/ParentalGate.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"
#include "session/DemoTest.h"
#include "session/LinkState.h"
#include "session/Users.h"

namespace {

class LinksTest : public DemoTest {
protected:
    LinksTest() {
        SceneObject::Create("Links").Add<ProcessDeeplinkManager>();
        LogInFamily(theo);
    }
    ~LinksTest() override { ProcessDeeplinkManager::Instance->GetObject().Destroy(); }

    static void Open(const std::string& link) {
        ProcessDeeplinkManager::deepLinkUrl = "lirrareading://?" + link;
        EXPECT_TRUE(ProcessDeeplinkManager::Instance->OpenPendingLink());
        RunSecond();
    }
    static void RunSecond() {
        for (int i = 0; i < 10; ++i) FrameLoop::RunFrame(0.1f);
    }
    static std::string GetActive() { return Users::GetActive() ? Users::GetActive()->GetName() : "nobody"; }
};

TEST_F(LinksTest, AChildGetsAGrownUpsProfileOnlyThroughTheGate) {
    const std::string token = "webLibraryToken=70eea4f0c407c766ca9e9bfa870951ac&webLibraryUser=";
    Open(token + ines);
    EXPECT_EQ(GetActive(), "Ines");
    // The failed gate comes first: it leaves Ines active, which the second round needs at its
    // start. The passed gate then switches to Robin Park.
    for (const auto& [isPassed, name] : {std::pair{false, "Ines"}, {true, "Robin Park"}}) {
        Open(token + robin);
        EXPECT_EQ(GetActive(), "Ines");
        ParentalGate::EventFinished(isPassed);
        EXPECT_EQ(GetActive(), name);
    }
}

// Else what Theo still has to send would go out with the teacher's tokens.
TEST_F(LinksTest, TheAccountBeforeIsSignedOutFirst) {
    const std::string teacher = "ssoId=classera&token=demo-teacher-server";
    Device::Get().hasNetwork = false;
    Open(teacher);
    EXPECT_EQ(GetActive(), "Theo") << "nobody can sign in without a network";
    Device::Get().hasNetwork = true;
    // Holds the answer back, so that the moment between the two accounts can be seen.
    SetRules(R"([{"call": "POST oauth/token/sso", "wait": 0.3}])");
    Open(teacher);
    EXPECT_EQ(GetActive(), "nobody");
    RunFrames();
    EXPECT_EQ(GetActive(), "Ms Lindqvist");
}

TEST_F(LinksTest, EscapedValuesArriveAsTheyWere) {
    // The link must be split at & before its values are unescaped: %26 turns into a & that belongs
    // to returnUrl, which would otherwise lose its end.
    Open("ssoId=classera&clientToken=demo%2Dteacher&returnUrl=https%3A%2F%2Fa.example%2Fb%3Fc%3Dd%26e");
    RunFrames();
    RunSecond();
    RunFrames();
    EXPECT_EQ(GetActive(), "Ms Lindqvist");
    EXPECT_EQ(LinkState::returnUrl, "https://a.example/b?c=d&e");
}

}  // namespace
