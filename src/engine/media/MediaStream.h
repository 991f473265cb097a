#pragma once

#include <memory>

#include "media/InputFile.h"

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVIOContext;
struct AVPacket;
struct AVStream;

// The pictures or the sound of a media file, decoded frame by frame.
class MediaStream {
public:
    enum class Kind { Pictures, Sound };

    // How the file wants its pictures to be shown. Phones note there how they were held.
    struct Turn {
        bool swapsSides = false;  // what was a column is shown as a row
        bool beginsRight = false;
        bool beginsBelow = false;
    };

    MediaStream(InputFile file, Kind kind);  // throws when it holds none that can be played

    const AVCodecContext& GetDecoder() const { return *mDecoder; }
    double GetLength() const;  // seconds
    // Where the file states none, that is a guess from the bit rate; this adds up its packets. Before `Next`.
    double MeasureLength();
    double GetFrameRate() const;  // of pictures
    Turn GetTurn() const;         // of pictures

    // Decodes the next frame; null at the end. It stays valid until the next call.
    const AVFrame* Next();
    double GetTime() const;  // of the present frame, in seconds from the start
    // The next frame is the last one that begins at or before that time, or an earlier one.
    void Seek(double seconds);

private:
    struct Closer {
        void operator()(AVIOContext* io) const;
        void operator()(AVFormatContext* container) const;
        void operator()(AVCodecContext* decoder) const;
        void operator()(AVFrame* frame) const;
        void operator()(AVPacket* packet) const;
    };
    template <class T>
    using Owned = std::unique_ptr<T, Closer>;

    std::unique_ptr<InputFile> mFile;
    Owned<AVIOContext> mIo;
    Owned<AVFormatContext> mContainer;
    Owned<AVCodecContext> mDecoder;
    Owned<AVFrame> mFrame;
    Owned<AVPacket> mPacket;
    AVStream* mStream = nullptr;
};
