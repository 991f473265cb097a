/*
 * Checks that a `Ref` turns to none when its object's life ends, whether by `EndLife` or by
 * destruction, and that it stays usable as a key.
 */
#include "base/Ref.h"

#include <gtest/gtest.h>

#include <unordered_set>

namespace {

struct Named {
    virtual ~Named() = default;
    virtual int GetName() const = 0;
};

struct Thing : Subscriber, Named {
    int GetName() const override { return 7; }
    void End() { EndLife(); }
};

TEST(Ref, ReadsAsNoneFromTheEndWhileTheMemoryCanStillBeReached) {
    auto thing = std::make_unique<Thing>();
    const Ref<Thing> ref = thing.get();
    const Ref<Named> named = ref;
    ASSERT_TRUE(named);

    thing->End();
    EXPECT_FALSE(ref);
    EXPECT_EQ(ref, nullptr);
    EXPECT_EQ(named.Get(), nullptr);
    // Between the end and the release of the memory, `->` still reaches the object, though `Get`
    // already answers null.
    EXPECT_EQ(named->GetName(), 7);

    thing.reset();
    EXPECT_THROW(ref->GetName(), NullReference);
    EXPECT_THROW(Ref<Named>(ref)->GetName(), NullReference);
    EXPECT_THROW(Ref<Thing>()->GetName(), NullReference);
}

TEST(Ref, StaysFindableInASetAfterTheEnd) {
    auto thing = std::make_unique<Thing>();
    const Ref<Thing> ref = thing.get();
    std::unordered_set<Ref<Thing>> set{ref};
    thing.reset();
    // Hash and equality must not change with the object's end, or the set could no longer find the
    // entry.
    EXPECT_TRUE(set.contains(ref));
}

TEST(Ref, CopiesOfAnObjectHaveTheirOwnLife) {
    Thing first;
    auto second = std::make_unique<Thing>(first);
    const Ref<Thing> toFirst = &first;
    const Ref<Thing> toSecond = second.get();
    second.reset();
    EXPECT_TRUE(toFirst);
    EXPECT_FALSE(toSecond);
}

}  // namespace
