/*
 * Tells a picture's format and size from its bytes without decoding a pixel. `Read` picks the
 * format by its signature, then takes the size from fixed places, or for a JPEG walks from segment
 * to segment until a frame begins. The numbers are read through `Bytes`, which gives zeros past
 * the end instead of failing. A size that isn't positive becomes an empty answer in the last step
 * of `Read`.
 */
#include "draw/PictureHeader.h"

namespace {

using Header = PictureHeader;

class Bytes {
public:
    explicit Bytes(std::string_view file) : mFile(file) {}

    // The position is checked first because `substr` throws beyond the end. A file that ends
    // within the text compares as unequal.
    bool Has(std::size_t position, std::string_view text) const {
        return position <= mFile.size() && mFile.substr(position, text.size()) == text;
    }
    std::size_t GetSize() const { return mFile.size(); }

    // 0 past the end, which is no size that a picture can have.
    int BigEndian(std::size_t position, int count) const {
        // The bytes 01 02 give 258 here and 513 in `LittleEndian`. Four bytes from 0x80000000 up
        // turn negative as an int, and `Read` refuses those too.
        std::uint32_t number = 0;
        for (int i = 0; i < count; ++i) number = number << 8 | At(position + std::size_t(i));
        return int(number);
    }
    int LittleEndian(std::size_t position, int count) const {
        std::uint32_t number = 0;
        for (int i = count; i-- > 0;) number = number << 8 | At(position + std::size_t(i));
        return int(number);
    }

private:
    std::uint8_t At(std::size_t position) const {
        return position < mFile.size() ? std::uint8_t(mFile[position]) : std::uint8_t(0);
    }

    std::string_view mFile;
};

// The size stands in the first segment that begins a frame.
Header ReadJpeg(const Bytes& bytes) {
    bool isAdobe = false;
    // Starts behind the two bytes of the start marker. The bound keeps the frame's height and
    // width, at `place + 5` to `place + 8`, within the file.
    for (std::size_t place = 2; place + 9 < bytes.GetSize();) {
        const int marker = bytes.BigEndian(place, 2);
        // Any number of 0xFF bytes may pad a marker, so this moves on by one: the second may begin
        // the real marker.
        if (marker == 0xFFFF) {
            ++place;
            continue;
        }
        // The three left out lie in the same range but begin no frame.
        const bool isFrame =
            marker >= 0xFFC0 && marker <= 0xFFCF && marker != 0xFFC4 && marker != 0xFFC8 && marker != 0xFFCC;
        if (isFrame)
            return {Header::Format::Jpeg, bytes.BigEndian(place + 7, 2), bytes.BigEndian(place + 5, 2),
                    isAdobe};
        if (marker < 0xFF00) break;
        isAdobe |= marker == 0xFFEE && bytes.Has(place + 4, "Adobe");
        // The length counts its own two bytes but not the marker's: a segment at 2 with length 16
        // leads to 20. Even a length of 0 moves on, so the loop ends.
        place += 2 + std::size_t(bytes.BigEndian(place + 2, 2));
    }
    return {Header::Format::Jpeg, 0, 0};
}

Header ReadWebP(const Bytes& bytes) {
    constexpr auto format = Header::Format::WebP;
    if (bytes.Has(12, "VP8X")) return {format, bytes.LittleEndian(24, 3) + 1, bytes.LittleEndian(27, 3) + 1};
    if (bytes.Has(12, "VP8L")) {
        // Two sizes of 14 bits, each stored less one: low bits of 99 mean a width of 100.
        const int sizes = bytes.LittleEndian(21, 4);
        return {format, (sizes & 0x3FFF) + 1, (sizes >> 14 & 0x3FFF) + 1};
    }
    return {format, bytes.LittleEndian(26, 2) & 0x3FFF, bytes.LittleEndian(28, 2) & 0x3FFF};
}

}  // namespace

std::optional<PictureHeader> PictureHeader::Read(std::string_view file) {
    const Bytes bytes(file);
    Header header;
    if (bytes.Has(0, "\x89PNG\r\n\x1a\n")) {
        header = {Format::Png, bytes.BigEndian(16, 4), bytes.BigEndian(20, 4)};
    } else if (bytes.Has(0, "\xFF\xD8\xFF")) {
        header = ReadJpeg(bytes);
    } else if (bytes.Has(0, "RIFF") && bytes.Has(8, "WEBP")) {
        header = ReadWebP(bytes);
    }
    // An unknown signature leaves the header's zeros and ends here as well.
    if (header.width <= 0 || header.height <= 0) return {};
    return header;
}
