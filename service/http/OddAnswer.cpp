#include "http/OddAnswer.h"

#include <array>
#include <random>

#include "http/Call.h"

namespace {

// The JSON library refuses to write one, so a placeholder stands for it until then.
constexpr std::string_view loneSurrogate = R"(\ud83d)";
constexpr std::string_view placeholder = "{surrogate}";

Json PickOddValue(std::mt19937& chance) {
    static const std::array<Json, 10> values{
        Json(), 0, 1, -2.5, true, "Bo {surrogate}", "", "0", Json::array({1}), Json{{"odd", 1}}};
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
    for (auto at = text.find(placeholder); at != std::string::npos; at = text.find(placeholder, at)) {
        text.replace(at, placeholder.size(), loneSurrogate);
    }
    return text;
}
