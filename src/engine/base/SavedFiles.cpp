/*
 * Gives every write of a path a rising number and runs it under that file's lock, provided that no
 * newer one has been asked for meanwhile. A failed write is kept in the file's entry until a later
 * one succeeds. Background work holds references to entries, which is possible because a
 * `std::map` never moves them and none is removed here.
 */
#include "base/SavedFiles.h"

#include <atomic>
#include <map>
#include <mutex>

#include "base/Background.h"
#include "base/Clock.h"

namespace {

constexpr double secondsToNextTry = 30;

struct SavedFile {
    std::mutex writing;
    std::atomic<int> newest = 0;  // number of the latest write
    SavedFiles::Write failed;
    std::atomic<bool> hasFailed = false;

    // Call only with `writing` locked, which guards `failed`.
    bool Run(const SavedFiles::Write& write) {
        const bool isWritten = write();
        failed = isWritten ? SavedFiles::Write() : write;
        hasFailed = !isWritten;
        return isWritten;
    }

    bool Save(int number, const SavedFiles::Write& write) {
        const std::lock_guard lock(writing);
        // An outdated write counts as done, since the newer one covers it.
        return number != newest || Run(write);
    }

    void Repeat() {
        const std::lock_guard lock(writing);
        if (hasFailed) Run(SavedFiles::Write(failed));
    }
};

std::map<std::string, SavedFile>& GetFiles() {
    static std::map<std::string, SavedFile> files;
    return files;
}

}  // namespace

bool SavedFiles::Save(const std::string& path, const Write& write) {
    SavedFile& file = GetFiles()[path];
    return file.Save(++file.newest, write);
}

void SavedFiles::SaveSoon(const std::string& path, Write write) {
    static const Subscriber owner;
    SavedFile& file = GetFiles()[path];
    // The number is taken now and not when the task runs: after two calls, the first task finds 2
    // as the newest and drops its write 1.
    Background::Run(
        owner, [&file, number = ++file.newest, write = std::move(write)] { file.Save(number, write); },
        [] {});
}

void SavedFiles::RepeatFailed() {
    static const Subscriber owner;
    static double lastTime = 0;
    if (Clock::GetTime() - lastTime < secondsToNextTry) return;
    lastTime = Clock::GetTime();
    for (auto& [path, file] : GetFiles()) {
        // Read without the lock, hence atomic; `Repeat` checks again under it.
        if (file.hasFailed)
            Background::Run(
                owner, [&file = file] { file.Repeat(); }, [] {});
    }
}

void SavedFiles::Finish() {
    for (auto& [path, file] : GetFiles()) file.Repeat();
}
