#include "http/OddAnswer.h"

#include <array>
#include <random>

#include "http/Call.h"

namespace {

constexpr std::string_view halfCharacter = R"(\ud83d)";
constexpr std::string_view itsPlace = "{half}";  // the JSON library writes whole ones only

Json PickOddValue(std::mt19937& chance) {
    static const std::array<Json, 10> values{
        Json(), 0, 1, -2.5, true, "Bo {half}", "", "0", Json::array({1}), Json{{"odd", 1}}};
    return values[chance() % values.size()];
}

void MakeOdd(Json& value, std::mt19937& chance) {
    if (!value.is_structured()) return;
    for (const auto& [name, part] : value.items()) {
        if (name == "id" || name.ends_with("Id")) continue;
        if (chance() % 10 == 0) {
            part = PickOddValue(chance);
        } else {
            MakeOdd(part, chance);
        }
    }
}

}  // namespace

std::string MakeOddAnswer(const std::string& answer, unsigned seed) {
    Json odd = Json::parse(answer, nullptr, false);
    if (!odd.is_object()) return answer;
    std::mt19937 chance(seed);
    MakeOdd(odd.contains("result") ? odd["result"] : odd, chance);
    std::string text = odd.dump();
    for (auto at = text.find(itsPlace); at != std::string::npos; at = text.find(itsPlace, at)) {
        text.replace(at, itsPlace.size(), halfCharacter);
    }
    return text;
}
