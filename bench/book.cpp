// A picture book of 40 pages and more than 400 files, made of those of a story: how long it takes to open, to
// turn its pages and to read it twice. Run `tools/pack-books` first, and this from the project's folder.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "Engine.h"
#include "Resident.h"
#include "app/BookLaunch.h"
#include "base/Background.h"
#include "base/Files.h"
#include "book_runtime/player/Book.h"
#include "book_runtime/player/Page.h"
#include "draw/Screen.h"
#include "scene/FrameLoop.h"

namespace {

namespace fs = std::filesystem;
using Stopwatch = std::chrono::steady_clock;

constexpr int pageCount = 40;
constexpr float frame = 1.0f / 30;
const fs::path story = "build/books/the-other-sock";
fs::path folder;

std::vector<std::string> Split(const std::string& text, const std::string& tag) {
    std::vector<std::string> parts;
    const std::string opening = "<" + tag + ">";
    const std::string closing = "</" + tag + ">";
    for (std::size_t at = 0; (at = text.find(opening, at)) != text.npos;) {
        const std::size_t end = text.find(closing, at) + closing.size();
        parts.push_back(text.substr(at, end - at));
        at = end;
    }
    return parts;
}

std::string Inside(const std::string& text, const std::string& tag) {
    const std::size_t start = text.find("<" + tag + ">") + tag.size() + 2;
    return text.substr(start, text.find("</" + tag + ">", start) - start);
}

void ReplaceAll(std::string& text, const std::string& from, const std::string& to) {
    for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
        text.replace(at, from.size(), to);
}

// Every page gets files of its own, so that no two share a picture.
void WriteBook() {
    const auto pages = Split(Files::Read(story / "book.xml").value(), "page");
    const auto resources = Split(Files::Read(story / "resources.xml").value(), "resource");
    std::string book = "<book><id>long</id><pages>";
    std::string list = "<resources><list>";
    for (int i = 0; i < pageCount; ++i) {
        std::string page = pages[static_cast<std::size_t>(i) % pages.size()];
        const std::string mark = std::to_string(i) + "-";
        for (std::string resource : resources) {
            const std::string guid = Inside(resource, "guid");
            const std::string path = Inside(resource, "path");
            if (page.find(guid) == page.npos) continue;
            ReplaceAll(page, guid, mark + guid);
            ReplaceAll(resource, guid, mark + guid);
            ReplaceAll(resource, path, mark + path);
            fs::copy_file(story / path, folder / (mark + path));
            list += resource;
        }
        book += page;
    }
    Files::Write(folder / "book.xml", book + "</pages></book>");
    Files::Write(folder / "resources.xml", list + "</list></resources>");
}

struct Work {
    double all = 0;  // milliseconds
    double longest = 0;

    void Add(const Work& other) {
        all = std::max(all, other.all);
        longest = std::max(longest, other.longest);
    }
};

// As a window does, so that the driver doesn't fall behind.
void WaitForDriver() { Screen::Read(); }

// Until the page plays. Counts what the main thread does in the frames, not what is done between them.
Work RunUntilItPlays(void (*betweenFrames)() = Background::Wait) {
    Work work;
    do {
        const auto start = Stopwatch::now();
        FrameLoop::RunFrame(frame);
        const double spent = std::chrono::duration<double, std::milli>(Stopwatch::now() - start).count();
        work.all += spent;
        work.longest = std::max(work.longest, spent);
        betweenFrames();
    } while (!Book::Instance || !Book::Instance->IsPlaying() || Book::Instance->IsLoadingPage());
    return work;
}

Work ReadToTheEnd() {
    Work slowest;
    for (int i = 1; i < pageCount; ++i) {
        for (int each = 0; each < 20; ++each) {
            FrameLoop::RunFrame(frame);
            WaitForDriver();
        }
        Book::Instance->ShowNextPage();
        slowest.Add(RunUntilItPlays(WaitForDriver));
    }
    return slowest;
}

// Until the first page plays.
void OpenBook(benchmark::State& state) {
    for (auto _ : state) {
        BookLaunch::OpenBare(folder);
        state.counters["longest frame"] = RunUntilItPlays().longest;
    }
}
BENCHMARK(OpenBook)->Iterations(1)->Unit(benchmark::kMillisecond);

// From the first page to the last, some frames of each. The figures of turns, in milliseconds, are those of
// the slowest.
void ReadBook(benchmark::State& state) {
    for (auto _ : state) {
        const Work turn = ReadToTheEnd();
        state.counters["turn"] = turn.all;
        state.counters["longest frame"] = turn.longest;
        state.counters["resident MB"] = Resident();
        Book::Instance->LoadPage(0);
        RunUntilItPlays();
    }
}
BENCHMARK(ReadBook)->Name("ReadBook/once")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadBook)->Name("ReadBook/again")->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    char name[] = "/tmp/long-book-XXXXXX";
    folder = mkdtemp(name);
    WriteBook();
    Engine::Start({"", {1280, 800}, "assets", folder, true});
    BookLaunch::OpenBare(story);
    RunUntilItPlays();  // the graphics driver compiles its programs when the first page is drawn
    benchmark::RunSpecifiedBenchmarks();
    Engine::Stop();
    fs::remove_all(folder);
}
