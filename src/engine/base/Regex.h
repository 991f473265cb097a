#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A regular expression over UTF-8 text, case-sensitive, with \uXXXX for characters. A search that takes too
// long on hostile text is given up and finds nothing.
class Regex {
public:
    // Throws a `FormatError` for a text that is no regular expression.
    explicit Regex(std::string_view pattern);
    ~Regex();
    Regex(Regex&&) noexcept;

    // Bytes of the searched text. Group 0 is the whole match; a group that took no part is empty.
    struct Group {
        std::size_t start = 0;
        std::size_t length = 0;
    };
    using Match = std::vector<Group>;

    bool IsIn(std::string_view text) const;
    std::vector<Match> FindAll(std::string_view text) const;
    std::string Replace(std::string_view text, std::string_view replacement) const;  // taken as it stands

private:
    struct Code;
    std::unique_ptr<Code> mCode;
};
