// The way into a book, in the whole program against the stand-in service. Run from the project's folder.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "../tests/engine/media/SilentMp3.h"
#include "InApp.h"
#include "Resident.h"
#include "base/Crypto.h"
#include "book_delivery/LirroCompresser.h"
#include "book_delivery/LrrHandler.h"
#include "data_model/catalogue/Book.h"
#include "local_db/LocalData.h"
#include "reader/audio/AudioBookController.h"

namespace {

namespace fs = std::filesystem;
using InApp::Drive;

const std::string story = "11";

// A function and not a constant like `story`, because the table can't be asked before the program
// has been started. value() throws if the book has no version.
std::string GetVersion() { return LocalData::bookTable().GetById(story)->lrrVersion.value(); }
void ShowDetails(const std::string& bookId) {
    Drive("screen BookDetails BookDetails.bookId=" + bookId + "\nrun 1");
}
// Comes back when the book plays, so the measured time covers all the way from the touch to there.
// The details must be open already.
void OpenBook() { Drive("call Actions/Read Press\nuntil 30 OpenBook isPlaying true"); }

// A story, filled up with what hardly shrinks any further.
void Open30MB(benchmark::State& state) {
    const std::string folder = Folders::GetData() + "/large";
    // Without options, copy takes the files of the folder itself, but not those in folders below
    // it.
    fs::copy("build/books/the-other-sock", folder);
    const std::string archive = LrrHandler::LrrFileName(story, GetVersion());
    // 112 files of 262,144 random bytes, together about 29.4 MB. The archive hardly gets smaller
    // than that.
    for (int i = 0; i < 112; ++i)
        Files::Write(folder + "/" + std::to_string(i), Crypto::GetRandomBytes(1 << 18));
    Files::CreateFolder(fs::path(archive).parent_path());
    // Put under the name that LrrHandler gives to this book and version, before the details are
    // shown, so that the program can find the archive there.
    LirroCompresser::CompressDirectory(folder, archive);
    ShowDetails(story);
    for (auto _ : state) OpenBook();
    state.counters["archive MB"] = static_cast<double>(fs::file_size(archive)) / 1e6;
    // After the measured loop: leaves the book, so that the next benchmark doesn't start inside
    // it.
    Drive("call OpenBook BookEnd false");
}
BENCHMARK(Open30MB)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

void StartAnHourOfAudio(benchmark::State& state) {
    // An hour is 3600 seconds. The recording has to be in its place before the details are opened.
    Files::Write(AudioBookController::AudioBookFileName(story, GetVersion()), MakeSilentMp3(3600, 128, 128));
    ShowDetails(story);
    Drive("tap Headphones");
    // Taken when the details and the page behind the headphones are already there, so the
    // difference is what listening adds.
    const double before = Resident();
    for (auto _ : state) Drive("call Listen Press\nuntil 30 AudioBookPlayer AudioBook.isPlaying true");
    // Ten more seconds of playing, so that memory taken after the start is counted as well.
    Drive("run 10");
    state.counters["more MB"] = Resident() - before;
}
BENCHMARK(StartAnHourOfAudio)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

// Two stories in turn, so that the second and the twentieth leave the same screen behind.
void TwentyBooks(benchmark::State& state) {
    for (auto _ : state) {
        for (int i = 1; i <= 20; ++i) {
            ShowDetails(i % 2 == 0 ? "12" : "14");
            OpenBook();
            Drive("call OpenBook ShowNextPage\nrun 2");
            Screen::Read();
            Drive("call OpenBook BookEnd false\nrun 6");
            Screen::Read();
            // Taken in each round, so that the log of twenty books doesn't add up in the memory
            // that is counted.
            Driver::TakeLog();
            // Book 2 is the starting point and not book 1, because by then both stories have been
            // opened once. What has grown up to book 20 was kept from books that were closed.
            if (i != 2 && i != 20) continue;
            const std::string after = "MB after " + std::to_string(i);
            state.counters[after] = Resident();
            // Beside the memory of the whole process, the part in use on the heap: if just the
            // first grows, the program itself isn't holding on to more.
            state.counters["heap " + after] = HeapInUse();
        }
    }
}
BENCHMARK(TwentyBooks)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    return InApp::Run({});
}
