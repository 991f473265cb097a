/*
 * Reads the measures of a drawn text from JSON and turns them into what layers use: boxes with y
 * pointing upwards and colours with float channels. The `Describe` methods name the JSON fields,
 * and for making books the boxes of single characters are derived from chunks.
 */
#include "book_runtime/text/TextMeasures.h"

#include <algorithm>
#include <cmath>

#include "base/Json.h"
#include "base/Logging.h"
#include "base/Utf16.h"

void TextMeasures::Rect::Describe(Fields& fields) {
    fields("x", x)("y", y)("width", width)("height", height);
}
void TextMeasures::Color::Describe(Fields& fields) { fields("r", r)("g", g)("b", b)("a", a); }

void TextMeasures::Describe(Fields& fields) {
    fields("requestId", requestId)("fontId", fontId)("lineHeight", lineHeight)("fontSize", fontSize)(
        "alignment", alignment)("vertAlignment", vertAlignment)("pagePadding", pagePadding)("width", width)(
        "height", height)("plainText", plainText)("textColor", textColor)("highlightColor", highlightColor)(
        "xamlContent", xamlContent)("imageContent", imageContent)("characterBoundings", characterBoundings)(
        "plainPaddingTop", plainPaddingTop)("plainPaddingBottom", plainPaddingBottom)("kerning", kerning)(
        "RTL", RTL);
}

void TextMeasures::SetCharacterBoundingsFromChunks(const std::vector<Chunk>& aChunks) {
    // Sized in UTF-16 units and not in the bytes of `plainText`, since chunk indices count the
    // same units; an "é" takes one entry.
    characterBoundings.resize(ToUtf16(plainText).size());
    for (int i = 0; auto& bounds : characterBoundings) bounds = GetBoundsByPlainIndex(i++, aChunks);
}

std::optional<TextMeasures::Rect> TextMeasures::GetBoundsByPlainIndex(int aIndex,
                                                                      const std::vector<Chunk>& aChunks) {
    // Both ends belong to the chunk, so 3 to 5 covers three indices. Where chunks overlap, the
    // first one wins, and an index in none gets no box.
    const auto found = std::find_if(aChunks.begin(), aChunks.end(), [&](const Chunk& chunk) {
        return chunk.plainStartIndex <= aIndex && aIndex <= chunk.plainEndIndex;
    });
    return found == aChunks.end() ? std::nullopt : std::optional(found->bounds);
}

std::optional<TextMeasuresAdapter> TextMeasuresAdapter::Read(std::string_view aJson) {
    if (aJson.empty()) return std::nullopt;
    std::optional<TextMeasuresAdapter> measures;
    try {
        Json::Read(aJson, measures);
    } catch (const FormatError& error) {
        LogError(std::string("text measures: ") + error.what());
    }
    if (!measures) return std::nullopt;
    for (const auto& box : measures->characterBoundings) {
        // An entry is added even for a character without a box, so that both lists keep the same
        // indices.
        auto& upwards = measures->characterBoundingsU.emplace_back();
        if (!box) continue;
        // A box with y 10 and height 20 becomes y -10 and height -20: it still starts at its upper
        // edge and reaches down to -30.
        upwards = ::Rect{static_cast<float>(box->x), static_cast<float>(-box->y),
                         static_cast<float>(box->width), static_cast<float>(-box->height)};
    }
    return measures;
}

TextMeasures::Color TextMeasuresAdapter::ConvertToTMColor(::Color aColor) {
    const auto toByte = [](float channel) {
        // Clamping comes first because a float outside the range of a byte can't be cast to it;
        // 1.2 gives 255 and -0.1 gives 0.
        return static_cast<std::uint8_t>(std::nearbyint(std::clamp(channel, 0.0f, 1.0f) * 255));
    };
    return {toByte(aColor.r), toByte(aColor.g), toByte(aColor.b), toByte(aColor.a)};
}

Color TextMeasuresAdapter::ConvertFromTMColor(TextMeasures::Color aColor) {
    const auto toChannel = [](std::uint8_t byte) { return static_cast<float>(byte) / 255; };
    return {toChannel(aColor.r), toChannel(aColor.g), toChannel(aColor.b), toChannel(aColor.a)};
}
