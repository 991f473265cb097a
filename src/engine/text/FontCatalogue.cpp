/*
 * Builds the list of fonts once, at the first call of Get, by walking the children of the XML
 * root. Each child's regular face is opened at once, while the paths of its other three styles are
 * only noted in the font. Fallbacks go into a second list that shares the same objects, and the
 * first font that could be read becomes the default.
 */
#include "text/FontCatalogue.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "base/FormatError.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "base/XmlDocument.h"
#include "text/Font.h"
#include "text/FontFace.h"

namespace {

XmlDocument Open(const std::string& path) {
    try {
        return XmlDocument(Files::Read(path).value_or(""));
    } catch (const FormatError& error) {
        throw std::runtime_error(path + ": " + error.what());
    }
}

}  // namespace

const FontCatalogue& FontCatalogue::Get() {
    // When the constructor throws, the static stays unmade and the next call tries again.
    static const FontCatalogue catalogue;
    return catalogue;
}

FontCatalogue::FontCatalogue() {
    const std::string path = Folders::FindAsset("fonts.xml");
    const XmlDocument document = Open(path);
    for (const XmlElement& element : document.GetRoot().GetChildren()) {
        const std::string folder(element.GetAttribute("folder"));
        const auto getFile = [&](std::string_view style) {
            const auto file = element.GetAttribute(style);
            // A style without a file must stay empty, since the folder and slash alone would pass
            // for a path.
            return file.empty() ? "" : folder + "/" + std::string(file);
        };
        const auto getNumber = [&](std::string_view name, float initial) {
            return static_cast<float>(Numbers::ParseNumber(element.GetAttribute(name)).value_or(initial));
        };
        const std::string file = getFile("regular");
        auto face = FontFace::Open(file);
        if (!face) {
            LogError("The font " + file + " can't be read");
            continue;
        }
        std::shared_ptr<Font> font(new Font(std::string(element.GetAttribute("name")), std::move(face)));
        font->mStyles[1].file = getFile("bold");
        font->mStyles[2].file = getFile("italic");
        font->mStyles[3].file = getFile("boldItalic");
        // What the font holds already stays unless the attribute is a number.
        font->mAscent = getNumber("ascent", font->mAscent);
        font->mDescent = getNumber("descent", font->mDescent);
        // Must come before the next line, which moves the pointer away.
        if (element.GetAttribute("isFallback") == "true") mFallbacks.push_back(font);
        mFonts.push_back(std::move(font));
    }
    if (mFonts.empty()) throw std::runtime_error(path + " names no font that can be read");
    mDefault = mFonts.front();
}

std::shared_ptr<Font> FontCatalogue::Find(std::string_view name) const {
    const auto found =
        std::find_if(mFonts.begin(), mFonts.end(), [&](auto& font) { return font->GetName() == name; });
    return found == mFonts.end() ? nullptr : *found;
}
