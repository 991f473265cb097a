#include "app/links/ActivationLink.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Folders.h"
#include "base/Logging.h"

namespace {

constexpr std::string_view encryptedCode = "70eea4f0c407c766ca9e9bfa870951ac";  // INES10

std::string Show(const std::optional<ActivationLink>& link) {
    if (!link) return "none";
    std::string text;
    if (link->bookId) text += " book=" + *link->bookId;
    if (link->returnUrl) text += " back=" + *link->returnUrl;
    if (const auto& sso = link->ssoData)
        text += " " + sso->ssoid + ":" + std::to_string(static_cast<int>(sso->type)) + ":" + sso->sentData;
    if (!link->studentCode.empty()) text += " code=" + link->studentCode;
    if (!link->webLibraryToken.empty())
        text += " token=" + link->webLibraryToken + " for " + link->webLibraryUser;
    return text;
}

class ActivationLinkTest : public testing::Test {
protected:
    ActivationLinkTest() { Folders::SetAssets("assets"); }
};

TEST_F(ActivationLinkTest, ReadsWhatALinkAsksFor) {
    const std::string code(encryptedCode);
    const std::pair<std::string, std::string> cases[] = {
        {"lirrareading://book/42/more?x", " book=42"},
        {"lirrareading://?book=&bookId=7", " book=7"},
        {"https://read.demo.example/book/42", " book=42"},
        {"https://read.demo.example?book=42", " book=42"},
        {"https://read.demo.example.evil.example/book/42", "none"},
        {"lirrareading://?returnUrl=https://a.example/b?c=d&book=1",
         " book=1 back=https://a.example/b%3Fc=d"},
        {"lirrareading://?hq=book%3D5%26ssoId%3Da%26clientCode%3Dc&book=6", " book=6 a:2:c"},
        {"lirrareading://?token=t&clientid=b&ssoId=a", " b:0:t"},
        {"lirrareading://?ssoId=a&clientToken=t", " a:1:t"},
        {"lirrareading://?token=t", ""},
        {"lirrareading://?studentcode=" + code, " code=INES10"},
        {"lirrareading://?webLibraryUser=3&webLibraryToken=" + code, " token=INES10 for 3"},
        {"lirrareading://?studentcode=" + code.substr(1), ""},
        {"lirrareading://?studentcode=" + code.substr(2), ""},
        {"lirrareading://?studentcode=" + std::string(32, '0'), ""},
        {"", "none"},
    };
    for (const auto& [link, meaning] : cases) EXPECT_EQ(Show(ActivationLink::Read(link)), meaning) << link;
}

TEST_F(ActivationLinkTest, BeginsWithAScheme) {
    for (const char* link : {"lirrareading:book/12", "lirrareading:?token=t", "https://a", "a1+-.:"})
        EXPECT_TRUE(ActivationLink::IsLink(link)) << link;
    for (const char* folder : {"", ":", "book", "./a:b", "/books/a:b", "1a:", "a b:c"})
        EXPECT_FALSE(ActivationLink::IsLink(folder)) << folder;
}

TEST_F(ActivationLinkTest, TakesAnyTextAndLogsNoSecret) {
    const Subscriber owner;
    std::string log;
    EventLogged().Add(owner, [&](const LogLine& line) { log += line.text; });
    const std::array pieces{"?",
                            "&",
                            "=",
                            "#",
                            "/",
                            "%",
                            "%3F",
                            "hq=",
                            "book",
                            "ssoId=",
                            "studentcode=",
                            "\xff",
                            "&token=SECRET"};
    for (int i = 0; i < 300; ++i) {
        std::string link = "lirrareading://";
        for (int j = 0; j < 12; ++j) link += pieces[Clock::GetRandom(pieces.size())];
        EXPECT_TRUE(ActivationLink::Read(link));
    }
    EXPECT_EQ(log.find("SECRET"), std::string::npos);
}

}  // namespace
