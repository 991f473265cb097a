/*
 * Reads a narration with libsndfile as 16-bit samples and builds a WAV file around them in memory.
 * The samples stay as they are and only the stated rate grows, so 44100 becomes about 50715 and
 * players run through them faster and higher.
 */
#include "api/ReadAloud.h"

#include <sndfile.h>

#include <memory>
#include <vector>

#include "api/AppendNumber.h"
#include "http/Call.h"

namespace {

constexpr float higher = 1.15f;

}  // namespace

std::string ReadAloud(const std::filesystem::path& narration) {
    SF_INFO facts{};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open(narration.c_str(), SFM_READ, &facts),
                                                           sf_close);
    if (!file) throw Refusal(404, "no such recording");
    std::vector<short> samples(facts.frames * facts.channels);
    // Cut to what was really read, since the sizes in the header are taken from this.
    samples.resize(sf_read_short(file.get(), samples.data(), std::ssize(samples)));

    const auto rate = static_cast<std::size_t>(facts.samplerate * higher);
    const std::size_t frameBytes = facts.channels * sizeof(short), bytes = samples.size() * sizeof(short);
    std::string wav = "RIFF";
    // RIFF counts what follows its first 8 bytes: 36 bytes of headers and the samples.
    AppendNumber(wav, 36 + bytes, 4);
    wav += "WAVEfmt ";
    AppendNumber(wav, 16, 4);  // bytes of the format
    AppendNumber(wav, 1, 2);   // whole numbers
    AppendNumber(wav, facts.channels, 2);
    AppendNumber(wav, rate, 4);
    AppendNumber(wav, rate * frameBytes, 4);
    AppendNumber(wav, frameBytes, 2);
    AppendNumber(wav, 16, 2);  // bits
    wav += "data";
    AppendNumber(wav, bytes, 4);
    for (const short sample : samples) AppendNumber(wav, static_cast<unsigned short>(sample), 2);
    return wav;
}
