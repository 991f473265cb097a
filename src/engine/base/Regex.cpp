/*
 * Wraps PCRE2: the constructor compiles the pattern once and sets the limits that every search
 * shares. `Code::Find` makes a single search and turns its result into groups. `FindAll` repeats
 * it along the text, and `Replace` works on what `FindAll` returns.
 */
#include "base/Regex.h"

// Has to stand before the include, since it makes the plain `pcre2_` names mean the 8-bit
// functions.
#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

#include "base/FormatError.h"
#include "base/Logging.h"

namespace {

constexpr std::uint32_t mostSteps = 1'000'000;  // some ten milliseconds
constexpr std::uint32_t mostMemory = 20'000;    // kilobytes

// Makes a deleter type out of a C function, so that the `unique_ptr` stores no function pointer.
template <auto free>
struct Free {
    template <class T>
    void operator()(T* object) const {
        free(object);
    }
};

const std::uint8_t* CodeUnits(std::string_view text) {
    return reinterpret_cast<const std::uint8_t*>(text.data());
}

}  // namespace

struct Regex::Code {
    std::unique_ptr<pcre2_code, Free<pcre2_code_free>> code;
    std::unique_ptr<pcre2_match_context, Free<pcre2_match_context_free>> limits{
        pcre2_match_context_create(nullptr)};

    // The first match from `start` on; empty when there is none.
    Match Find(std::string_view text, std::size_t start, std::uint32_t options) const {
        // New for each search, so that searches leave the shared `Code` unchanged.
        const std::unique_ptr<pcre2_match_data, Free<pcre2_match_data_free>> data(
            pcre2_match_data_create_from_pattern(code.get(), nullptr));
        const int count =
            pcre2_match(code.get(), CodeUnits(text), text.size(), start, options, data.get(), limits.get());
        // Finding nothing is normal; other negative results, such as a limit reached, are logged.
        // Both leave the match empty.
        if (count < 0 && count != PCRE2_ERROR_NOMATCH) LogWarning("a regular expression was given up");
        Match match;
        const PCRE2_SIZE* places = pcre2_get_ovector_pointer(data.get());
        for (std::uint32_t i = 0; count > 0 && i < pcre2_get_ovector_count(data.get()); ++i) {
            // Places come in pairs of start and end: 3 and 7 make a group at 3 with length 4.
            // Unset groups are kept too, so that a group's number stays its index.
            const bool isSet = places[2 * i] != PCRE2_UNSET;
            match.push_back(isSet ? Group{places[2 * i], places[2 * i + 1] - places[2 * i]} : Group());
        }
        return match;
    }
};

Regex::Regex(std::string_view pattern) : mCode(std::make_unique<Code>()) {
    // The last option lets a search pass over bytes that are not valid UTF-8 instead of failing.
    constexpr std::uint32_t options = PCRE2_UTF | PCRE2_UCP | PCRE2_ALT_BSUX | PCRE2_MATCH_INVALID_UTF;
    int error = 0;
    PCRE2_SIZE place = 0;
    mCode->code.reset(pcre2_compile(CodeUnits(pattern), pattern.size(), options, &error, &place, nullptr));
    if (!mCode->code)
        throw FormatError("not a regular expression from byte " + std::to_string(place) + " on");
    pcre2_set_match_limit(mCode->limits.get(), mostSteps);
    pcre2_set_heap_limit(mCode->limits.get(), mostMemory);
}

// Defined here and not in the header, where `Code` is incomplete and `unique_ptr` couldn't delete
// it.
Regex::~Regex() = default;
Regex::Regex(Regex&&) noexcept = default;

bool Regex::IsIn(std::string_view text) const { return !mCode->Find(text, 0, 0).empty(); }

std::vector<Regex::Match> Regex::FindAll(std::string_view text) const {
    std::vector<Match> matches;
    std::size_t start = 0;
    std::uint32_t options = 0;
    // The end itself is included, as an empty match may stand there. "a*" in "ba" gives an empty
    // match at 0, "a" at 1 and an empty one at 2.
    while (start <= text.size()) {
        Match match = mCode->Find(text, start, options);
        if (!match.empty()) {
            // After an empty match, one that is not empty may begin at the same place.
            start = match[0].start + match[0].length;
            options = match[0].length ? 0 : PCRE2_NOTEMPTY_ATSTART | PCRE2_ANCHORED;
            matches.push_back(std::move(match));
        } else if (options) {
            // Nothing but the empty match was at this place, so the free search resumes one
            // character on.
            options = 0;
            // Skips the continuation bytes, as a search must begin at a whole character: "é" takes
            // two steps.
            do ++start;
            while (start < text.size() && (text[start] & 0xC0) == 0x80);
        } else {
            break;
        }
    }
    return matches;
}

std::string Regex::Replace(std::string_view text, std::string_view replacement) const {
    std::string result;
    std::size_t done = 0;
    for (const Match& match : FindAll(text)) {
        // Copies what lies between the previous match and this one: replacing "[0-9]+" by "#"
        // turns "a1b22" into "a#b#".
        result.append(text, done, match[0].start - done).append(replacement);
        done = match[0].start + match[0].length;
    }
    return result.append(text, done);
}
