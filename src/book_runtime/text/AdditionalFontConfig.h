#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "book_runtime/text/FontData.h"

// The fonts that texts name by id: those of the program, and those that the open book brings along.
class AdditionalFontConfig {
public:
    static constexpr std::string_view AddedFontPrefix = "[ADDED]";  // of the ids of a book's fonts

    static AdditionalFontConfig& GetInstance();
    static void CreateInstance(std::shared_ptr<Font> aDefaultFont, std::vector<FontData> aFonts);

    std::shared_ptr<Font> GetFont(int aIndex) const;
    std::shared_ptr<Font> GetFont(std::string_view aId) const;
    int GetFontIndex(std::string_view aId) const;  // -1 when there is none
    const FontData* GetFontData(int aIndex) const;
    const FontData* GetFontData(std::string_view aId) const;
    std::shared_ptr<Font> GetDefaultFont() const;
    std::vector<FontData> GetAllFontData() const { return mFonts; }
    std::vector<std::string> GetAddedFontIDs() const;

    // Takes the fonts of the open book from its resources; those that are known already only when forced.
    void UpdateAdditionalFonts(bool aForce);
    void ClearAdditionalFonts();
    void UpdateFontSpacing(const std::string& aGuid, float aTop, float aBottom);

    void OnResourceAdded(const std::string&) { UpdateAdditionalFonts(false); }
    void OnResourceDeleted(const std::string&) { UpdateAdditionalFonts(false); }
    void OnResourceChanged(const std::string&) { UpdateAdditionalFonts(true); }

private:
    FontData* FindData(std::string_view aId);

    std::vector<FontData> mFonts;
    std::shared_ptr<Font> mDefaultFont;
};
