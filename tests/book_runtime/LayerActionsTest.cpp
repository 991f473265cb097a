/*
 * Opens small pages from XML whose layers carry actions, sets events off on them and checks what
 * the actions have done. OpenPets puts the strings made by Action into two layers with the same
 * animations and adds a card, a sound and a second page to act on. The tests fire an event, show a
 * layer or play an animation, then read the outcome from the layers and the shared Book::Instance.
 * Loops that open page after page reset the book in between.
 */
#include "BookTest.h"
#include "book_runtime/layers/CardLayer.h"
#include "book_runtime/player/AudioEffect.h"

// Layers "cat" and "dog" with actions on what happens to them. See Xml::LayerEventType and
// Xml::LayerActionType for the numbers.
class LayerActionsTest : public BookTest {
protected:
    static std::string Action(int event, int action, const std::string& target, const std::string& value = "",
                              const std::string& condition = "") {
        return "<LayerAction eventtype='" + std::to_string(event) + "' actiontype='" +
               std::to_string(action) + "' target='" + target + "' value='" + value + "' eventcondition='" +
               condition + "'/>";
    }
    // The order of the layers gives their sibling indices: cat 0, dog 1, card 2. The cases that
    // move a layer to the front or back rely on these numbers.
    Page& OpenPets(const std::string& catActions, const std::string& dogActions = "") {
        const std::string animations =
            "<animations><animation guid='hop' length='0.2'/>"
            "<animation guid='nod' length='0.2'/></animations>";
        const auto layer = [&](const std::string& guid, const std::string& actions) {
            return "<layer guid='" + guid + "' type='1' interacttype='1'><actions>" + actions + "</actions>" +
                   animations + "</layer>";
        };
        return Open("<page><layers>" + layer("cat", catActions) + layer("dog", dogActions) +
                    "<layer guid='card' type='4'/></layers>"
                    "<effects><effect guid='voice' resource='sound'/></effects></page><page guid='second'/>");
    }
};

TEST_F(LayerActionsTest, DoWhatTheBookSays) {
    struct Case {
        int action;
        const char* target;
        const char* value;
        bool (*isDone)();
    };
    const auto page = [] { return Book::Instance->GetCurrentPage(); };
    // A static copy, because the lambdas in the table become plain function pointers and so cannot
    // capture page.
    static const auto current = page;
    const Case cases[] = {
        {1, "dog", "", [] { return !Get("dog").IsActive(); }},
        {2, "dog", "hop", [] { return Get("dog").IsPlayingAnimation(); }},
        {16, "dog", "hop", [] { return Get("dog").IsPlayingAnimation(); }},
        {4, "voice", "", [] { return current()->GetAudioEffect("voice")->IsPlaying(); }},
        {6, "cat", "", [] { return Get("cat").GetObject().GetSiblingIndex() == 2; }},
        {7, "card", "x", [] { return Get("card").GetObject().GetSiblingIndex() == 0; }},
        {8, "dog", "", [] { return Get("dog").GetObject().GetSiblingIndex() == 0; }},
        {9, "card", "", [] { return !Get<CardLayer>("card").IsBackVisible(); }},
        {10, "", "second", [] { return Book::Instance->GetPageIndex() == 1; }},
        {17, "", "", [] { return Book::Instance->GetPageIndex() == 1; }},
    };
    for (const Case& each : cases) {
        OpenPets(Action(0, each.action, each.target, each.value));
        // Without this check, a result that held from the start would pass with an action that
        // does nothing.
        EXPECT_FALSE(each.isDone()) << each.action;
        current()->Pause();
        Get("cat").FireEventActions(Xml::LayerEventType::OnClick);
        EXPECT_FALSE(each.isDone()) << each.action << " while paused";
        current()->Resume();
        Get("cat").FireEventActions(Xml::LayerEventType::OnClick);
        EXPECT_TRUE(each.isDone()) << each.action;
        Book::Instance->Reset();
    }
}

TEST_F(LayerActionsTest, ComeToAnEndWhenLayersSetOffEachOther) {
    const int shown = 9, ended = 12, started = 11, show = 0, hide = 1, play = 2, stop = 3;
    // Stopping hop brings its end, which plays it again, and cat and dog show each other. Both
    // rings would go on without end if nothing cut them.
    OpenPets(Action(shown, show, "dog") + Action(shown, hide, "cat") +
                 Action(ended, play, "cat", "hop", "hop") + Action(started, stop, "cat", "hop", "hop"),
             Action(shown, show, "cat"));
    int count = 0;
    const Subscriber subscriber;
    Get("cat").EventActivated.Add(subscriber, [&](Layer*) { ++count; });
    Get("cat").SetActive(true);
    // Cat is activated once by the call and once more by dog in return; there the ring has to
    // stop.
    EXPECT_EQ(count, 2);
    EXPECT_TRUE(Get("cat").IsActive());  // it never hides itself for having been shown

    Get("cat").PlayAnimation("hop", 0, 1, false);
    Run(1);
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(LayerActionsTest, AreCutShortInAWebOrAChainWithoutEnd) {
    const int shown = 9, show = 0;
    // Thirteen layers that each show all thirteen, themselves included, and a chain of 300 in
    // which each shows the next and the last shows the first: (299 + 1) % 300 = 0.
    for (const auto& [count, targets] : {std::pair{13, 13}, {300, 1}}) {
        std::string layers;
        for (int i = 0; i < count; ++i) {
            layers += "<layer guid='" + std::to_string(i) + "' type='1' startactive='false'><actions>";
            for (int next = 1; next <= targets; ++next)
                layers += Action(shown, show, std::to_string((i + next) % count));
            layers += "</actions></layer>";
        }
        OpenLayers(layers);
        Get("0").SetActive(true);
        EXPECT_TRUE(Get("12").IsActive());
        // In the web the last layer is 12, which layer 0 shows directly. In the chain it is 299,
        // and the actions must be cut after 12 and before it.
        EXPECT_EQ(Get(std::to_string(count - 1)).IsActive(), count == 13);
        Book::Instance->Reset();
    }
}

// The action on cat names no animation. It stays idle when nod ends, since no action names nod,
// and runs along with the one on dog when hop ends.
TEST_F(LayerActionsTest, OfAnAnimationAllRunWhenOneNamesIt) {
    const int ended = 12, hide = 1, toFront = 6;
    OpenPets(Action(ended, hide, "dog", "", "hop") + Action(ended, toFront, "cat"));
    Get("cat").PlayAnimation("nod", 0, 1, false);
    Run(0.3f);
    EXPECT_FALSE(Get("cat").IsPlayingAnimation());
    EXPECT_EQ(Get("cat").GetObject().GetSiblingIndex(), 0u);

    std::string events;
    const Subscriber subscriber;
    Get("cat").EventAnimationEnd.Add(subscriber,
                                     [&](Layer*, const std::string& guid) { events += guid + " ended "; });
    Get("cat").EventAnimationStart.Add(
        subscriber, [&](Layer*, const std::string& guid) { events += guid + " started "; });
    Get("cat").PlayAnimation("hop", 0, 1, false);
    // Playing nod ends hop at once, so the end of hop and its actions come before nod starts,
    // without a frame in between.
    Get("cat").PlayAnimation("nod", 0, 1, false);
    EXPECT_EQ(events, "hop started hop ended nod started ");
    EXPECT_FALSE(Get("dog").IsActive());
    EXPECT_EQ(Get("cat").GetObject().GetSiblingIndex(), 2u);
}
