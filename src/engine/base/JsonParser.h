/*
 * Reads JSON in a single pass by recursive descent and keeps no tree: each value goes to the
 * handler as soon as it is complete. `ReadValue` picks a function by the first character, and
 * objects and arrays call it again for what they hold. All of them move the shared `mPlace`
 * forward and answer false to end the walk, either after `Fail` has told the handler where the
 * syntax broke or because the handler itself refused. Strings reach the handler as views that it
 * must use or copy before it returns.
 */
#pragma once

#include <charconv>
#include <cstdint>
#include <cstring>
#include <limits>
#include <string>
#include <string_view>

#include "base/Unicode.h"

// Recursion and memory stay within bounds whatever is sent.
constexpr std::size_t deepestJsonNesting = 100;

// Walks through a JSON text and tells `Handler` each thing that it meets. The handler bounds how deeply the
// text may nest: when one of its functions answers false, the walk ends there. Where it answers
// `RepairsText`, half a character becomes U+FFFD, and a number beyond all bounds null.
template <class Handler>
class JsonParser {
public:
    JsonParser(std::string_view text, Handler& handler) : mText(text), mHandler(handler) {
        // The mark is skipped by moving the place, not by cutting the text, so positions given to
        // `FailAt` still count from the first byte.
        if (text.starts_with(Unicode::byteOrderMark)) mPlace = Unicode::byteOrderMark.size();
    }

    // Only blanks may follow the value. A false answer from `ReadValue` has been reported already,
    // so `Fail` is not called a second time, which would replace the handler's own reason.
    void Run() {
        if (ReadValue() && SkipBlanks() != end) Fail();
    }

    // Walks through an object as far as the end of that member, and answers the text of its value.
    std::string_view RunToMember(std::string_view name) {
        // The first round expects the opening brace and later ones a comma. In {"a":1,"b":2} a
        // search for b reads the 1 and passes it to the handler, then finds the comma and goes on.
        // Of duplicate names the first one counts.
        for (char before = '{'; SkipBlanks() == before; before = ',') {
            ++mPlace;
            std::string_view key;
            if (SkipBlanks() != '"' || !ReadString(key) || SkipBlanks() != ':') break;
            // Compared before the value is read, since `key` may point into `mUnescaped`, which a
            // string within the value can overwrite.
            const bool isWanted = key == name;
            ++mPlace;
            // Blanks are skipped before `start` is taken, so that the answer begins with the value
            // itself.
            SkipBlanks();
            const std::size_t start = mPlace;
            if (!ReadValue()) break;
            if (isWanted) return mText.substr(start, mPlace - start);
        }
        // A missing member, a broken text and a handler that refuses all lead here.
        return {};
    }

private:
    static constexpr char end = '\0';  // never stands between values
    static constexpr std::uint32_t replacement = 0xfffd;

    char Look() const { return mPlace < mText.size() ? mText[mPlace] : end; }

    char SkipBlanks() {
        while (mPlace < mText.size()) {
            const char next = mText[mPlace];
            // A zero byte within the text must not pass for its end, or `Run` would accept
            // whatever follows it. The question mark begins no value and is no separator, so it
            // fails wherever it turns up.
            if (next != ' ' && next != '\n' && next != '\r' && next != '\t') return next == end ? '?' : next;
            ++mPlace;
        }
        return end;
    }

    bool Fail() {
        mHandler.FailAt(mPlace);
        return false;
    }

    bool ReadValue() {
        switch (SkipBlanks()) {
            case '{':
                return ReadObject();
            case '[':
                return ReadArray();
            case '"': {
                std::string_view text;
                // The handler is asked only once the closing quote has been found, so it never
                // sees part of a string.
                return ReadString(text) && mHandler.TakeText(text);
            }
            case 't':
                return SkipWord("true") && mHandler.TakeFlag(true);
            case 'f':
                return SkipWord("false") && mHandler.TakeFlag(false);
            case 'n':
                return SkipWord("null") && mHandler.TakeNull();
            default:
                return ReadNumber();
        }
    }

    bool ReadObject() {
        ++mPlace;
        // The handler is asked before anything inside is read. A handler that counts its open
        // brackets thus stops the recursion before it goes deeper.
        if (!mHandler.BeginObject()) return false;
        if (SkipBlanks() == '}') return ++mPlace, mHandler.EndObject();
        while (true) {
            std::string_view key;
            // After a comma the loop comes back here and insists on a quote, which is how {"a":1,}
            // is refused.
            if (SkipBlanks() != '"') return Fail();
            if (!ReadString(key) || !mHandler.TakeKey(key)) return false;
            if (SkipBlanks() != ':') return Fail();
            ++mPlace;
            if (!ReadValue()) return false;
            const char next = SkipBlanks();
            if (next != ',' && next != '}') return Fail();
            ++mPlace;
            if (next == '}') return mHandler.EndObject();
        }
    }

    bool ReadArray() {
        ++mPlace;
        if (!mHandler.BeginArray()) return false;
        if (SkipBlanks() == ']') return ++mPlace, mHandler.EndArray();
        while (true) {
            // In [1,] the value after the comma would be the bracket, which `ReadNumber` refuses.
            if (!ReadValue()) return false;
            const char next = SkipBlanks();
            if (next != ',' && next != ']') return Fail();
            ++mPlace;
            if (next == ']') return mHandler.EndArray();
        }
    }

    bool SkipWord(std::string_view word) {
        for (const char letter : word) {
            // The place moves letter by letter, so the failure points at the first wrong one. What
            // follows the word is for the caller to check: truex fails at the x.
            if (Look() != letter) return Fail();
            ++mPlace;
        }
        return true;
    }

    bool SkipDigits() {
        const std::size_t start = mPlace;
        while (Look() >= '0' && Look() <= '9') ++mPlace;
        return mPlace > start;
    }

    bool ReadNumber() {
        const std::size_t start = mPlace;
        if (Look() == '-') ++mPlace;
        // A leading zero stands alone. Of 012 only the 0 is read, and the caller then fails at the
        // 1, where it expects a separator or the end.
        if (Look() == '0') {
            ++mPlace;
        } else if (!SkipDigits()) {
            return Fail();
        }
        bool isWhole = true;
        if (Look() == '.') {
            isWhole = false;
            ++mPlace;
            if (!SkipDigits()) return Fail();
        }
        if (Look() == 'e' || Look() == 'E') {
            isWhole = false;
            ++mPlace;
            if (Look() == '+' || Look() == '-') ++mPlace;
            if (!SkipDigits()) return Fail();
        }
        const std::string_view text = mText.substr(start, mPlace - start);
        const char* const last = text.data() + text.size();
        std::int64_t whole = 0;
        // Whole numbers beyond 64 bits are out of range here and go on as floating point:
        // 9223372036854775807 is still whole, 9223372036854775808 is not.
        if (isWhole && std::from_chars(text.data(), last, whole).ec == std::errc()) {
            return mHandler.TakeWhole(whole, text);
        }
        double number = 0;
        // What is too large for a number is no more than that.
        if (std::from_chars(text.data(), last, number).ec != std::errc()) {
            return mHandler.RepairsText() ? mHandler.TakeNull() : Fail();
        }
        return mHandler.TakeNumber(number, text);
    }

    // Whether some of eight bytes needs a closer look: quotes, backslashes, control characters, all but
    // ASCII.
    static bool HasSpecial(std::uint64_t bytes) {
        // Tests eight bytes at once; each part of the result sets the top bit of a byte that
        // matches. XOR turns a quote into 0, and 0 - 1 = 0xff keeps its top bit, while the letter
        // a gives 0x61 ^ 0x22 = 0x43 and then 0x42, without it. Subtracting 0x20 does the same for
        // control characters: 0x0a becomes 0xea. A borrow can mark a neighbouring byte wrongly,
        // but only when a lower byte really matched, so the yes or no stays right.
        constexpr std::uint64_t ones = 0x0101010101010101;
        constexpr std::uint64_t highs = ones * 0x80;
        const auto hasZero = [](std::uint64_t value) { return (value - ones) & ~value & highs; };
        return (hasZero(bytes ^ (ones * '"')) | hasZero(bytes ^ (ones * '\\')) | (bytes - ones * 0x20) |
                bytes) &
               highs;
    }

    void SkipOrdinary() {
        // Stops in front of the first block with a special byte, or when fewer than eight bytes
        // are left. `ReadString` looks at those one by one.
        for (std::uint64_t bytes = 0; mPlace + sizeof bytes <= mText.size(); mPlace += sizeof bytes) {
            std::memcpy(&bytes, mText.data() + mPlace, sizeof bytes);
            if (HasSpecial(bytes)) break;
        }
    }

    // Answers a part of the text itself, unless it has escapes.
    bool ReadString(std::string_view& string) {
        // `start` marks the beginning of the stretch not yet copied. In "ab\ncd" the backslash
        // makes `unescapeHere` copy ab, `ReadEscape` adds the line break, `start` moves to the c,
        // and the closing quote adds cd. Without escapes or repairs nothing is copied.
        std::size_t start = ++mPlace;
        bool isPlain = true;
        const auto unescapeHere = [&] {
            // The buffer still holds an earlier string until the first escape or repair of this
            // one.
            if (std::exchange(isPlain, false)) mUnescaped.clear();
            mUnescaped.append(mText, start, mPlace - start);
        };
        while (true) {
            SkipOrdinary();
            if (mPlace >= mText.size()) return Fail();
            const auto next = static_cast<unsigned char>(mText[mPlace]);
            if (next == '"') break;
            if (next < 0x20) return Fail();
            if (next >= 0x80) {
                if (SkipCharacter()) continue;
                if (!mHandler.RepairsText()) return Fail();
                unescapeHere();
                ReplaceCharacter();
                start = mPlace;
            } else if (next == '\\') {
                unescapeHere();
                if (!ReadEscape()) return Fail();
                start = mPlace;
            } else {
                ++mPlace;
            }
        }
        // The length is taken before the place steps over the closing quote.
        string = mText.substr(start, mPlace++ - start);
        if (!isPlain) string = mUnescaped.append(string);
        return true;
    }

    // One character of several bytes, in the only form that UTF-8 allows for it.
    bool SkipCharacter() {
        // Bytes past the end count as 0, which is no continuation byte, so a character cut off by
        // the end of the text is refused without reading beyond it.
        const auto byteAt = [&](std::size_t offset) {
            return mPlace + offset < mText.size() ? static_cast<unsigned char>(mText[mPlace + offset]) : 0u;
        };
        const unsigned first = byteAt(0);
        const std::size_t length = first >= 0xf0 ? 4 : first >= 0xe0 ? 3 : 2;
        const unsigned second = byteAt(1);
        const bool isTooShort =
            first < 0xc2 || (first == 0xe0 && second < 0xa0) || (first == 0xf0 && second < 0x90);
        const bool isTooHigh = first > 0xf4 || (first == 0xf4 && second >= 0x90);
        // The bytes ed a0 80 would be U+D800, half of a UTF-16 pair and no character by itself.
        const bool isHalf = first == 0xed && second >= 0xa0;
        if (isTooShort || isTooHigh || isHalf) return false;
        for (std::size_t i = 1; i < length; ++i) {
            if ((byteAt(i) & 0xc0) != 0x80) return false;
        }
        mPlace += length;
        return true;
    }

    void ReplaceCharacter() {
        // Steps over at least one byte, so that the loop in `ReadString` gets on, and over all
        // continuation bytes behind it. The three bytes ed a0 80 thus become one replacement, not
        // three.
        do ++mPlace;
        while ((Look() & 0xc0) == 0x80);
        AppendUtf8(replacement);
    }

    bool ReadEscape() {
        ++mPlace;
        const char kind = Look();
        // The two strings go together by index: n is at 5, and so is the line break.
        constexpr std::string_view kinds = "\"\\/bfnrt";
        constexpr std::string_view characters = "\"\\/\b\f\n\r\t";
        ++mPlace;
        if (kind == 'u') return ReadCodeUnit();
        const auto index = kinds.find(kind);
        // Steps back so that the failure points at the unknown letter.
        if (index == std::string_view::npos) return --mPlace, false;
        mUnescaped += characters[index];
        return true;
    }

    bool ReadHex(std::uint32_t& unit) {
        if (mPlace + 4 > mText.size()) return false;
        const char* const start = mText.data() + mPlace;
        const auto [rest, error] = std::from_chars(start, start + 4, unit, 16);
        // `from_chars` is content with fewer digits: of 12g4 it reads 12 and stops at the g. Only
        // four digits will do, and the place moves only then.
        if (error != std::errc() || rest != start + 4) return false;
        mPlace += 4;
        return true;
    }

    // Characters beyond the first plane come as two escapes.
    bool ReadCodeUnit() {
        std::uint32_t character = 0;
        if (!ReadHex(character)) return false;
        // A pair that fits makes `character` at least 0x10000, so it no longer counts as a half
        // below.
        if (character >= 0xd800 && character < 0xdc00) ReadSecondHalf(character);
        const bool isHalf = character >= 0xd800 && character <= 0xdfff;
        if (isHalf && !mHandler.RepairsText()) return false;
        AppendUtf8(isHalf ? replacement : character);
        return true;
    }

    void ReadSecondHalf(std::uint32_t& character) {
        const std::size_t start = mPlace;
        std::uint32_t low = 0;
        if (mText.substr(mPlace, 2) == "\\u") mPlace += 2;
        if (mPlace > start && ReadHex(low) && low >= 0xdc00 && low <= 0xdfff) {
            character = 0x10000 + ((character - 0xd800) << 10) + (low - 0xdc00);
        } else {
            mPlace = start;
        }
    }

    void AppendUtf8(std::uint32_t character) {
        const auto append = [&](std::uint32_t byte) { mUnescaped += static_cast<char>(byte); };
        // Longer characters share the code for their last bytes. U+00E9 gives c3 a9, and U+FFFD
        // gives ef bf bd.
        if (character < 0x80) return append(character);
        if (character < 0x800) {
            append(0xc0 | character >> 6);
        } else {
            if (character < 0x10000) {
                append(0xe0 | character >> 12);
            } else {
                append(0xf0 | character >> 18);
                append(0x80 | (character >> 12 & 0x3f));
            }
            append(0x80 | (character >> 6 & 0x3f));
        }
        append(0x80 | (character & 0x3f));
    }

    std::string_view mText;
    Handler& mHandler;
    std::size_t mPlace = 0;
    // Holds the last string that had escapes or repairs; views of it last until the next such
    // string.
    std::string mUnescaped;
};
