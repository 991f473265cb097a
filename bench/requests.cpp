// What the queue of requests adds to a frame while 1,000 of them wait.
#include <benchmark/benchmark.h>

#include "api/engine/APIRequestHandler.h"
#include "device/Device.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"

namespace {

void QueueRequests(int count) {
    for (int i = 0; i < count; ++i) {
        APIRequest request;
        request.path = "child/" + std::to_string(i) + "/bookUserData";
        request.query = "locale=cn";
        request.priority = i % 7;
        APIRequestHandler::SendApiCall(std::move(request));
    }
}

void RunFrame(benchmark::State& state) {
    // Requests leave the queue and fail in the next frame, so that no server takes part.
    Device::Get().hasNetwork = false;
    SceneObject::Create("Api").Add<APIRequestHandler>();
    QueueRequests(1000);
    for (auto _ : state) {
        FrameLoop::RunFrame(0.03f);
        QueueRequests(1);
    }
}
BENCHMARK(RunFrame)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
