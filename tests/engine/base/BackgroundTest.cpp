/*
 * Covers work that runs on other threads and the answers that come back to the main loop.
 * Background::Wait lets the work finish, but callbacks run only in DeliverAnswers, which stands
 * for the frame here.
 */
#include "base/Background.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

namespace {

TEST(Background, AnswersOnceOnTheMainLoopAlsoAfterAFailure) {
    const Subscriber owner;
    const auto mainThread = std::this_thread::get_id();
    // Written by the jobs on their threads, hence atomic, while answers is touched by the main
    // thread alone and needs no lock.
    std::atomic<bool> wasElsewhere = false;
    std::vector<int> answers;
    auto collect = [&](std::optional<int> answer) {
        EXPECT_EQ(std::this_thread::get_id(), mainThread);
        answers.push_back(answer.value_or(-1));
    };
    for (int i = 0; i < 20; ++i) {
        Background::Run<int>(
            owner,
            [&, i] {
                wasElsewhere = std::this_thread::get_id() != mainThread;
                // Even numbers throw, which reaches the callback as an empty optional and is
                // stored as -1: 10 of the 20 answers.
                return i % 2 ? i : throw std::runtime_error("even");
            },
            collect);
    }
    EXPECT_TRUE(Background::IsBusy());
    Background::Wait();
    EXPECT_TRUE(answers.empty()) << "answers come with the frame";
    Background::DeliverAnswers();
    EXPECT_FALSE(Background::IsBusy());
    EXPECT_TRUE(wasElsewhere);
    EXPECT_EQ(answers.size(), 20u);
    EXPECT_EQ(std::count(answers.begin(), answers.end(), -1), 10);
}

// The work is done before the owner goes, so it is the delivery that has to notice the missing
// owner.
TEST(Background, AnOwnerThatIsGoneGetsNoAnswer) {
    auto owner = std::make_unique<Subscriber>();
    int answers = 0;
    Background::Run(
        *owner, [] {}, [&] { ++answers; });
    Background::Run(
        *owner, [] {}, [&] { ++answers; });
    Background::Wait();
    owner.reset();
    Background::DeliverAnswers();
    EXPECT_EQ(answers, 0);
}

// The inner call is made during a delivery and waits for the next one, so work that queues itself
// again can't hold up a frame: first 1, then 1 + 10.
TEST(Background, CallsOfOtherThreadsWaitForTheNextFrame) {
    int calls = 0;
    std::thread([&] {
        Background::RunOnMainLoop([&] {
            ++calls;
            Background::RunOnMainLoop([&] { calls += 10; });
        });
    }).join();
    Background::DeliverAnswers();
    EXPECT_EQ(calls, 1);
    Background::DeliverAnswers();
    EXPECT_EQ(calls, 11);
}

}  // namespace
