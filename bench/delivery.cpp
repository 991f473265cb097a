/*
 * Times the two steps that bring a book onto the device: downloading it, from a server within this
 * program, and unpacking it. The download is driven frame by frame, and the longest frame and the
 * growth in memory are reported beside the whole time. Both use the temporary data folder that
 * main sets up first and removes last.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "Resident.h"
#include "api/engine/ServiceSettings.h"
#include "base/Background.h"
#include "base/Crypto.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "book_delivery/LirroCompresser.h"
#include "book_delivery/LrrHandler.h"
#include "engine/net/LoopbackServer.h"
#include "scene/FrameLoop.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"

namespace {

constexpr int megabyte = 1 << 20;

void Download200MB(benchmark::State& state) {
    // One piece is sent 200 times, so the server doesn't hold the 200 MB that would hide what the
    // download itself takes.
    const std::string piece(megabyte, 'x');
    LoopbackServer server([&](const std::string&, LoopbackServer::Connection& client) {
        client.Send("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(200 * megabyte) + "\r\n\r\n");
        for (int i = 0; i < 200; ++i) client.Send(piece);
    });
    ServiceSettings::Get().productionAddress = server.GetAddress("/");
    SceneObject::Create("Downloads").Add<LrrHandler>();
    // Taken when the server and the handler exist already, so that the growth doesn't include
    // them.
    const double before = Resident();
    double longest = 0;
    double most = 0;
    for (auto _ : state) {
        LrrHandler::DownloadAndSubscribe("1", "1", {}, {}, {});
        while (LrrHandler::IsDownloading("1")) {
            const auto start = std::chrono::steady_clock::now();
            FrameLoop::RunFrame(1.0f / 30);
            const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
            longest = std::max(longest, time.count());
            most = std::max(most, Resident());
        }
    }
    // The loop above ends when nothing is being downloaded any more, which doesn't tell whether
    // the book arrived.
    if (!LrrHandler::HasDownloaded("1", "1")) state.SkipWithError("the download failed");
    state.counters["longest frame"] = longest;
    state.counters["more MB"] = most - before;
    Scene::Clear();
}
BENCHMARK(Download200MB)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

// Of pictures and sounds, which hardly shrink any further.
void Unpack30MB(benchmark::State& state) {
    const std::string folder = Folders::GetData() + "/book";
    for (int i = 0; i < 120; ++i) {
        // 120 files of 262,144 bytes make 30 MB. Random bytes don't compress, so the archive stays
        // about as large.
        Files::Write(folder + "/" + std::to_string(i), Crypto::GetRandomBytes(megabyte / 4));
    }
    LirroCompresser::CompressDirectory(folder, folder + ".lrr");
    for (auto _ : state) LirroCompresser::DecompressToDirectory(folder + ".lrr", folder + "-unpacked");
}
BENCHMARK(Unpack30MB)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    char folder[] = "/tmp/delivery-XXXXXX";
    Folders::SetData(mkdtemp(folder));
    benchmark::RunSpecifiedBenchmarks();
    // Comes before the removal, so that no background work is left to use the folder.
    Background::Stop();
    Files::Remove(folder);
}
