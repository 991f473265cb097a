/*
 * Checks the order in which an Event calls its subscribers and what happens when the list, an
 * owner or the event itself changes during a call. Listeners append their letter to a shared text,
 * so the text shows who was called and when. A call works on a snapshot of the list, yet still
 * skips owners that have ended.
 */
#include "base/Event.h"

#include <gtest/gtest.h>

namespace {

class Listener : public Subscriber {
public:
    explicit Listener(std::string& calls, char name) : mCalls(calls), mName(name) {}
    void Hear(int) { mCalls += mName; }
    // Ends the subscriptions while the object itself lives on, unlike its destruction.
    void End() { EndLife(); }

private:
    std::string& mCalls;
    char mName;
};

class EventTest : public testing::Test {
protected:
    Event<int> event;
    // Declared before the listeners, which keep a reference to it.
    std::string calls;
    Listener a{calls, 'a'};
    Listener b{calls, 'b'};
};

TEST_F(EventTest, CallsInOrderAndTakesOutOneOfTwins) {
    event.Add(&b, &Listener::Hear);
    event.Add(&a, &Listener::Hear);
    event.Add(&a, &Listener::Hear);
    event(1);
    EXPECT_EQ(calls, "baa");
    event.Remove(&a, &Listener::Hear);
    event(1);
    EXPECT_EQ(calls, "baaba");
}

// Handlers from the scene run before a, although a was added first, and Clear takes out only a.
TEST_F(EventTest, SceneHandlersComeFirstAndStay) {
    event.Add(&a, &Listener::Hear);
    event.AddFromScene(b, [&](int) { calls += '1'; });
    event.AddFromScene(b, [&](int) { calls += '2'; });
    event(1);
    event.Clear();
    event(1);
    EXPECT_EQ(calls, "12a12");
}

TEST_F(EventTest, SubscribersMayChangeTheListWhileCalled) {
    Subscription once;
    // The handler removes itself and still has to finish, so its captures must outlive the
    // removal. The inner call finds a and b, giving (ab), and the outer one goes on with its old
    // list, in which b is missing, giving the last a.
    once = event.Add(a, [&](int depth) {
        event.Remove(once);
        event.Add(&b, &Listener::Hear);
        calls += '(';
        if (depth < 2) event(depth + 1);
        calls += ')';
    });
    event.Add(&a, &Listener::Hear);
    event(1);
    EXPECT_EQ(calls, "(ab)a") << "the inner call meets the changed list, the outer one its snapshot";
}

TEST_F(EventTest, SkipsOwnersThatEndMeanwhile) {
    auto c = std::make_unique<Listener>(calls, 'c');
    // Both later owners end before their turn, one by EndLife and one by destruction, so only the
    // last entry is heard.
    event.Add(a, [&](int) {
        b.End();
        c.reset();
    });
    event.Add(&b, &Listener::Hear);
    event.Add(c.get(), &Listener::Hear);
    event.Add(&a, &Listener::Hear);
    event(1);
    EXPECT_EQ(calls, "a");
}

TEST_F(EventTest, SurvivesItsOwnEndAndAnErrorOfASubscriber) {
    auto own = std::make_unique<Event<int>>();
    // The event is destroyed in the middle of its own call and the handler then throws, but the
    // remaining subscriber must still be reached.
    own->Add(a, [&](int) {
        own.reset();
        throw std::runtime_error("lost");
    });
    own->Add(&b, &Listener::Hear);
    (*own)(1);
    EXPECT_EQ(calls, "b");
}

}  // namespace
