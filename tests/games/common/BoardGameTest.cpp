/*
 * Opens pages of several games with sparse or broken data and checks that words stay readable and
 * that the reader can always turn the page. Games are made from a kind and a piece of JSON, run
 * for a second and then looked at from outside.
 */
#include "games/common/GameTest.h"
#include "text/Text.h"

namespace {

TEST_F(GameTest, WordsWithoutASizeCanBeRead) {
    constexpr float smallest = 40;
    for (const auto& [kind, data] :
         {std::pair{"unjumblesentences", R"({"sentences": [{"text": "a fox"}]})"},
          {"wordconnect", R"({"rounds": [{"clueText": "fox", "answer": "a"}]})"}}) {
        const Game& game = OpenGame(kind, data);
        Run(1);
        // Stays 0 when no text reads "fox", so a word that is missing altogether fails the check
        // too.
        float height = 0;
        for (const Text* text : game.GetObject().GetAllBelow<Text>()) {
            const TextStyle& style = text->GetStyle();
            // A text that fits itself to its box has no fixed size, so the largest it may take is
            // what counts.
            if (text->GetText() == "fox") height = style.isBestFit ? style.maxSize : style.size;
        }
        EXPECT_GE(height, smallest) << kind;
    }
}

// Whatever stands in a book, its pages open and can be left.
TEST_F(GameTest, BrokenDataLeavesAPageThatCanBeTurned) {
    const char* pictures =
        "{'bgImgRes':'broken','clueBgImgRes':'lost','rounds':[{'answer':'a','clueImgRes':'none'}]}";
    // Covers text that is no JSON, values of the wrong type, empty lists, names of pictures and
    // sounds, and numbers out of range. With two words, for example, the indexes 9 and -1 point at
    // nothing, and 0 comes twice. The last kind is no game at all.
    const std::pair<const char*, const char*> cases[] = {
        {"wordconnect", ""},
        {"wordconnect", "[1]"},
        {"wordconnect", "{'rounds': 7}"},
        {"wordconnect", "{'rounds':[{'answer':''}]}"},
        {"wordconnect", pictures},
        {"unjumblesentences", "{"},
        {"unjumblesentences", "{'sentences':[]}"},
        {"unjumblesentences", "{'sentences':[{}],'soundStart':'broken','lineHeight':0}"},
        {"unjumblesentences",
         "{'sentences':[{'text':'a b','fixedWordIndexes':[9,-1,0,0],'newLineWordIndexes':[9]}]}"},
        {"newlistening", "{'rounds':[{}]}"},
        {"newlistening",
         "{'type':7,'textAlignment':99,'animdelay':-1,'optionWidth':-5,'textBgImgRes':'picture',"
         "'rounds':[{'options':[{'imgRes':'lost'}],'soundRes':'broken','correctanswer':-4}]}"},
        {"flashcards", "{'card1':'none','recbutton2':'none'}"},
        {"voicerecording", "{'recordbutton':'none','recordingtime':-1}"},
        {"coloringbook", "{'layers':['none'],'colors':[7]}"},
        {"nogame", "{}"},
    };
    for (const auto& [type, data] : cases) {
        // Names the case in the message of a failure, since all of them share the check below.
        SCOPED_TRACE(std::string(type) + " " + data);
        std::string json = data;
        // The cases use single quotes to stay readable, and JSON needs double ones. No value in
        // them may therefore contain an apostrophe.
        std::replace(json.begin(), json.end(), '\'', '"');
        // An empty page follows, so there is one to turn to.
        Open(WritePage(type, json) + "<page/>");
        Run(1);
        Book::Instance->ShowNextPage();
        WaitForPage();
        // Pages count from 0, so 1 is the empty page.
        EXPECT_EQ(Book::Instance->GetPageIndex(), 1);
    }
}

}  // namespace
