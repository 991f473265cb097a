/*
 * Turns the frames that `MediaStream` decodes into interleaved floats. `Decode` replaces
 * `mDecoded` with the samples of one frame, and `mUsed` counts how many of them are given out.
 * `Read` uses these up before it decodes more, while `Seek` leaves them with the samples before
 * its target already counted as used.
 */
#include "media/StreamSoundReader.h"

extern "C" {
#include <libavcodec/avcodec.h>
}

namespace {

// Moves the format's zero to 0 and scales to the range from -1 to 1: an 8-bit 192 becomes (192 -
// 128) / 128 = 0.5.
template <class Sample>
void Append(const AVFrame& frame, bool isPlanar, float zero, float scale, std::vector<float>& to) {
    const int channels = frame.ch_layout.nb_channels;
    for (int i = 0; i < frame.nb_samples; ++i) {
        for (int channel = 0; channel < channels; ++channel) {
            // Planar sound has a plane for each channel. Packed sound has them all in the first:
            // in stereo, sample 3 of the second channel is at 3 * 2 + 1 = 7.
            const auto* plane = reinterpret_cast<const Sample*>(frame.extended_data[isPlanar ? channel : 0]);
            to.push_back((static_cast<float>(plane[isPlanar ? i : i * channels + channel]) - zero) * scale);
        }
    }
}

void Append(const AVFrame& frame, std::vector<float>& to) {
    const auto format = static_cast<AVSampleFormat>(frame.format);
    const bool isPlanar = av_sample_fmt_is_planar(format);
    switch (av_get_packed_sample_fmt(format)) {
        case AV_SAMPLE_FMT_U8:
            return Append<std::uint8_t>(frame, isPlanar, 128, 1 / 128.0f, to);
        case AV_SAMPLE_FMT_S16:
            return Append<std::int16_t>(frame, isPlanar, 0, 1 / 32768.0f, to);
        case AV_SAMPLE_FMT_S32:
            return Append<std::int32_t>(frame, isPlanar, 0, 1 / 2147483648.0f, to);
        case AV_SAMPLE_FMT_FLT:
            return Append<float>(frame, isPlanar, 0, 1, to);
        case AV_SAMPLE_FMT_DBL:
            return Append<double>(frame, isPlanar, 0, 1, to);
        default:
            return;
    }
}

}  // namespace

StreamSoundReader::StreamSoundReader(InputFile file) : mStream(std::move(file), MediaStream::Kind::Sound) {
    const AVCodecContext& decoder = mStream.GetDecoder();
    mFormat = {decoder.ch_layout.nb_channels, decoder.sample_rate,
               static_cast<std::int64_t>(mStream.GetLength() * decoder.sample_rate)};
}

void StreamSoundReader::MeasureLength() {
    mFormat.frames = std::llround(mStream.MeasureLength() * mFormat.rate);
}

bool StreamSoundReader::Decode() {
    mDecoded.clear();
    mUsed = 0;
    const AVFrame* frame = mStream.Next();
    if (!frame) return false;
    // Another number of channels would break the interleaving, so such a frame adds nothing. It
    // still returns true, and the loops in `Seek` and `Read` go on to the next.
    if (frame->ch_layout.nb_channels == mFormat.channels) Append(*frame, mDecoded);
    return true;
}

void StreamSoundReader::Seek(std::int64_t frame) {
    mStream.Seek(static_cast<double>(frame) / mFormat.rate);
    while (Decode()) {
        const auto start = static_cast<std::int64_t>(std::llround(mStream.GetTime() * mFormat.rate));
        // The stream may begin earlier than asked. For frame 1000 and a start at 900, stereo skips
        // 200 values; a piece that holds no more than these is passed over whole.
        const auto skipped =
            static_cast<std::size_t>(std::max<std::int64_t>(0, frame - start)) * mFormat.channels;
        if (skipped < mDecoded.size()) {
            mUsed = skipped;
            return;
        }
    }
}

int StreamSoundReader::Read(float* samples, int frames) {
    const std::size_t wanted = static_cast<std::size_t>(frames) * mFormat.channels;
    std::size_t count = 0;
    while (count < wanted && (mUsed < mDecoded.size() || Decode())) {
        const std::size_t part = std::min(wanted - count, mDecoded.size() - mUsed);
        std::copy_n(mDecoded.begin() + static_cast<std::ptrdiff_t>(mUsed), part, samples + count);
        mUsed += part;
        count += part;
    }
    return static_cast<int>(count / mFormat.channels);
}
