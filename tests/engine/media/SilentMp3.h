#pragma once

#include <string>

// Silence as an MP3 that doesn't state its length. The first frame may have another rate than the rest.
inline std::string MakeSilentMp3(float seconds, int kilobits, int firstKilobits) {
    const auto makeFrame = [](int rate) {
        constexpr std::array rates{0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320};
        const auto index = std::ranges::find(rates, rate) - rates.begin();
        std::string frame{'\xff', '\xfb', static_cast<char>(index << 4 | 4), '\xc0'};  // 48 kHz, mono
        frame.resize(static_cast<std::size_t>(3 * rate));
        return frame;
    };
    constexpr float frameLength = 1152 / 48000.0f;
    const std::string frame = makeFrame(kilobits);
    std::string file = makeFrame(firstKilobits);
    for (long i = 1; i < std::lround(seconds / frameLength); ++i) file += frame;
    return file;
}
