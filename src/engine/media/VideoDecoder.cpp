/*
 * Turns a film into RGBA pictures that are fetched by time. The constructor opens the stream,
 * decodes the first picture itself and starts the thread last, so `mStream` and `mScaler` need no
 * lock. From then on `Run` fills `mReady` while `Take` empties it, both under `mMutex`, and each
 * wakes the other through `mChange`. A seek or a new size is just noted under the lock;
 * `mIsOutdated` then makes the thread give up what it decodes for the older request.
 */
#include "media/VideoDecoder.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavutil/imgutils.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "base/Guard.h"

namespace {

constexpr std::size_t mostReady = 3;
constexpr double longestSkip = 1;  // seconds that are sooner decoded than sought
constexpr int largestSide = 8192;
constexpr double mostShownPixels = 2048 * 1536;  // larger films are scaled down

// The earlier pictures that a decoder may keep, those that wait to be shown, and its threads.
std::size_t EstimateMemory(const AVCodecContext& decoder, int shownWidth, int shownHeight) {
    const int decoded = av_image_get_buffer_size(decoder.pix_fmt, decoder.width, decoder.height, 1);
    // A film of 1920 x 1080 in YUV 4:2:0 has 3,110,400 bytes a picture: 18 of them, 7 shown ones
    // of 8,294,400 bytes and 4 MiB make 118,242,304 bytes. A negative size, libavutil's sign of an
    // error, counts as 0.
    return std::size_t(std::max(decoded, 0)) * 18 +
           std::size_t(shownWidth * shownHeight) * 4 * (mostReady + 4) + (4 << 20);
}

void CopyPixels(const AVFrame& from, const MediaStream::Turn& turn, VideoPicture& to) {
    // `beside` and `below` are the steps in the source for one pixel to the right and one down in
    // the result. With `beginsRight` and `swapsSides`, a source 4 wide with rows of 64 bytes
    // starts at byte 12 and has `beside` 64 and `below` -4: it is read downwards, column by column
    // from the right. `to` must already have the turned size.
    std::ptrdiff_t beside = 4;
    std::ptrdiff_t below = from.linesize[0];
    const std::uint8_t* first = from.data[0];
    if (turn.beginsRight) first += (from.width - 1) * std::exchange(beside, -beside);
    if (turn.beginsBelow) first += (from.height - 1) * std::exchange(below, -below);
    if (turn.swapsSides) std::swap(beside, below);

    to.pixels.resize(static_cast<std::size_t>(to.width) * to.height * 4);
    std::uint8_t* pixel = to.pixels.data();
    for (int y = 0; y < to.height; ++y, first += below) {
        for (int x = 0; x < to.width; ++x, pixel += 4) std::memcpy(pixel, first + x * beside, 4);
    }
}

}  // namespace

void VideoDecoder::Closer::operator()(SwsContext* scaler) const { sws_freeContext(scaler); }
void VideoDecoder::Closer::operator()(AVFrame* frame) const { av_frame_free(&frame); }

VideoDecoder::VideoDecoder(const std::string& path) : mStream(InputFile(path), MediaStream::Kind::Pictures) {
    mWidth = mStream.GetDecoder().width;
    mHeight = mStream.GetDecoder().height;
    if (mStream.GetTurn().swapsSides) std::swap(mWidth, mHeight);
    mLength = mStream.GetLength();
    mFrameRate = mStream.GetFrameRate();
    // The limit also keeps width times height within an int: 8192 * 8192 is 67,108,864.
    if (std::min(mWidth, mHeight) < 1 || std::max(mWidth, mHeight) > largestSide) {
        throw std::runtime_error("pictures of an impossible size");
    }
    // 3840 x 2160 gives a scale of about 0.616 and pictures of 2364 x 1330; smaller films keep
    // their size.
    const double scale = std::min(1.0, std::sqrt(mostShownPixels / mWidth / mHeight));
    mPictureWidth = std::max(1, int(mWidth * scale));
    mPictureHeight = std::max(1, int(mHeight * scale));
    mMemory = MediaMemory::Take(EstimateMemory(mStream.GetDecoder(), mPictureWidth, mPictureHeight));
    if (!mMemory) throw std::runtime_error("no memory is left for films");
    auto first = Decode(0, mPictureWidth, mPictureHeight);
    if (!first) throw std::runtime_error("no picture can be decoded");
    mReady.push_back(std::move(*first));
    // Comes last: `Run` uses the members set above, and an exception before this leaves no thread
    // to join.
    mThread = std::thread([this] { Run(); });
}

VideoDecoder::~VideoDecoder() {
    {
        std::lock_guard lock(mMutex);
        // `mIsOutdated` stops a `Decode` under way at its next frame, `mIsEnding` then ends `Run`.
        // Both are set under the lock, or the thread could miss them between its test and its
        // sleep.
        mIsEnding = mIsOutdated = true;
    }
    mChange.notify_all();
    mThread.join();
}

std::optional<VideoPicture> VideoDecoder::Take(double time, bool waits) {
    std::unique_lock lock(mMutex);
    // With the newest ready picture at 2.5, a time of 3.4 is reached by decoding on, but 3.6 needs
    // a seek, as does a time before `mTaken`. While a seek is pending no other is begun.
    const double last = mReady.empty() ? mTaken : mReady.back().time;
    if (!mSeekTime && (time < mTaken || time > last + longestSkip)) Seek(time);

    std::optional<VideoPicture> picture;
    while (true) {
        // Of the pictures at 0.96, 1.00 and 1.04, a time of 1.02 drops the first, returns the
        // second and leaves the third. That a later one is left proves that the returned one is
        // right, which ends the waiting below.
        for (; !mReady.empty() && mReady.front().time <= time; mReady.pop_front()) {
            picture = std::move(mReady.front());
            mTaken = picture->time;
        }
        mChange.notify_all();
        if (!waits || !mReady.empty() || (mIsAtEnd && !mSeekTime)) return picture;
        mChange.wait(lock);
    }
}

void VideoDecoder::SetSize(int width, int height) {
    std::lock_guard lock(mMutex);
    mPictureWidth = std::clamp(width, 1, largestSide);
    mPictureHeight = std::clamp(height, 1, largestSide);
    // Drops the pictures of the old size and has the present one decoded again.
    Seek(mTaken);
    mChange.notify_all();
}

// Expects the caller to hold `mMutex` and to notify `mChange` afterwards.
void VideoDecoder::Seek(double time) {
    mSeekTime = mTaken = time;
    mIsOutdated = true;
    mIsAtEnd = false;
    mReady.clear();
}

void VideoDecoder::Run() {
    std::unique_lock lock(mMutex);
    while (true) {
        mChange.wait(lock,
                     [&] { return mIsEnding || mSeekTime || (!mIsAtEnd && mReady.size() < mostReady); });
        if (mIsEnding) return;
        // The request, the size and the reset of `mIsOutdated` belong under one lock: a `Seek`
        // after it sets the flag again and isn't lost. Decoding runs unlocked, so that `Take`
        // needn't wait for it.
        const std::optional<double> start = std::exchange(mSeekTime, std::nullopt);
        const int width = mPictureWidth;
        const int height = mPictureHeight;
        mIsOutdated = false;
        lock.unlock();
        if (start) mStream.Seek(*start);
        std::optional<VideoPicture> picture;
        RunGuarded("video", [&] { picture = Decode(start.value_or(0), width, height); });
        lock.lock();
        if (mIsOutdated) continue;
        // A seek to 1.02 that finds its first picture at 1.05 stores it as 1.02, or `Take` would
        // hold it back. No picture counts as the end until the next seek.
        if (picture) {
            // What stands at the wanted time is shown, however long it has stood.
            if (start) picture->time = std::min(picture->time, *start);
            mReady.push_back(std::move(*picture));
        } else {
            mIsAtEnd = true;
        }
        mChange.notify_all();
    }
}

// The next picture that still stands at the time `from`.
std::optional<VideoPicture> VideoDecoder::Decode(double from, int width, int height) {
    const double duration = mFrameRate > 0 ? 1 / mFrameRate : 0;
    // At 25 pictures a second and a length of 10, `end` is at most 9.94, so that a seek to the
    // very end still finds a picture, here the first one after 9.90.
    const double end = std::min(from, mLength - 1.5 * duration);
    while (const AVFrame* frame = mStream.Next()) {
        if (mIsOutdated) return {};
        if (mStream.GetTime() + duration > end) return Convert(*frame, width, height);
    }
    return {};
}

VideoPicture VideoDecoder::Convert(const AVFrame& frame, int width, int height) {
    const MediaStream::Turn turn = mStream.GetTurn();
    // The scaler works before the turn: for a result of 1080 x 1920 with swapped sides it makes
    // 1920 x 1080.
    const auto [columns, rows] = turn.swapsSides ? std::pair(height, width) : std::pair(width, height);
    // Libswscale either returns the old context or frees it for a new one, so the pointer must be
    // released first.
    mScaler.reset(sws_getCachedContext(mScaler.release(), frame.width, frame.height,
                                       static_cast<AVPixelFormat>(frame.format), columns, rows,
                                       AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
    if (!mScaler) throw std::runtime_error("pictures of an unknown form");
    const bool isLarge = frame.height >= 720;  // tells the usual colours where the file doesn't
    const int* colors = sws_getCoefficients(frame.colorspace != AVCOL_SPC_UNSPECIFIED ? frame.colorspace
                                            : isLarge                                 ? SWS_CS_ITU709
                                                                                      : SWS_CS_ITU601);
    sws_setColorspaceDetails(mScaler.get(), colors, frame.color_range == AVCOL_RANGE_JPEG, colors, 1, 0,
                             1 << 16, 1 << 16);

    // Libswscale writes whole blocks of pixels, also past the end of a row. Its own frames have room there.
    const std::unique_ptr<AVFrame, Closer> scaled(av_frame_alloc());
    if (sws_scale_frame(mScaler.get(), scaled.get(), &frame) < 0)
        throw std::runtime_error("pictures that can't be scaled");

    VideoPicture picture{mStream.GetTime(), width, height, {}};
    CopyPixels(*scaled, turn, picture);
    return picture;
}
