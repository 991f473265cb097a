/*
 * Reads the named colours from the asset file at the first lookup and answers all later ones from
 * that map.
 */
#include "base/Palette.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "base/Logging.h"
#include "base/Value.h"
#include "base/XmlDocument.h"

namespace {

std::map<std::string, Color, std::less<>> Load() {
    std::map<std::string, Color, std::less<>> colors;
    const std::string path = Folders::FindAsset("palette.xml");
    try {
        const XmlDocument document(Files::Read(path).value_or(""));
        for (const XmlElement& element : document.GetRoot().GetChildren()) {
            const auto text = element.GetAttribute("value");
            // Other ways to write a colour are refused, even if `Value` could read them.
            const auto color = text.starts_with('#') ? Value(text).ToColor() : std::nullopt;
            if (!color)
                throw std::runtime_error("line " + std::to_string(element.GetLine()) + ": not a colour");
            // The first of two equal names stays.
            colors.emplace(element.GetAttribute("name"), *color);
        }
    } catch (const std::exception& error) {
        // One bad element ends the reading, but the colours before it remain usable.
        LogError(path + ": " + error.what());
    }
    return colors;
}

}  // namespace

std::optional<Color> Palette::Find(std::string_view name) {
    // Loaded once, so later changes to the file show only after a restart.
    static const auto colors = Load();
    const auto found = colors.find(name);
    return found == colors.end() ? std::nullopt : std::optional(found->second);
}
