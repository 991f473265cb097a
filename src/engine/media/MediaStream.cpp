/*
 * Opens a media file with FFmpeg, picks its best sound or picture stream and gives out that
 * stream's frames one by one. Bytes go from `mFile` through the callbacks into `mIo`, from there
 * as packets into `mPacket`, and through the decoder into `mFrame`. `Next` reuses that one frame,
 * so its pointer and `GetTime` refer to the latest frame only. `Seek` and `MeasureLength` move the
 * same reading position that `Next` goes on from.
 */
#include "media/MediaStream.h"

#include <stdexcept>

#include "media/Codecs.h"

namespace {

// Containers that hold their media themselves. Playlists, which name further files and addresses, are left
// out.
constexpr const char* containers =
    "mov,mp4,m4a,3gp,3g2,mj2,matroska,webm,ogg,mp3,wav,flac,aac,avi,mpeg,mpegts,asf,flv";

// Of one picture. Decoders keep up to sixteen earlier ones.
constexpr std::int64_t mostPixels = 4096 * 2304;

// FFmpeg decodes some pictures to learn about the streams, also of a file that is opened for its sound.
bool FindStreamInfo(AVFormatContext& container) {
    // FFmpeg takes one set of options per stream and may replace each set while it works, so they
    // are freed afterwards whether it succeeded or not.
    std::vector<AVDictionary*> options(container.nb_streams);
    for (AVDictionary*& each : options) av_dict_set_int(&each, "max_pixels", mostPixels, 0);
    const bool isFound = GetCodecs().avformat_find_stream_info(&container, options.data()) >= 0;
    for (AVDictionary*& each : options) av_dict_free(&each);
    return isFound;
}

int ReadFile(void* file, std::uint8_t* to, int count) {
    const auto read = static_cast<InputFile*>(file)->Read(to, count);
    // FFmpeg wants the end reported by this code, not by 0.
    return read > 0 ? static_cast<int>(read) : AVERROR_EOF;
}

std::int64_t SeekFile(void* opaque, std::int64_t offset, int origin) {
    auto& file = *static_cast<InputFile*>(opaque);
    // With `AVSEEK_SIZE` FFmpeg asks for the size and nothing moves. `AVSEEK_FORCE` is a mere hint
    // and is removed, since `InputFile::Seek` compares the origin exactly.
    return origin & AVSEEK_SIZE ? file.GetSize() : file.Seek(offset, origin & ~AVSEEK_FORCE);
}

}  // namespace

void MediaStream::Closer::operator()(AVIOContext* io) const {
    // Freed by way of `io`, because FFmpeg may have exchanged the buffer it was given, and freeing
    // the context doesn't free the buffer.
    av_freep(&io->buffer);
    GetCodecs().avio_context_free(&io);
}
void MediaStream::Closer::operator()(AVFormatContext* container) const {
    GetCodecs().avformat_close_input(&container);
}
void MediaStream::Closer::operator()(AVCodecContext* decoder) const {
    GetCodecs().avcodec_free_context(&decoder);
}
void MediaStream::Closer::operator()(AVFrame* frame) const { av_frame_free(&frame); }
void MediaStream::Closer::operator()(AVPacket* packet) const { GetCodecs().av_packet_free(&packet); }

// The `InputFile` lives on the heap because `mIo` keeps its address for the callbacks; it must not
// move while the stream is in use.
MediaStream::MediaStream(InputFile file, Kind kind)
    : mFile(std::make_unique<InputFile>(std::move(file))),
      mFrame(av_frame_alloc()),
      mPacket(GetCodecs().av_packet_alloc()) {
    av_log_set_level(AV_LOG_QUIET);
    constexpr int bufferSize = 32768;
    auto* buffer = static_cast<std::uint8_t*>(av_malloc(bufferSize));
    mIo.reset(
        GetCodecs().avio_alloc_context(buffer, bufferSize, 0, mFile.get(), ReadFile, nullptr, SeekFile));

    AVFormatContext* container = GetCodecs().avformat_alloc_context();
    container->pb = mIo.get();
    // Copies, as the container frees both lists itself. The file comes in through `pb` and needs
    // no protocol, so the second list admits none for anything the container might refer to.
    container->format_whitelist = av_strdup(containers);
    container->protocol_whitelist = av_strdup("none");
    // Frees the container when it fails.
    if (GetCodecs().avformat_open_input(&container, nullptr, nullptr, nullptr) < 0)
        throw std::runtime_error("unknown format");
    // Owned only from here on. An owner set before opening would free the container a second time
    // after a failure.
    mContainer.reset(container);
    if (!FindStreamInfo(*container)) throw std::runtime_error("damaged file");

    const AVCodec* codec = nullptr;
    const int index = GetCodecs().av_find_best_stream(
        container, kind == Kind::Sound ? AVMEDIA_TYPE_AUDIO : AVMEDIA_TYPE_VIDEO, -1, -1, &codec, 0);
    if (index < 0) throw std::runtime_error(kind == Kind::Sound ? "no sound in it" : "no pictures in it");
    mStream = container->streams[index];
    // Lets FFmpeg skip the packets of the other streams.
    for (unsigned i = 0; i < container->nb_streams; ++i) {
        if (static_cast<int>(i) != index) container->streams[i]->discard = AVDISCARD_ALL;
    }

    // In 64 bits, so the product can't overflow. 3840 x 2160 passes, 7680 x 4320 doesn't; sound
    // has no size and passes with 0.
    const std::int64_t width = mStream->codecpar->width;
    const std::int64_t height = mStream->codecpar->height;
    if (width * height > mostPixels) throw std::runtime_error("too many pixels");

    mDecoder.reset(GetCodecs().avcodec_alloc_context3(codec));
    // Pictures may not grow on the way, apart from the padding of whole blocks.
    constexpr int padding = 128;
    // Must be set before the decoder is opened. For 1920 x 1080 it allows 2048 x 1208 pixels.
    mDecoder->max_pixels = (width + padding) * (height + padding);
    mDecoder->thread_count = kind == Kind::Pictures ? 2 : 1;
    if (GetCodecs().avcodec_parameters_to_context(mDecoder.get(), mStream->codecpar) < 0 ||
        GetCodecs().avcodec_open2(mDecoder.get(), codec, nullptr) < 0) {
        throw std::runtime_error("no decoder for it");
    }
}

double MediaStream::GetLength() const {
    // Durations count in units of the time base: 450,000 at 1/90,000 are five seconds. An unknown
    // duration is negative and falls through to the container's, then to 0.
    if (mStream->duration > 0) return mStream->duration * av_q2d(mStream->time_base);
    return mContainer->duration > 0 ? static_cast<double>(mContainer->duration) / AV_TIME_BASE : 0;
}

double MediaStream::MeasureLength() {
    // A length derived from the bit rate is only an estimate, so the durations of the stream's
    // packets are added up instead, without decoding. That reads to the end of the file, hence the
    // return to the start.
    if (mContainer->duration_estimation_method != AVFMT_DURATION_FROM_BITRATE) return GetLength();
    std::int64_t duration = 0;
    for (; GetCodecs().av_read_frame(mContainer.get(), mPacket.get()) == 0;
         GetCodecs().av_packet_unref(mPacket.get())) {
        if (mPacket->stream_index == mStream->index) duration += mPacket->duration;
    }
    Seek(0);
    return static_cast<double>(duration) * av_q2d(mStream->time_base);
}

double MediaStream::GetFrameRate() const {
    const AVRational rate = GetCodecs().av_guess_frame_rate(mContainer.get(), mStream, nullptr);
    return rate.num > 0 && rate.den > 0 ? av_q2d(rate) : 0;
}

MediaStream::Turn MediaStream::GetTurn() const {
    const auto* matrix = reinterpret_cast<const std::int32_t*>(
        GetCodecs().av_stream_get_side_data(mStream, AV_PKT_DATA_DISPLAYMATRIX, nullptr));
    if (!matrix) return {};
    // The matrix has rows of three, so 0 and 4 are its diagonal. If entry 1 outweighs entry 0, the
    // picture lies on its side and the signs come from 1 and 3. Entries of 0, 65536, -65536 and 0
    // at 0, 1, 3 and 4 give {true, false, true}. The absolute values are taken in 64 bits, as the
    // lowest 32-bit number has no positive counterpart.
    if (std::abs(std::int64_t(matrix[1])) > std::abs(std::int64_t(matrix[0])))
        return {true, matrix[1] < 0, matrix[3] < 0};
    return {false, matrix[0] < 0, matrix[4] < 0};
}

const AVFrame* MediaStream::Next() {
    for (;;) {
        const int result = GetCodecs().avcodec_receive_frame(mDecoder.get(), mFrame.get());
        if (result == 0) return mFrame.get();
        // Only `EAGAIN` means that the decoder wants another packet. The end and errors both give
        // null.
        if (result != AVERROR(EAGAIN)) return nullptr;

        int read = 0;
        while ((read = GetCodecs().av_read_frame(mContainer.get(), mPacket.get())) == 0 &&
               mPacket->stream_index != mStream->index) {
            GetCodecs().av_packet_unref(mPacket.get());
        }
        // A damaged packet costs its frame, not the rest. At the end the decoder gives out what it still
        // holds.
        GetCodecs().avcodec_send_packet(mDecoder.get(), read == 0 ? mPacket.get() : nullptr);
        GetCodecs().av_packet_unref(mPacket.get());
    }
}

double MediaStream::GetTime() const {
    if (mFrame->best_effort_timestamp == AV_NOPTS_VALUE) return 0;
    // Streams may begin at a time other than 0. With a start of 3,000 and a base of 1/90,000, a
    // timestamp of 93,000 is one second.
    const std::int64_t start = mStream->start_time == AV_NOPTS_VALUE ? 0 : mStream->start_time;
    return static_cast<double>(mFrame->best_effort_timestamp - start) * av_q2d(mStream->time_base);
}

void MediaStream::Seek(double seconds) {
    const std::int64_t start = mStream->start_time == AV_NOPTS_VALUE ? 0 : mStream->start_time;
    const auto time = start + static_cast<std::int64_t>(seconds / av_q2d(mStream->time_base));
    // Goes to a point at or before the time, from which decoding can begin, so the next frames may
    // be earlier than asked for.
    GetCodecs().av_seek_frame(mContainer.get(), mStream->index, time, AVSEEK_FLAG_BACKWARD);
    // Drops frames from the old position, and lets a decoder that has reached the end take packets
    // again.
    GetCodecs().avcodec_flush_buffers(mDecoder.get());
}
