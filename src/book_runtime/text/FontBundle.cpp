/*
 * Keeps a font's bytes as base64 text in a JSON record and turns the record back into a font.
 * Reading parses the file into this same object; a failure ends as empty bytes, for which LoadFont
 * returns null.
 */
#include "book_runtime/text/FontBundle.h"

#include "base/Base64.h"
#include "base/Files.h"
#include "base/Json.h"
#include "base/Logging.h"

void FontBundle::Describe(Fields& fields) { fields("assetPath", assetPath)("assetBundles", assetBundles); }

std::vector<std::uint8_t> FontBundle::LoadAssetBundleFromFile(const std::string& aPath) {
    const auto text = Files::Read(aPath);
    if (!text) return {};
    try {
        Json::Read(*text, *this);
    } catch (const FormatError& error) {
        LogError("font " + aPath + ": " + error.what());
        return {};
    }
    if (assetBundles.empty() || assetBundles.front().empty()) return {};
    const auto bytes = FromBase64(assetBundles.front());
    return bytes ? std::vector<std::uint8_t>(bytes->begin(), bytes->end()) : std::vector<std::uint8_t>();
}

std::shared_ptr<Font> FontBundle::LoadFont(const std::string& aPath) {
    auto bytes = LoadAssetBundleFromFile(aPath);
    // The load above has to come first, as it also fills assetPath, which names the font here.
    return bytes.empty() ? nullptr : Font::FromBytes(std::move(bytes), assetPath);
}

void FontBundle::AddAssetBundle(const std::string& aPath, Platform aPlatform) {
    const auto index = static_cast<std::size_t>(aPlatform);
    // Grows the list but never shrinks it: a list of 2 gets 5 entries for Windows64, whose index
    // is 4.
    assetBundles.resize(std::max(assetBundles.size(), index + 1));
    assetBundles[index] = ToBase64(Files::Read(aPath).value_or(""));
}

bool FontBundle::SaveToFile(const std::string& aPath) const {
    return Files::Write(aPath, Json::Write(*this));
}
