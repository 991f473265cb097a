#include "base/Json.h"
#include "base/JsonParser.h"

namespace {

// Lets the parser walk on, and keeps nothing.
class Skipper {
public:
    bool TakeNull() { return true; }
    bool TakeFlag(bool) { return true; }
    bool TakeWhole(std::int64_t, std::string_view) { return true; }
    bool TakeNumber(double, std::string_view) { return true; }
    bool TakeText(std::string_view) { return true; }
    bool TakeKey(std::string_view) { return true; }
    bool BeginObject() { return ++mDepth <= deepestJsonNesting; }
    bool BeginArray() { return BeginObject(); }
    bool EndObject() { return --mDepth, true; }
    bool EndArray() { return EndObject(); }
    void FailAt(std::size_t) {}

private:
    std::size_t mDepth = 0;
};

}  // namespace

std::string_view Json::FindMember(std::string_view object, std::string_view name) {
    Skipper skipper;
    return JsonParser(object, skipper).RunToMember(name);
}
