#pragma once

#include <SDL_video.h>
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "Resident.h"
#include "ThreadTime.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"
#include "screens/framework/pictures/ImagePresenter.h"
#include "ui/RectTransform.h"
#include "ui/ScrollView.h"

// Runs and times the frames of a list of covers: at the program's pace, so that covers have the time to
// arrive that they really have.
class ListFrames {
public:
    explicit ListFrames(ScrollView& view) : mView(view) {}

    // Answers how many tiles on the screen have no cover yet.
    int Run() {
        using Time = std::chrono::steady_clock;
        static const auto finish = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
        const auto start = Time::now();
        const double threadStart = GetThreadMilliseconds();
        FrameLoop::RunFrame(1.0f / 30);
        finish();
        mTimes.push_back(std::chrono::duration<double, std::milli>(Time::now() - start).count());
        mMainTimes.push_back(GetThreadMilliseconds() - threadStart);
        const int bareBefore = mBareTiles;
        CountTiles();
        std::this_thread::sleep_until(start + std::chrono::microseconds(33'333));
        return mBareTiles - bareBefore;
    }

    // A new fling twice a second, at that many canvas units a second, over a quarter of the list at most.
    void Fling(float speed, int mostFrames) {
        const float end = mView.GetVerticalPosition() - 0.24f;
        for (int frame = 0; frame < mostFrames && mView.GetVerticalPosition() > end; ++frame) {
            if (frame % 15 == 0) mView.SetVelocity({0, speed});
            Run();
        }
    }

    void Report(benchmark::State& state) {
        std::ranges::sort(mTimes);
        std::ranges::sort(mMainTimes);
        const auto frames = static_cast<double>(mTimes.size());
        state.counters["median"] = mTimes[mTimes.size() / 2];
        state.counters["longest"] = mTimes.back();
        state.counters["main median"] = mMainTimes[mTimes.size() / 2];
        state.counters["main longest"] = mMainTimes.back();
        state.counters["all threads mean"] = 1e3 * double(std::clock() - mStart) / CLOCKS_PER_SEC / frames;
        state.counters["% without cover"] = 100.0 * mBareTiles / mSeenTiles;
        state.counters["resident MB"] = Resident();
        state.counters["heap in use MB"] = double(mallinfo2().uordblks) / 1e6;
    }

private:
    void CountTiles() {
        for (const auto* cover : mView.GetObject().GetAllBelow<ImagePresenter>()) {
            if (!cover->IsRunning()) continue;
            const Rect rect = cover->GetRect().GetScreenRect();
            if (rect.Top() < 0 || rect.y > Device::Get().screenSize.y) continue;
            ++mSeenTiles;
            mBareTiles += cover->GetLoadedImageUrl().empty();
        }
    }

    ScrollView& mView;
    const std::clock_t mStart = std::clock();
    std::vector<double> mTimes;      // until every pixel is drawn
    std::vector<double> mMainTimes;  // the main thread's own work, which a loaded machine hardly changes
    int mSeenTiles = 0;
    int mBareTiles = 0;
};
