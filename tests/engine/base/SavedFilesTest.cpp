/*
 * Checks that a failed save is kept and tried again as frames pass, with `Finish` as the last try,
 * and that an older text never replaces a newer one. The tests make writing fail and succeed by
 * placing and removing a folder.
 */
#include "base/SavedFiles.h"

#include <gtest/gtest.h>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Preferences.h"
#include "scene/FrameLoop.h"

namespace {

// A folder in the place of the draft fails each write, as a full disk does.
class SavedFilesTest : public testing::Test {
protected:
    SavedFilesTest() { Files::CreateFolder(path + ".new/x"); }
    ~SavedFilesTest() override { Files::Remove(Folders::GetData()); }

    SavedFiles::Write Write(const std::string& text) const {
        // Holds copies, since the write may run long after the caller's text is gone.
        return [path = path, text] { return Files::Write(path, text); };
    }
    static void RunSeconds(int seconds) {
        // Four frames of a quarter second make one second of the loop's time; no real time has to
        // pass.
        for (int i = 0; i < 4 * seconds; ++i) FrameLoop::RunFrame(0.25f);
        Background::Wait();
    }

    const std::string path = Folders::GetData() + "/preferences.json";
};

TEST_F(SavedFilesTest, WhatFailedIsWrittenOnceThereIsRoom) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"at once", [&] { SavedFiles::Save(path, Write("kept")); }},
        {"soon", [&] { SavedFiles::SaveSoon(path, Write("kept")); }},
        {"a preference", [&] { Preferences::Set("kept", 1); }},
    };
    for (const auto& [name, save] : cases) {
        SCOPED_TRACE(name);
        // The case before removed the obstacle and left a file, so both are set back.
        Files::CreateFolder(path + ".new/x");
        Files::Remove(path);
        save();
        RunSeconds(40);
        EXPECT_FALSE(Files::Exists(path));
        Files::Remove(path + ".new");
        RunSeconds(40);
        EXPECT_NE(Files::Read(path).value_or("").find("kept"), std::string::npos);
    }
}

TEST_F(SavedFilesTest, TheEndIsTheLastTryAndNothingOldReturns) {
    SavedFiles::Save(path, Write("old"));
    SavedFiles::Save(path, Write("kept"));
    Files::Remove(path + ".new");
    SavedFiles::Finish();
    EXPECT_EQ(Files::Read(path), "kept");

    Files::CreateFolder(path + ".new/x");
    // This save fails and waits; once the newer one is in, `Finish` must not bring the waiting one
    // back.
    SavedFiles::Save(path, Write("old"));
    Files::Remove(path + ".new");
    SavedFiles::Save(path, Write("newer"));
    SavedFiles::Finish();
    EXPECT_EQ(Files::Read(path), "newer");
}

}  // namespace
