/*
 * Reports a name that is missing from a list and hints at the closest entry. The check compares
 * exactly, and a miss goes on to the throwing function, which appends the suggestion. Closeness is
 * an edit distance that ignores case, so a name that is wrong in case alone fails the check but is
 * suggested with 0 changes.
 */
#include "scene/NearestName.h"

#include <algorithm>
#include <cctype>
#include <numeric>
#include <stdexcept>
#include <utility>

namespace {

// Levenshtein distance in a single row: after i letters of `a`, row[j] is the cost of turning them
// into the first j letters of `b`. "Lable" and "Label" differ by 2 replacements.
std::size_t CountChanges(std::string_view a, std::string_view b) {
    std::vector<std::size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), std::size_t{0});
    for (std::size_t i = 0; i < a.size(); ++i) {
        std::size_t diagonal = std::exchange(row[0], i + 1);
        for (std::size_t j = 0; j < b.size(); ++j) {
            // The casts matter because tolower is undefined for negative values of char.
            const bool isSame = std::tolower(static_cast<unsigned char>(a[i])) ==
                                std::tolower(static_cast<unsigned char>(b[j]));
            const std::size_t replaced = diagonal + (isSame ? 0 : 1);
            // Keeps the old value before it is overwritten; the next column needs it as its upper
            // left neighbour.
            diagonal = row[j + 1];
            // The three ways to get here: replace or keep, insert, remove. row[j] is already new,
            // row[j + 1] still old.
            row[j + 1] = std::min({replaced, row[j] + 1, row[j + 1] + 1});
        }
    }
    return row.back();
}

}  // namespace

std::string SuggestName(std::string_view name, const std::vector<std::string>& known) {
    const std::string* nearest = nullptr;
    // One above the largest distance accepted: 3 letters allow 2 changes, 10 letters allow 5. The
    // strict comparison below lets the first of equally near names win.
    std::size_t fewest = std::max<std::size_t>(2, name.size() / 2) + 1;
    for (const std::string& candidate : known) {
        const std::size_t changes = CountChanges(name, candidate);
        if (changes < fewest) {
            fewest = changes;
            nearest = &candidate;
        }
    }
    return nearest ? ", did you mean " + *nearest + "?" : "";
}

void FailUnknown(const std::string& what, std::string_view name, const std::vector<std::string>& known) {
    throw std::runtime_error("unknown " + what + " " + std::string(name) + SuggestName(name, known));
}

void CheckKnown(const std::string& what, std::string_view name, const std::vector<std::string>& known) {
    if (std::find(known.begin(), known.end(), name) == known.end()) FailUnknown(what, name, known);
}
