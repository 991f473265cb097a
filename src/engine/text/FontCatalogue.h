#pragma once

#include <memory>
#include <string_view>
#include <vector>

class Font;

// The fonts that assets/fonts.xml names.
class FontCatalogue {
public:
    static const FontCatalogue& Get();

    std::shared_ptr<Font> Find(std::string_view name) const;  // none when there is no such
    const std::shared_ptr<Font>& GetDefault() const { return mDefault; }
    // Where characters are sought that a font lacks, in this order.
    const std::vector<std::shared_ptr<Font>>& GetFallbacks() const { return mFallbacks; }

private:
    FontCatalogue();

    std::vector<std::shared_ptr<Font>> mFonts;
    std::vector<std::shared_ptr<Font>> mFallbacks;
    std::shared_ptr<Font> mDefault;
};
