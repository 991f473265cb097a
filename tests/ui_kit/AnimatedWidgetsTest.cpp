/*
 * Plays animated widgets from small scene texts frame by frame and writes what they show or report
 * into a string, so that one comparison covers both the order and the number of changes.
 */
#include "WidgetTest.h"
#include "draw/Image.h"
#include "ui_kit/animation/AnimatedTransform.h"

TEST_F(WidgetTest, AnAnimatedImageShowsItsFramesInTurn) {
    const std::pair<std::string, const char*> cases[] = {
        {"", "ccpsssss"}, {"loop='true'", "ccpscpsc"}, {"destroyOnEnd='true'", "ccp"}};
    for (const auto& [fields, expected] : cases) {
        Load("<object name='It'><Image/><AnimatedImage frames='art/coin.svg; art/peg.svg; art/snail.svg' " +
             fields + "/></object>");
        std::string shown;
        // Looks every seven frames, at most eight times. Character 4 follows "art/", so coin, peg
        // and snail give c, p and s. With destroyOnEnd the reference turns empty and ends the loop
        // after three looks.
        for (const Ref image = &Get<Image>("It"); image && shown.size() < 8; RunFrames(7))
            shown += image->GetSprite()->name[4];
        EXPECT_EQ(shown, expected);
    }
}

TEST_F(WidgetTest, AnAnimatedPanelTellsOnceThatItIsOpenOrClosed) {
    for (const std::string clips : {"", "showClip='in' hideClip='out'"}) {
        Load("<object name='Panel' active='false'><AnimatedTransform transform='Panel' " + clips +
             "/><clip name='in' length='0.2'/><clip name='out' length='0.2'/></object>");
        auto& panel = Get<AnimatedTransform>("Panel");
        std::string heard;
        panel.EventOpened.Add(panel, [&] { heard += "opened "; });
        panel.EventClosed.Add(panel, [&] { heard += "closed "; });
        panel.Show();
        EXPECT_EQ(panel.GetRect().GetAnchoredPosition(), Vec2(0, 1200));
        // Without clips the panel is open and closed at once. With them it is still opening here
        // and stays active after Hide until the clip of 0.2 seconds ends, well within the 0.5 run
        // below.
        EXPECT_EQ(panel.IsOpening(), !clips.empty());
        RunFrames(2);
        panel.Hide();
        EXPECT_EQ(panel.IsActiveSelf(), !clips.empty());
        Run(0.5f);
        EXPECT_FALSE(panel.IsActiveSelf());
        EXPECT_EQ(heard, "opened closed ");
    }
}
