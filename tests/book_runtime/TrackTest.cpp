/*
 * Puts one track on a page of sixty seconds, jumps to chosen moments and reads what the track has
 * done to its target. Jumps go backwards as well as forwards, so the state has to follow from the
 * time alone and not from the keys passed on the way. While a layer is dragged, its track has to
 * leave it as it is.
 */
#include "BookTest.h"
#include "book_runtime/layers/ImageLayer.h"
#include "book_runtime/player/AudioEffect.h"

// What timelines do to a layer "cat" and a sound "voice" at moments of their page.
class TrackTest : public BookTest {
protected:
    // Tracks of type 2 drive the sound, the others the layer. What is given as layer is written
    // inside the layer's element, where its animations belong.
    Page& OpenTrack(int type, const std::string& keys, const std::string& layer = "") {
        return Open("<page length='60'><layers><layer guid='cat' type='1' interacttype='3'>" + layer +
                    "</layer></layers><effects><effect guid='voice' resource='sound'/></effects><tracks>"
                    "<track type='" +
                    std::to_string(type) + "' target='" + (type == 2 ? "voice" : "cat") + "'><keys>" + keys +
                    "</keys></track></tracks></page>");
    }

    static constexpr const char* walk = R"xml(<animations>
        <animation guid='walk' length='2'><properties><property type='0'><keys>
            <key time='0' value='0'/><key time='2' value='200'/>
        </keys></property></properties></animation>
        <animation guid='pose' length='0'><properties><property type='0'><keys>
            <key time='0' value='77'/>
        </keys></property></properties></animation></animations>)xml";
};

TEST_F(TrackTest, SwitchesItsTargetOnInsideItsKeys) {
    struct Case {
        const char* name;
        int type;
        // Captures nothing and looks its target up at each call, as every case opens a new page.
        bool (*isOn)();
    };
    const Case cases[] = {
        {"activation", 0, [] { return Get("cat").IsActive(); }},
        {"audio", 2, [] { return Book::Instance->GetCurrentPage()->GetAudioEffect("voice")->IsPlaying(); }},
        {"interaction", 3, [] { return Get("cat").IsInteractionEnabled(); }},
        {"frames", 6, [] { return Get<ImageLayer>("cat").IsPlaying(); }},
    };
    // A key holds from its start up to but not including its end: the first is on at 1 and off at
    // 2. The last moment goes back from 6 into the first key.
    const std::pair<float, bool> moments[] = {{0.5f, false}, {1, true},  {1.9f, true}, {2, false},
                                              {5, true},     {6, false}, {1.5f, true}};
    for (const Case& each : cases) {
        Page& page = OpenTrack(each.type, "<Key start='1' length='1'/><Key start='5' length='0.5'/>");
        for (const auto& [time, isOn] : moments) {
            page.JumpToTime(time);
            EXPECT_EQ(each.isOn(), isOn) << each.name << " at " << time;
        }
        Book::Instance->Reset();
    }
}

TEST_F(TrackTest, ShowsAnimationsAsTheyStandAtThatTime) {
    // The walk covers 200 in two seconds. At 1.5 the key is half a second in, which gives 50; at
    // 3.5 it is 2.5 in, goes round to 0.5 and gives 50 again. After the key the layer stays as it
    // stood at its end: three seconds go round to one, 100. The pose has no length to go round by
    // and holds 77, also after its key.
    const std::pair<float, float> moments[] = {{0, 0},      {1.5f, 50},
                                               {3.5f, 50},   // comes round after its length
                                               {4.5f, 100},  // the end of a key of three seconds
                                               {6, 77},     {9, 77}};
    Page& page = OpenTrack(
        1, "<Key start='1' length='3' value='walk'/><Key start='5' length='2' value='pose'/>", walk);
    for (const auto& [time, x] : moments) {
        page.JumpToTime(time);
        EXPECT_NEAR(Get("cat").GetLocalPosition().x, x, 0.01f) << time;
    }
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(TrackTest, LeavesALayerAloneWhileItIsDragged) {
    Page& page = OpenTrack(0, "<Key start='1' length='1'/>");
    page.JumpToTime(1.5f);
    Get("cat").OnBeginDrag({});
    // The key ended at 2, so this jump would switch the layer off if it weren't held.
    page.JumpToTime(3);
    EXPECT_TRUE(Get("cat").IsActive());
    Get("cat").StopInteraction();
    // The time hasn't changed, but the track takes the layer up again only with a jump after the
    // drag.
    page.JumpToTime(3);
    EXPECT_FALSE(Get("cat").IsActive());
}
