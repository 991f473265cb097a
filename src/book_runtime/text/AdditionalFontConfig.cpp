/*
 * Holds the program's fonts and those of the open book in one list, searched by id or index.
 * CreateInstance sets the list, and UpdateAdditionalFonts brings the book's part in line with its
 * resources. The prefix of an id alone tells the two kinds apart, so clearing and refreshing leave
 * the program's fonts in place. Pointers from GetFontData point into the list and may not be kept
 * across a change of it.
 */
#include "book_runtime/text/AdditionalFontConfig.h"

#include <algorithm>
#include <filesystem>

#include "base/Logging.h"
#include "book_runtime/player/ResourceHandler.h"
#include "book_runtime/text/FontBundle.h"

namespace {

// Of the files of all fonts of a book. Reading one takes a few times its size.
constexpr std::uintmax_t mostFontBytes = 192 << 20;

bool IsAdded(const FontData& data) { return data.mID.starts_with(AdditionalFontConfig::AddedFontPrefix); }

}  // namespace

AdditionalFontConfig& AdditionalFontConfig::GetInstance() {
    static AdditionalFontConfig instance;
    return instance;
}

void AdditionalFontConfig::CreateInstance(std::shared_ptr<Font> aDefaultFont, std::vector<FontData> aFonts) {
    // Replaces the whole list, so a book's fonts have to be taken again afterwards.
    GetInstance().mDefaultFont = std::move(aDefaultFont);
    GetInstance().mFonts = std::move(aFonts);
}

int AdditionalFontConfig::GetFontIndex(std::string_view aId) const {
    const auto found =
        std::find_if(mFonts.begin(), mFonts.end(), [&](const FontData& data) { return data.mID == aId; });
    return found == mFonts.end() ? -1 : static_cast<int>(found - mFonts.begin());
}

const FontData* AdditionalFontConfig::GetFontData(int aIndex) const {
    // An index of -1 gives null, so the lookups by id can pass on a failed search unchecked.
    return aIndex >= 0 && aIndex < std::ssize(mFonts) ? &mFonts[static_cast<std::size_t>(aIndex)] : nullptr;
}
const FontData* AdditionalFontConfig::GetFontData(std::string_view aId) const {
    return GetFontData(GetFontIndex(aId));
}
FontData* AdditionalFontConfig::FindData(std::string_view aId) {
    // The cast is allowed because this method is not const, and so neither is the list.
    return const_cast<FontData*>(GetFontData(aId));
}

std::shared_ptr<Font> AdditionalFontConfig::GetFont(int aIndex) const {
    const FontData* data = GetFontData(aIndex);
    return data ? data->mFontAsset : nullptr;
}
std::shared_ptr<Font> AdditionalFontConfig::GetFont(std::string_view aId) const {
    return GetFont(GetFontIndex(aId));
}
std::shared_ptr<Font> AdditionalFontConfig::GetDefaultFont() const {
    // Without a default the first font in the list serves; the result is null when there is none
    // either.
    return mDefaultFont ? mDefaultFont : GetFont(0);
}

std::vector<std::string> AdditionalFontConfig::GetAddedFontIDs() const {
    std::vector<std::string> ids;
    for (const FontData& data : mFonts) {
        if (IsAdded(data)) ids.push_back(data.mID);
    }
    return ids;
}

void AdditionalFontConfig::ClearAdditionalFonts() { std::erase_if(mFonts, IsAdded); }

void AdditionalFontConfig::UpdateAdditionalFonts(bool aForce) {
    if (!ResourceHandler::Instance) return;
    std::vector<std::string> present;
    std::uintmax_t bytesLeft = mostFontBytes;
    for (const auto& resource : ResourceHandler::Instance->GetByType(ResourceType::Font)) {
        const std::string id = std::string(AddedFontPrefix) + resource->guid;
        FontData* known = FindData(id);
        if (!known || aForce) {
            const std::string path = ResourceHandler::Instance->GetFilePath(resource->guid);
            std::error_code missing;
            const std::uintmax_t bytes = std::filesystem::file_size(path, missing);
            // Each continue in this loop skips the entry in present, so a font that is missing,
            // too large or unreadable is also erased below if it was known before.
            if (missing) continue;
            // After a file of 150 MiB, 42 of the 192 MiB are left: one of 50 is skipped, but a
            // later one of 40 still fits.
            if (bytes > bytesLeft) {
                LogWarning("A book's fonts are too large; " + resource->name + " is left out");
                continue;
            }
            bytesLeft -= bytes;
            auto font = FontBundle().LoadFont(path);
            if (!font) continue;
            // Adding may move the list's elements, so the pointer is looked up anew for each
            // resource.
            if (!known) known = &mFonts.emplace_back(FontData{id, "", nullptr, {}});
            known->mName = font->GetName();
            known->mFontAsset = std::move(font);
            // A resource without the variable leaves the spacing as it was, which may be what
            // UpdateFontSpacing set.
            const auto takeSpacing = [&](Xml::VariableType type, float& spacing) {
                if (resource->HasVariable(type)) spacing = resource->GetVariableValue<float>(type);
            };
            takeSpacing(Xml::VariableType::SpacingTop, known->mHighlightSpacing.x);
            takeSpacing(Xml::VariableType::SpacingBottom, known->mHighlightSpacing.y);
        }
        present.push_back(id);
    }
    std::erase_if(mFonts, [&](const FontData& data) {
        return IsAdded(data) && std::find(present.begin(), present.end(), data.mID) == present.end();
    });
}

void AdditionalFontConfig::UpdateFontSpacing(const std::string& aGuid, float aTop, float aBottom) {
    if (FontData* data = FindData(std::string(AddedFontPrefix) + aGuid))
        data->mHighlightSpacing = {aTop, aBottom};
}
