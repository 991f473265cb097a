#include "text/FontCatalogue.h"

#include <pugixml.hpp>

#include "base/Folders.h"
#include "base/Logging.h"
#include "text/Font.h"
#include "text/FontFace.h"

const FontCatalogue& FontCatalogue::Get() {
    static const FontCatalogue catalogue;
    return catalogue;
}

FontCatalogue::FontCatalogue() {
    const std::string path = Folders::FindAsset("fonts.xml");
    pugi::xml_document document;
    if (const auto result = document.load_file(path.c_str()); !result) {
        throw std::runtime_error(path + ": " + result.description());
    }

    for (const pugi::xml_node node : document.child("fonts").children("font")) {
        const std::string folder = node.attribute("folder").as_string();
        auto getFile = [&](const char* style) {
            const std::string file = node.attribute(style).as_string();
            return file.empty() ? file : folder + "/" + file;
        };
        const std::string file = getFile("regular");
        auto face = FontFace::Open(file);
        if (!face) {
            LogError("The font " + file + " can't be read");
            continue;
        }
        std::shared_ptr<Font> font(new Font(node.attribute("name").as_string(), std::move(face)));
        font->mStyles[1].file = getFile("bold");
        font->mStyles[2].file = getFile("italic");
        font->mStyles[3].file = getFile("boldItalic");
        font->mAscent = node.attribute("ascent").as_float(font->mAscent);
        font->mDescent = node.attribute("descent").as_float(font->mDescent);
        if (node.attribute("isFallback").as_bool()) mFallbacks.push_back(font);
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
