/*
 * Turns requests into calls of a content-management system and reshapes its answers. Normalising
 * walks through the JSON recursively: values without a name go through NormaliseValue, members of
 * objects through NormaliseMember, which treats some names specially and hands the rest back.
 * Unread parts stay as raw JSON text, so their form is told from the first character.
 */
#include "api/engine/WordPressApi.h"

#include <span>

#include "api/engine/ServiceSettings.h"
#include "base/Json.h"
#include "base/Replace.h"

namespace {

constexpr const char* wholeList = "?order=asc&order_by=id&per_page=100";

// These come as lists of one, or as false when there is none.
constexpr std::string_view singles[] = {"imagelink", "iconurls",          "imageurls", "imageUrls",
                                        "coverurls", "featuredimageurls", "badge"};
// Truth values that may come as 0 or 1, with or without quotes.
constexpr std::string_view flags[] = {"isfeatured", "isFirstLogin", "weeklyReport", "privacyPolicyAccepted",
                                      "newsLetter", "readLater",    "readlater"};
// Lists that may come wrapped in a text.
constexpr std::string_view textsOfLists[] = {"pagesVisited", "pagesvisited"};

using List = std::vector<JsonText>;
using Members = OrderedMap<std::string, JsonText>;

bool Has(std::span<const std::string_view> names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
}

// Takes quotes and escapes off a JSON text and leaves other JSON as it is, so both "1" and 1 give
// 1.
std::string GetPlainText(const std::string& json) {
    return json.starts_with('"') ? Json::Read<std::string>(json) : json;
}

// Declared ahead because it and NormaliseValue call each other.
std::string NormaliseMember(const std::string& name, const std::string& json);

std::string NormaliseValue(const std::string& json) {
    if (json.starts_with('[')) {
        auto items = Json::Read<List>(json);
        for (JsonText& item : items) item.text = NormaliseValue(item.text);
        return Json::Write(items);
    }
    if (!json.starts_with('{')) return json;
    auto members = Json::Read<Members>(json);
    for (auto& [name, value] : members) value.text = NormaliseMember(name, value.text);
    return Json::Write(members);
}

// Gives the first item of a list, so [7,8] becomes 7. An empty list, or a plain value such as
// false, becomes null.
std::string NormaliseSingle(const std::string& json) {
    if (json.starts_with('{')) return NormaliseValue(json);
    const auto items = json.starts_with('[') ? Json::Read<List>(json) : List();
    return items.empty() ? "null" : NormaliseValue(items.front().text);
}

std::string NormaliseMember(const std::string& name, const std::string& json) {
    // A title {"rendered":"Tom"} becomes "Tom"; one that is already a text falls through to the
    // end unchanged.
    if (name == "title" && json.starts_with('{')) {
        const std::string_view rendered = Json::FindMember(json, "rendered");
        return rendered.empty() ? "null" : std::string(rendered);
    }
    if (name == "avatarUrls" && json == "false") return "null";
    if (name == "terms" && json == "false") return "[]";
    if (Has(singles, name)) return NormaliseSingle(json);
    // "[1,2]" in quotes and a bare [1,2] both end as the list [1,2].
    if (Has(textsOfLists, name)) return Json::Write(Json::Read<List>(GetPlainText(json)));
    if (Has(flags, name)) {
        const std::string text = GetPlainText(json);
        // Anything else, such as true, goes on unchanged.
        if (text == "0") return "false";
        if (text == "1") return "true";
    }
    return NormaliseValue(json);
}

}  // namespace

HttpRequest WordPressApi::MakeRequest(const APIRequest& request) {
    if (request.type != RequestType::GET) throw std::runtime_error("this list can only be read");
    return {.address = ServiceSettings::Get().contentAddress + request.path + wholeList};
}

HttpRequest WordPressApi::MakeRequestUniq(const APIRequest& request) {
    const std::string address = ServiceSettings::Get().contentAppAddress + request.path;
    if (request.type == RequestType::GET) return {.address = address + wholeList};
    if (request.type == RequestType::DELETE) throw std::runtime_error("nothing can be deleted here");
    // Reading and deleting are settled above, so every remaining type but PUT is sent as POST.
    const bool isPut = request.type == RequestType::PUT;
    return {.method = isPut ? HttpRequest::Method::Put : HttpRequest::Method::Post,
            .address = address,
            .headers = {{"Content-Type", "application/json"}},
            .body = request.body};
}

std::string WordPressApi::Normalise(std::string answer) {
    // Done on the raw text before it is parsed; an apostrophe needs no escape in JSON, so the text
    // stays valid.
    answer = ReplaceAll(std::move(answer), "&#8217;", "'");
    return NormaliseValue(Json::Read<JsonText>(answer).text);
}
