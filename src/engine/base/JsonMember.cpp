#include "base/Json.h"

namespace {

constexpr const char* blanks = " \t\r\n";

// Walks over JSON text without taking it apart.
class Scanner {
public:
    explicit Scanner(std::string_view text) : mText(text) { SkipBlanks(); }

    bool Skip(char character) {
        if (mPlace >= mText.size() || mText[mPlace] != character) return false;
        ++mPlace;
        SkipBlanks();
        return true;
    }

    // The next key or value, as it stands; empty when it doesn't end.
    std::string_view Take() {
        const std::size_t start = mPlace;
        int depth = 0;
        do {
            mPlace = mText.find_first_of("\"{}[],", mPlace);
            if (mPlace == std::string_view::npos) return {};
            const char character = mText[mPlace];
            const bool isOpening = character == '{' || character == '[';
            const bool isClosing = character == '}' || character == ']';
            if (depth == 0 && (isClosing || character == ',')) break;
            if (character != '"') {
                ++mPlace;
            } else if (!SkipString()) {
                return {};
            }
            depth += isOpening - isClosing;
        } while (depth > 0);
        const std::string_view taken = mText.substr(start, mPlace - start);
        SkipBlanks();
        return taken.substr(0, taken.find_last_not_of(blanks) + 1);
    }

private:
    void SkipBlanks() { mPlace = std::min(mText.find_first_not_of(blanks, mPlace), mText.size()); }

    bool SkipString() {
        mPlace = mText.find_first_of("\"\\", mPlace + 1);
        while (mPlace < mText.size() && mText[mPlace] == '\\') {
            mPlace = mText.find_first_of("\"\\", mPlace + 2);
        }
        return mPlace < mText.size() && mText[mPlace++] == '"';
    }

    std::string_view mText;
    std::size_t mPlace = 0;
};

}  // namespace

std::string_view Json::FindMember(std::string_view object, std::string_view name) {
    Scanner scanner(object);
    if (!scanner.Skip('{')) return {};
    const std::string wanted = Write(std::string(name));
    do {
        const std::string_view key = scanner.Take();
        if (!scanner.Skip(':')) return {};
        const std::string_view value = scanner.Take();
        if (value.empty() || key == wanted) return value;
    } while (scanner.Skip(','));
    return {};
}
