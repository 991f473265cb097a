#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"
#include "base/Geometry.h"

class Fields;

// What is known of a text that was drawn into a picture when the book was made, as right-to-left texts are:
// how the picture is padded, and where in it each character stands. Lengths are in pixels of the picture.
struct TextMeasures {
    enum class Alignment { Left, Center, Right, Justify };
    enum class VAlignment { Top, Middle, Bottom };

    struct Rect {  // y counts downwards from the top of the picture
        double x = 0;
        double y = 0;
        double width = 0;
        double height = 0;

        void Describe(Fields& fields);
    };
    struct Color {
        std::uint8_t r = 0;
        std::uint8_t g = 0;
        std::uint8_t b = 0;
        std::uint8_t a = 0;

        bool operator==(const Color&) const = default;
        void Describe(Fields& fields);
    };
    struct Chunk {  // characters that share a box, the last one included
        int plainStartIndex = 0;
        int plainEndIndex = 0;
        Rect bounds;
    };

    std::string requestId;
    std::string fontId;
    double lineHeight = 0;
    double fontSize = 0;
    Alignment alignment = Alignment::Left;
    VAlignment vertAlignment = VAlignment::Top;
    double pagePadding = 0;
    double width = 0;
    double height = 0;
    std::string plainText;
    Color textColor;
    Color highlightColor;
    std::string xamlContent;
    std::string imageContent;                             // Base64
    std::vector<std::optional<Rect>> characterBoundings;  // for each UTF-16 unit of `plainText`
    double plainPaddingTop = 0;
    double plainPaddingBottom = 0;
    bool kerning = false;
    bool RTL = false;

    void Describe(Fields& fields);

    // For making books.
    void SetCharacterBoundingsFromChunks(const std::vector<Chunk>& aChunks);
    static std::optional<Rect> GetBoundsByPlainIndex(int aIndex, const std::vector<Chunk>& aChunks);
};

// The same as layers need it.
struct TextMeasuresAdapter : TextMeasures {
    // The boxes from the top of the picture upwards: y is 0 or less, and so is the height.
    std::vector<std::optional<::Rect>> characterBoundingsU;

    // None for an empty text, and for one that holds no measures, which is logged.
    static std::optional<TextMeasuresAdapter> Read(std::string_view aJson);

    float GetOffsetToTextTop() const { return static_cast<float>(plainPaddingTop); }
    float GetOffsetToTextBottom() const { return static_cast<float>(height - plainPaddingBottom); }
    float GetTextHeight() const { return static_cast<float>(height - plainPaddingTop - plainPaddingBottom); }

    static TextMeasures::Color ConvertToTMColor(::Color aColor);
    static ::Color ConvertFromTMColor(TextMeasures::Color aColor);
};
