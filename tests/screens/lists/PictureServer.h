/*
 * Runs a loopback HTTP server for list tests, whose answer depends on the requested path and, for
 * one path, on how many requests came before. Serve picks the answer and MakePicture writes and
 * rereads a PNG for it. A test hands out addresses from GetAddress, lets RunFrames drive the frame
 * loop until client and background work are idle, and can then read requestCount.
 */
#pragma once

#include <atomic>
#include <mutex>

#include "base/Background.h"
#include "base/Files.h"
#include "base/Folders.h"
#include "draw/Pictures.h"
#include "engine/net/LoopbackServer.h"
#include "net/HttpClient.h"
#include "scene/FrameLoop.h"

// Answers "/N…" with a picture that is N pixels wide and high, and other paths with what they name.
class PictureServer {
public:
    // Removes the data folder first, so nothing an earlier test left there is found.
    PictureServer() { Files::Remove(Folders::GetData()); }

    std::string GetAddress(const std::string& path) const { return mServer.GetAddress("/" + path); }
    std::atomic<int> requestCount = 0;

    // Frames, each once all that was asked for before it has come.
    static void RunFrames(int count, float seconds = 1 / 30.0f) {
        // The waiting frames last zero seconds, so 3 frames of 0.5 advance the time by exactly
        // 1.5, however long the answers take.
        for (int i = 0; i < count; ++i) {
            FrameLoop::RunFrame(seconds);
            while (HttpClient::IsBusy() || Background::IsBusy()) FrameLoop::RunFrame(0);
        }
    }

private:
    void Serve(const std::string& request, LoopbackServer::Connection& client) {
        ++requestCount;
        // Skips the five characters of "GET /": in "GET /14 HTTP/1.1" the blank is found at 7, and
        // 7 - 5 leaves the two characters "14".
        const std::string path = request.substr(5, request.find(" HTTP") - 5);
        // atoi reads leading digits only, so "14.png" also gives 14, while a word gives 0 and goes
        // on to the names below.
        if (const int side = std::atoi(path.c_str())) return client.Answer("200 OK", MakePicture(side));
        // The count covers requests for every path, not just this one.
        if (path == "late") {  // for who asks a third time
            return requestCount < 3 ? client.Answer("503 Service Unavailable", "")
                                    : client.Answer("200 OK", MakePicture(14));
        }
        if (path == "page") return client.Answer("200 OK", "<html>Sign in to this network</html>");
        if (path == "drawing") return client.Answer("200 OK", "<svg width='4' height='4'></svg>");
        if (path == "huge")
            return client.Answer("200 OK", *Files::Read("tests/engine/draw/pictures/huge.png"));
        if (path == "local") return client.Answer("302 Found", "", "Location: file:///etc/passwd\r\n");
        // Promises 999 bytes but sends a tiny picture, so the body falls short of its stated
        // length.
        if (path == "cut")
            return client.Send("HTTP/1.1 200 OK\r\nContent-Length: 999\r\n\r\n" + MakePicture(4));
        // A whole picture followed by 40 MiB of blanks.
        if (path == "endless") return client.Answer("200 OK", MakePicture(4) + std::string(40 << 20, ' '));
        client.Answer("404 Not Found", MakePicture(4));
    }

    std::string MakePicture(int side) {
        // All pictures pass through one file, so writing and rereading it must not mix with
        // another request.
        std::lock_guard lock(mMutex);
        const std::string file = Folders::GetData() + "/served.png";
        Pictures::WritePng(Texture(side, side, std::vector<std::uint8_t>(std::size_t(side * side * 4), 255)),
                           file);
        return *Files::Read(file);
    }

    std::mutex mMutex;
    // Declared last, so it is built after the members that Serve uses and destroyed before them.
    LoopbackServer mServer{std::bind_front(&PictureServer::Serve, this)};
};
