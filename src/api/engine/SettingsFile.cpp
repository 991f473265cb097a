#include "api/engine/SettingsFile.h"

#include <cstdlib>

#include "base/Files.h"

namespace {

std::string GetServiceAddress() {
    const char* given = std::getenv(serviceVariable);
    const std::string address = given && *given ? given : "http://127.0.0.1:8417/";
    return address.ends_with('/') ? address : address + "/";
}

}  // namespace

std::string ReadSettingsText(const std::string& path) {
    constexpr std::string_view mark = "{service}";
    const std::string address = GetServiceAddress();
    std::string text = Files::Read(path).value_or("");
    for (std::size_t at = 0; (at = text.find(mark, at)) != std::string::npos; at += address.size()) {
        text.replace(at, mark.size(), address);
    }
    return text;
}
