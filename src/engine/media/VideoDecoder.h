#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "base/MediaMemory.h"
#include "media/MediaStream.h"

struct SwsContext;

struct VideoPicture {
    double time = 0;  // seconds from the start
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;  // as in a `Texture`
};

// Decodes the pictures of a video on a thread of its own, a few ahead of the time that was asked for last.
class VideoDecoder {
public:
    explicit VideoDecoder(const std::string& path);  // throws when there is no picture to show
    ~VideoDecoder();

    int GetWidth() const { return mWidth; }
    int GetHeight() const { return mHeight; }
    double GetLength() const { return mLength; }
    double GetFrameRate() const { return mFrameRate; }

    // The picture that belongs to that time, or the latest before it that is ready unless `waits`. None when
    // it is the one that was taken last.
    std::optional<VideoPicture> Take(double time, bool waits);
    // Scales the pictures from now on, the present one included.
    void SetSize(int width, int height);

private:
    struct Closer {
        void operator()(SwsContext* scaler) const;
        void operator()(AVFrame* frame) const;
    };

    void Seek(double time);
    void Run();
    std::optional<VideoPicture> Decode(double from, int width, int height);
    VideoPicture Convert(const AVFrame& frame, int width, int height);

    int mWidth = 0;  // as it is shown
    int mHeight = 0;
    double mLength = 0;
    double mFrameRate = 0;
    MediaMemory::Claim mMemory;

    // Used by the thread alone
    MediaStream mStream;
    std::unique_ptr<SwsContext, Closer> mScaler;

    std::mutex mMutex;
    std::condition_variable mChange;
    std::deque<VideoPicture> mReady;
    double mTaken = 0;  // time of the picture taken last
    std::optional<double> mSeekTime;
    std::atomic<bool> mIsOutdated = false;  // what the thread decodes is no longer wanted
    bool mIsAtEnd = false;
    bool mIsEnding = false;
    int mPictureWidth = 0;
    int mPictureHeight = 0;
    std::thread mThread;
};
