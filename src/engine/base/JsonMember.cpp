/*
 * Walks JSON with a receiver that accepts values and stores none of them. One function runs
 * through a whole text to learn whether it parses within the allowed depth, the other runs only to
 * a named member and returns what the parser found.
 */
#include "base/ForeignJson.h"
#include "base/JsonParser.h"

namespace {

// Lets the parser walk on, and keeps nothing.
class Skipper {
public:
    bool HasFailed() const { return mHasFailed; }

    bool RepairsText() const { return true; }
    bool TakeNull() { return true; }
    bool TakeFlag(bool) { return true; }
    bool TakeWhole(std::int64_t, std::string_view) { return true; }
    bool TakeNumber(double, std::string_view) { return true; }
    bool TakeText(std::string_view) { return true; }
    bool TakeKey(std::string_view) { return true; }
    bool BeginObject() {
        // Objects and arrays share this count, so mixed nesting meets the same limit; the matching
        // end calls must lower it again.
        mHasFailed = ++mDepth > deepestJsonNesting;
        return !mHasFailed;
    }
    bool BeginArray() { return BeginObject(); }
    bool EndObject() { return --mDepth, true; }
    bool EndArray() { return EndObject(); }
    void FailAt(std::size_t) { mHasFailed = true; }

private:
    std::size_t mDepth = 0;
    bool mHasFailed = false;
};

}  // namespace

bool ForeignJson::IsValid(std::string_view text) {
    Skipper skipper;
    JsonParser(text, skipper).Run();
    return !skipper.HasFailed();
}

std::string_view Json::FindMember(std::string_view object, std::string_view name) {
    Skipper skipper;
    return JsonParser(object, skipper).RunToMember(name);
}
