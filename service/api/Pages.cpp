#include <fstream>
#include <sstream>

#include "api/Routes.h"

namespace {

std::string ReadText(const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

}  // namespace

void AddPages(Router& router, const std::filesystem::path& folder) {
    const auto add = [&](const std::string& route, const std::string& name) {
        router.Add("GET " + route, Caller::anybody, [=](const Call&) {
            return Answer{.body = ReadText(folder / "head.html") + ReadText(folder / (name + ".html")),
                          .type = "text/html; charset=utf-8"};
        });
    };
    add("pages/policy", "policy");
    add("pages/update", "update");
    add("pages/signed-in", "signed-in");
    add("pages/school", "school");
    add("pages/school/{token}", "signed-in");
    // The app takes the first other address for the end of the sign-in, so the relay doesn't lead on by
    // itself.
    add("pages/apple", "apple");
}
