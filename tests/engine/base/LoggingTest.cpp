/*
 * Checks when subscribers hear a line: at once when it is logged on the frame's own thread, but in
 * the next frame when it comes from another thread or from inside a subscriber, whose exception
 * becomes a line too.
 */
#include "base/Logging.h"

#include <gtest/gtest.h>

#include <thread>

#include "scene/FrameLoop.h"

TEST(Logging, SubscribersHearOtherThreadsInTheNextFrame) {
    const Subscriber owner;
    std::string heard;
    EventLogged().Add(owner, [&](const LogLine& line) {
        heard += line.text + ";";
        if (line.text == "a") LogInfo("from the subscriber");
        if (line.text == "b") throw std::runtime_error("lost");
    });
    std::thread([] { LogWarning("worker"); }).join();
    EXPECT_EQ(heard, "");
    FrameLoop::RunFrame(0);
    EXPECT_EQ(heard, "worker;");
    LogInfo("a");
    EXPECT_EQ(heard, "worker;a;");
    FrameLoop::RunFrame(0);
    EXPECT_EQ(heard, "worker;a;from the subscriber;");
    LogInfo("b");
    FrameLoop::RunFrame(0);
    EXPECT_EQ(heard, "worker;a;from the subscriber;b;event: lost;");
}
