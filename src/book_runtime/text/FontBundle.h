#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "text/Font.h"

class Fields;

// The file in which a book carries a font: for each platform the text of a font file's bytes.
class FontBundle {
public:
    enum class Platform { Android, iOS, Mac, Windows32, Windows64, UWP, WebGL };

    std::string assetPath;  // the font's name
    std::vector<std::string> assetBundles = std::vector<std::string>(7);

    void Describe(Fields& fields);

    std::shared_ptr<Font> LoadFont(const std::string& aPath);
    std::vector<std::uint8_t> LoadAssetBundleFromFile(const std::string& aPath);  // empty when there is none

    // For making books.
    void AddAssetBundle(const std::string& aPath, Platform aPlatform);
    bool SaveToFile(const std::string& aPath) const;
};
