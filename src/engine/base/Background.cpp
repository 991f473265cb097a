/*
 * Jobs move from a waiting queue through worker threads to a list of finished jobs, which the main
 * loop empties once a frame to run their answers. Calls meant for the main loop take a shorter
 * way, straight into a list that the same step empties. One mutex guards what the threads share,
 * and it is free while work, calls and answers run, so these may queue more. Threads start on
 * demand and sleep until a job or the end wakes them.
 */
#include "base/Background.h"

#include <condition_variable>
#include <deque>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

#include "base/Guard.h"

namespace {

// Owners and callbacks may hold references, which belong to the main loop: a worker runs `work`, but never
// copies or destroys a job.
struct Job {
    LifeHandle owner;
    std::function<void()> work;
    std::function<void()> answer;
    std::exception_ptr error;

    void Answer() {
        // Comes before the check of the owner, so a failure is reported even when nobody is left
        // to be answered.
        if (error) RunGuarded("background work", [&] { std::rethrow_exception(error); });
        if (owner.IsAlive()) RunGuarded("answer to background work", answer);
    }
};

class Pool {
public:
    ~Pool() { Stop(); }

    void Stop() {
        {
            std::lock_guard lock(mMutex);
            mIsEnding = true;
        }
        mWake.notify_all();
        // Joined without the mutex, which a worker needs to hand in its last job. What is left in
        // the lists is dropped afterwards, on the calling thread.
        for (std::thread& thread : mThreads) thread.join();
        mThreads.clear();
        mWaiting.clear();
        mDone.clear();
        mCalls.clear();
        // Lets a later Run start new threads.
        mIsEnding = false;
    }

    void Run(std::unique_ptr<Job> job) {
        std::lock_guard lock(mMutex);
        mWaiting.push_back(std::move(job));
        // A thread is added only when the present ones can't take all jobs. With one idle thread
        // and one job, 1 < 1 + 0 fails; if that thread is busy, 1 < 1 + 1 starts a second.
        if (mThreads.size() < threadCount && mThreads.size() < mWaiting.size() + mRunning) {
            mThreads.emplace_back([this] { Work(); });
        }
        mWake.notify_one();
    }

    void RunOnMainLoop(std::function<void()> call) {
        std::lock_guard lock(mMutex);
        mCalls.push_back(std::move(call));
    }

    void Deliver() {
        std::vector<std::function<void()>> calls;
        std::vector<std::unique_ptr<Job>> done;
        {
            std::lock_guard lock(mMutex);
            // Swapped out so that the lock is gone before foreign code runs: an answer that calls
            // Run would otherwise lock the mutex twice. What it queues waits for the next Deliver.
            calls.swap(mCalls);
            done.swap(mDone);
        }
        for (auto& call : calls) RunGuarded("call on the main loop", call);
        for (auto& job : done) job->Answer();
    }

    bool IsBusy() {
        std::lock_guard lock(mMutex);
        return !mWaiting.empty() || mRunning || !mDone.empty() || !mCalls.empty();
    }

    void Wait() {
        std::unique_lock lock(mMutex);
        // Finished jobs may still lie in mDone; they are answered by the next Deliver, not here.
        mIdle.wait(lock, [&] { return mWaiting.empty() && !mRunning; });
    }

private:
    void Work() {
        std::unique_lock lock(mMutex);
        while (true) {
            mWake.wait(lock, [&] { return mIsEnding || !mWaiting.empty(); });
            // Tested before the queue, so no waiting job starts once Stop has begun.
            if (mIsEnding) return;
            auto job = std::move(mWaiting.front());
            mWaiting.pop_front();
            ++mRunning;
            lock.unlock();
            try {
                job->work();
            } catch (...) {
                job->error = std::current_exception();
            }
            lock.lock();
            --mRunning;
            // The move leaves the worker's pointer empty, so the job is destroyed by another
            // thread.
            mDone.push_back(std::move(job));
            if (mWaiting.empty() && !mRunning) mIdle.notify_all();
        }
    }

    // The system may report 0 when it can't tell, which gives 2; eight cores give 4.
    const std::size_t threadCount = std::clamp<std::size_t>(std::thread::hardware_concurrency(), 2, 4);

    std::mutex mMutex;
    std::condition_variable mWake;
    std::condition_variable mIdle;
    std::deque<std::unique_ptr<Job>> mWaiting;
    std::size_t mRunning = 0;
    std::vector<std::unique_ptr<Job>> mDone;
    std::vector<std::function<void()>> mCalls;
    std::vector<std::thread> mThreads;
    bool mIsEnding = false;
};

Pool& GetPool() {
    static Pool pool;
    return pool;
}

}  // namespace

void Background::Run(const Subscriber& owner, std::function<void()> work, std::function<void()> answer) {
    GetPool().Run(std::make_unique<Job>(Job{owner.GetLife(), std::move(work), std::move(answer), {}}));
}

void Background::RunOnMainLoop(std::function<void()> call) { GetPool().RunOnMainLoop(std::move(call)); }
void Background::DeliverAnswers() { GetPool().Deliver(); }
bool Background::IsBusy() { return GetPool().IsBusy(); }
void Background::Wait() { GetPool().Wait(); }
void Background::Stop() { GetPool().Stop(); }
