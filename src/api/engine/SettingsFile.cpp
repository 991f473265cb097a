#include "api/engine/SettingsFile.h"

#include <cstdlib>

#include "base/Files.h"

namespace {

std::string GetServiceAddress() {
    const char* given = std::getenv(serviceVariable);
    const std::string address = given && *given ? given : "http://127.0.0.1:8417/";
    return address.ends_with('/') ? address : address + "/";
}

// 0 for an address without one.
int GetPort(const std::string& address) { return std::atoi(address.c_str() + address.rfind(':') + 1); }

void Fill(std::string& text, std::string_view mark, const std::string& value) {
    for (std::size_t at = 0; (at = text.find(mark, at)) != std::string::npos; at += value.size()) {
        text.replace(at, mark.size(), value);
    }
}

}  // namespace

std::string ReadSettingsText(const std::string& path) {
    const std::string address = GetServiceAddress();
    std::string text = Files::Read(path).value_or("");
    Fill(text, "{service}", address);
    Fill(text, "{servicePort}", std::to_string(GetPort(address)));
    return text;
}
