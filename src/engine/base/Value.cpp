/*
 * Reads the held content as the type a caller asks for, and gives nothing or null where there is
 * no such reading. The conversions try the possible contents one after another, and ToFlag and
 * ToInteger fall back on ToNumber for what they don't settle themselves. ToText writes colours and
 * vectors in the forms that ToColor and ToVector read.
 */
#include "base/Value.h"

#include <cmath>

#include "base/Base64.h"
#include "base/CastToBase.h"
#include "base/Numbers.h"
#include "base/Palette.h"

namespace {

// "#" and one or two digits for red, green, blue and, when given, alpha.
std::optional<Color> ParseHexColor(std::string_view text) {
    // The first character is dropped unseen, so the text must not be empty. ToColor calls this
    // only after it has found the "#".
    std::string digits(text.substr(1));
    if (digits.size() == 3 || digits.size() == 4) {
        digits.clear();
        // The short form doubles its digits: "#F80" becomes FF8800.
        for (const char digit : text.substr(1)) digits.append(2, digit);
    }
    const auto bytes = FromHex(digits);
    if (!bytes || (bytes->size() != 3 && bytes->size() != 4)) return {};
    const auto part = [&](std::size_t i) {
        // Without the cast to unsigned, a byte such as FF could count as -1 where `char` is
        // signed.
        return static_cast<float>(static_cast<unsigned char>((*bytes)[i])) / 255;
    };
    return Color{part(0), part(1), part(2), bytes->size() == 4 ? part(3) : 1};
}

}  // namespace

std::optional<bool> Value::ToFlag() const {
    if (auto* flag = std::get_if<bool>(&mContent)) return *flag;
    if (auto* text = std::get_if<std::string>(&mContent)) {
        if (*text == "true" || *text == "True" || *text == "1") return true;
        if (*text == "false" || *text == "False" || *text == "0") return false;
        // Text is a flag only in these six spellings. "2" gives nothing, although the number 2
        // reads as true.
        return {};
    }
    if (auto number = ToNumber()) return *number != 0;
    return {};
}

std::optional<std::int64_t> Value::ToInteger() const {
    if (auto* number = std::get_if<std::int64_t>(&mContent)) return *number;
    if (auto* flag = std::get_if<bool>(&mContent)) return *flag;
    if (auto* text = std::get_if<std::string>(&mContent)) {
        // Whole numbers in text are parsed as integers first, because a double is exact only up to
        // 2^53. Text that fails here gets a second try as a number below.
        if (auto number = Numbers::ParseInteger(*text)) return number;
    }
    const auto number = ToNumber();
    // The bound lies just under 2^63, so the cast can't overflow. NaN fails the comparison with
    // itself and infinity fails the bound; 3.0 gives 3 and 2.5 gives nothing.
    const bool isWhole = number && std::nearbyint(*number) == *number && std::abs(*number) < 9.2e18;
    return isWhole ? std::optional(static_cast<std::int64_t>(*number)) : std::nullopt;
}

std::optional<double> Value::ToNumber() const {
    if (auto* number = std::get_if<float>(&mContent)) return *number;
    if (auto* number = std::get_if<double>(&mContent)) return *number;
    if (auto* number = std::get_if<std::int64_t>(&mContent)) return static_cast<double>(*number);
    if (auto* flag = std::get_if<bool>(&mContent)) return *flag;
    if (auto* text = std::get_if<std::string>(&mContent)) return Numbers::ParseNumber(*text);
    return {};
}

std::optional<std::string> Value::ToText() const {
    if (auto* text = std::get_if<std::string>(&mContent)) return *text;
    if (auto* flag = std::get_if<bool>(&mContent)) return *flag ? "true" : "false";
    if (auto* number = std::get_if<std::int64_t>(&mContent)) return Numbers::ToText(*number);
    if (auto* number = std::get_if<float>(&mContent)) return Numbers::ToText(*number);
    if (auto* number = std::get_if<double>(&mContent)) return Numbers::ToText(*number);
    if (auto* vector = std::get_if<Vec2>(&mContent)) {
        return Numbers::ToText(vector->x) + " " + Numbers::ToText(vector->y);
    }
    if (auto* color = std::get_if<Color>(&mContent)) {
        std::string text = "#";
        for (float part : {color->r, color->g, color->b, color->a}) {
            // Clamping keeps both digit indexes within 0 to 15 for parts beyond the usual range. A
            // part of 0.2 becomes 51, which is written "33".
            const int byte = Numbers::Round(std::clamp(part, 0.0f, 1.0f) * 255);
            text += "0123456789ABCDEF"[byte / 16];
            text += "0123456789ABCDEF"[byte % 16];
        }
        return text;
    }
    return {};
}

std::optional<Color> Value::ToColor() const {
    if (auto* color = std::get_if<Color>(&mContent)) return *color;
    if (auto* text = std::get_if<std::string>(&mContent))
        return text->starts_with('#') ? ParseHexColor(*text) : Palette::Find(*text);
    return {};
}

std::optional<Vec2> Value::ToVector() const {
    if (auto* vector = std::get_if<Vec2>(&mContent)) return *vector;
    if (auto* text = std::get_if<std::string>(&mContent)) {
        const auto first = text->find_first_not_of(' ');
        // The search starts behind leading blanks, so that these don't end the first number. In
        // "12 -5" the blank is at 2, and the second piece is " -5" with its blank, which
        // ParseNumber has to accept. A single number serves for both parts: "3" gives (3, 3).
        const auto blank = text->find(' ', first);
        const auto x = Numbers::ParseNumber(text->substr(0, blank));
        const auto y = blank == std::string::npos ? x : Numbers::ParseNumber(text->substr(blank));
        if (x && y) return Vec2{static_cast<float>(*x), static_cast<float>(*y)};
    }
    return {};
}

Subscriber* Value::ToObject() const {
    auto* object = std::get_if<Ref<Subscriber>>(&mContent);
    return object ? object->Get() : nullptr;
}

void* Value::FindSharedPart(const std::type_info& type) const {
    const auto* shared = std::get_if<Shared>(&mContent);
    // The stored address is that of the whole object. A base class may lie elsewhere inside it, so
    // the pointer can't simply be cast to the wanted type; CastToBase needs the object's real type
    // as well.
    void* part = shared ? shared->object.get() : nullptr;
    return shared && CastToBase(*shared->type, type, part) ? part : nullptr;
}
