#pragma once

#include <gtest/gtest.h>

#include <set>
#include <sstream>

#include "base/Clock.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "base/Json.h"

// Runs the whole program, once or several times on the same data folder, and looks at what it leaves on the
// disk and at the service. A script that doesn't end with `quit` ends like a program that is killed.
class ReadingTest : public testing::Test {
protected:
    using Texts = std::vector<std::string>;

    ~ReadingTest() override { Files::Remove(mFolder); }

    // Answers what the service has taken of readings, game results and claims, as far as `sent` printed it.
    Texts Drive(const std::string& script, const std::string& person = "theo") {
        Files::Write(mFolder + "/script", "start\n" + script);
        mTime = mTime.AddSeconds(3600);
        const std::string command = "f='" + mFolder + "'; '" DRIVE "' --strict --size 1280x800 --time " +
                                    mTime.ToIso() + " --as " + person +
                                    R"( --data "$f/data" "$f/script" >"$f/output" 2>"$f/log")";
        const bool isDone = std::system(command.c_str()) == 0;
        const std::string log = Files::Read(mFolder + "/log").value_or("");
        EXPECT_TRUE(isDone) << log.substr(log.size() - std::min<std::size_t>(log.size(), 1500));

        Texts records;
        std::istringstream output(Files::Read(mFolder + "/output").value_or(""));
        for (std::string method, target, rest; output >> method >> target && std::getline(output, rest);) {
            if (method == "POST" && target.starts_with("/api/mobile/child/") && rest.starts_with(" 200 "))
                AddRecords(target, rest.substr(5), records);
        }
        return records;
    }

    static std::string Show(const std::string& bookId, const std::string& playlistId = "") {
        return "screen BookDetails BookDetails.bookId=" + bookId +
               " BookDetails.bookPlaylistsId=" + playlistId + "\nrun 0.5\n";
    }
    static std::string Open(const std::string& bookId, const std::string& playlistId = "") {
        return Show(bookId, playlistId) + "tap Actions/Read\nuntil 60 OpenBook isPlaying true\nrun 1\n";
    }

    // "archive 11" and "folder 11", for all that is in the folder of the books.
    Texts GetStoredBooks() const {
        Texts books;
        for (const std::string& name : Files::List(GetData() + "/books"))
            books.push_back((name.ends_with(".lrr") ? "archive " : "folder ") +
                            name.substr(0, name.find('_')));
        return books;
    }
    std::string GetData() const { return mFolder + "/data"; }

private:
    static void AddRecords(const std::string& target, const std::string& body, Texts& records) {
        const auto member = [](const JsonText& object, std::string_view name) {
            std::string text(Json::FindMember(object.text, name));
            std::erase_if(text, [](char letter) { return letter == '"' || letter == ' '; });
            return text;
        };
        const bool isClaim = !Json::FindMember(body, "playlists").empty();
        const std::string_view list = Json::FindMember(body, isClaim ? "playlists" : "results");
        if (list.empty()) return records.push_back(target);
        for (const JsonText& each : Json::Read<std::vector<JsonText>>(list)) {
            if (isClaim) {
                records.push_back("claim " + member(each, "id") + " " + member(each, "bookIds"));
            } else if (target.ends_with("readBook")) {
                records.push_back("read " + member(each, "bookId") + " " + member(each, "pagesVisited"));
            } else {
                records.push_back("game " + member(each, "bookId") + " " + member(each, "gameTypeId") + " " +
                                  member(each, "status"));
            }
        }
    }

    const std::string mFolder = Folders::GetData() + "/driven";
    // When the last run began: today, an hour after the one before. None sees midnight, which ends a reading.
    DateTime mTime = Clock::GetNow().GetDate().AddSeconds(12 * 3600);
};
