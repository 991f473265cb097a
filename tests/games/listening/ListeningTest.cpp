/*
 * Plays listening games, in which a tap on an option answers the current item and the next item
 * follows after a delay. The tests use `GameTest` directly: they open a game from JSON and layer
 * XML, tap, run the clock and look at which layers are active. Most of them are about that delay:
 * what a pause, a replay or an animation does to it. The counts in `results` are right, wrong and
 * total, so "1 / 1 / 2" is one of each out of two.
 */
#include "games/common/GameTest.h"
#include "games/listening/Listening.h"

namespace {

using Texts = std::vector<std::string>;

TEST_F(GameTest, ListeningAsksItemAfterItem) {
    // The item without options can't be answered and is passed over, which makes the total 2. The
    // name "lost" has no layer, and its item still works with the options that are left.
    auto& game =
        OpenGame<Listening>("listening", R"({"layereffect": "again", "animoptionhide": "leave", "items": [
        {"layersymbol": "bush", "layeroptions": ["a", "lost", "b"], "layerresults": ["tick"], "validanswer": 1},
        {"layeroptions": []},
        {"layersymbol": "tree", "layeroptions": ["b", "a", "c"], "validanswer": 2}]})",
                            WritePictures({"again", "bush", "tree", "a", "b", "tick"}) +
                                WriteLayer("c", 1, 6, WriteAnimation("leave")));
    EXPECT_FALSE(Get("c").IsActive());
    EXPECT_FALSE(Get("tree").IsActive());
    Tap("a");
    // The item has its answer with the first tap, so this one changes nothing. The result layer
    // shows although the answer was wrong.
    Tap("b");
    EXPECT_TRUE(Get("tick").IsActive());
    EXPECT_EQ(game.GetScoreText(), "0/2");

    Page& page = *Book::Instance->GetCurrentPage();
    page.Pause();
    // Longer than the whole delay, so the bush would be gone if the delay went on in the pause.
    Run(3);
    EXPECT_TRUE(Get("bush").IsActive());
    page.Resume();
    Run(2);
    EXPECT_FALSE(Get("bush").IsActive());
    EXPECT_FALSE(Get("tick").IsActive());
    EXPECT_TRUE(Get("tree").IsActive());
    EXPECT_TRUE(Get("again").IsInteractionEnabled());
    Tap("c");
    Run(2.1f);
    EXPECT_EQ(game.GetScoreText(), "1/2");
    EXPECT_EQ(game.UserRating, Game::Rating::Average);
    EXPECT_EQ(results, Texts{"listening : Succes / 1 / 1 / 2"});
}

TEST_F(GameTest, ListeningPlayedAgainAfterAnAnswerAsksTheFirstItem) {
    OpenGame("listening", R"({"items": [{"layeroptions": ["a"]}, {"layeroptions": ["b"]}]})",
             WritePictures({"a", "b"}));
    Tap("a");
    // Playing again has to drop the step to the second item that the tap has set going. Otherwise
    // "b" would replace "a" within the 2.5 seconds.
    Book::Instance->GetCurrentPage()->Play();
    Run(2.5f);
    EXPECT_TRUE(Get("a").IsActive());
}

TEST_F(GameTest, ListeningShowsAgainWhatHasFadedOut) {
    OpenGame("listening", R"({"animoptionhide": "leave", "items": [{"layeroptions": ["a"]},
                              {"layeroptions": ["a"]}]})",
             WriteFadingLayer("a", 0));
    Tap("a");
    Run(2.4f);
    // The leave animation has faded the layer by now. The second item uses the same layer, so its
    // opacity must be put back to 1, not just its active state.
    EXPECT_LT(Get("a").GetColor().a, 0.5f);
    Run(0.4f);
    EXPECT_TRUE(Get("a").IsActive());
    EXPECT_EQ(Get("a").GetColor().a, 1);
}

TEST_F(GameTest, ListeningOptionsAnswerEachItemTheyBelongTo) {
    // The layer may be used once, yet it is the option of two items. The second tap counts only if
    // the limit starts afresh with the new item.
    const Game& game =
        OpenGame("listening", R"({"items": [{"layeroptions": ["a"]}, {"layeroptions": ["a"]}]})",
                 WriteLayer("a", 1, 0, "<interactlimit>1</interactlimit>"));
    for (int i = 0; i < 2; ++i) {
        Tap("a");
        Run(2.1f);
    }
    EXPECT_TRUE(game.IsFinished());
}

TEST_F(GameTest, ListeningWaitsForAnimations) {
    OpenGame("listening", R"({"animresult": "shine", "animoptionhide": "leave", "items": [
        {"layeroptions": ["a"], "layerresults": ["tick"]}, {"layeroptions": ["b"]}]})",
             WriteLayer("a", 1, 0, WriteAnimation("leave")) + WriteLayer("b", 1, 1) +
                 WriteLayer("tick", 1, 2,
                            WriteAnimation("shine") + "<actions><LayerAction eventtype='9' actiontype='2' "
                                                      "target='tick' value='shine'/></actions>"));
    Tap("a");
    Run(0.6f);
    // The steps run one after the other: the result shines and is hidden by its own action, then
    // the option leaves, then the next item shows. At 0.6 seconds the first has ended and the
    // second hasn't.
    EXPECT_FALSE(Get("tick").IsActive());
    EXPECT_TRUE(Get("a").IsActive());
    EXPECT_FALSE(Get("b").IsActive());
    Run(0.6f);
    EXPECT_FALSE(Get("a").IsActive());
    EXPECT_TRUE(Get("b").IsActive());
    Book::Instance->ShowNextPage();
    Run(1);
    // No "validanswer" is given, and the first option counts as right.
    EXPECT_EQ(results, Texts{"listening : Fail / 1 / 0 / 2"});
}

TEST_F(GameTest, ListeningGoesOnThoughAResultShinesWithoutEnd) {
    OpenGame("listening", R"({"animresult": "shine", "items": [
        {"layeroptions": ["a"], "layerresults": ["tick"]}, {"layeroptions": ["b"]}]})",
             WritePictures({"a", "b"}) +
                 WriteLayer("tick", 1, 2,
                            WriteAnimation("shine") + "<actions><LayerAction eventtype='9' actiontype='16' "
                                                      "target='tick' value='shine'/></actions>"));
    Tap("a");
    Run(1);
    EXPECT_TRUE(Get("tick").IsActive());
    // The result is still shining after one second, so waiting for its end would hold the game up.
    // By 2.2 seconds the game has hidden it and gone on.
    Run(1.2f);
    EXPECT_FALSE(Get("tick").IsActive());
    EXPECT_TRUE(Get("b").IsActive());
}

}  // namespace
