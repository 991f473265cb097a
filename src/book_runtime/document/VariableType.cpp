/*
 * Maps each kind of variable to the name documents store it under and, for some, to an older name.
 * Both lookups go through one table, and an unlisted kind yields empty names instead of an error.
 * `FindVariable` tries the stored name first and then the older one, while a new `Variable` made
 * from a kind takes the stored name. Changing a name here therefore decides which variables of
 * existing documents are still found.
 */
#include "book_runtime/document/VariableType.h"

#include <algorithm>

namespace Xml {

namespace {

// An empty `older` means that the kind has had just the one name.
struct Names {
    VariableType type;
    std::string_view stored;
    std::string_view older;
};

// Searched by kind, so the order of the rows is free, and the gaps in the enum's numbers (6 to 10,
// 58 to 666) cost nothing. A new kind needs a row here, or variables made from it get an empty
// name. To rename a stored name, move the present one to `older`: BorderX is looked up as
// "borderx", then as "border_x", so documents with either can be read.
constexpr Names allNames[] = {
    {VariableType::Color, "color", ""},
    {VariableType::Text, "text", ""},
    {VariableType::Autoplay, "autoplay", ""},
    {VariableType::Loop, "loop", "videoloop"},
    {VariableType::Speed, "speed", "image_anim_speed"},
    {VariableType::BorderX, "borderx", "border_x"},
    {VariableType::BorderY, "bordery", "border_y"},
    {VariableType::ImageType, "imagetype", "type"},
    {VariableType::TextureRows, "texturerows", "texture_rows"},
    {VariableType::TextureCols, "texturecols", "texture_cols"},
    {VariableType::FrameCount, "framecount", "frame_count"},
    {VariableType::Tiled, "tiled", "is_tiled"},
    {VariableType::HighlightColor, "highlightcolor", ""},
    {VariableType::TextFont, "textfont", ""},
    {VariableType::FontSize, "fontsize", ""},
    {VariableType::FontStyle, "fontstyle", ""},
    {VariableType::TextAlignment, "textalignment", ""},
    {VariableType::LineSpacing, "linespacing", ""},
    {VariableType::AlignByGeometry, "alignbygeometry", ""},
    {VariableType::CanExpand, "canexpand", ""},
    {VariableType::TextBackgroundInt, "textbackgroundint", ""},
    {VariableType::TextBackgroundColor, "textbackgroundcolor", ""},
    {VariableType::TextBackgroundBorder, "textbackgroundborder", ""},
    {VariableType::TextType, "texttype", ""},
    {VariableType::PaddingX, "paddingx", "padding_x"},
    {VariableType::PaddingY, "paddingy", "padding_y"},
    {VariableType::FitModeX, "fitmodex", "fitmode_x"},
    {VariableType::FitModeY, "fitmodey", "fitmode_y"},
    {VariableType::ColorActive, "coloractive", "color_a"},
    {VariableType::ColorDisabled, "colordisabled", "color_d"},
    {VariableType::BgColor, "bgcolor", "bg_color"},
    {VariableType::BgColorActive, "bgcoloractive", "bg_color_a"},
    {VariableType::BgColorDisabled, "bgcolordisabled", "bg_color_d"},
    {VariableType::SpacingTop, "spacingtop", "spacing_top"},
    {VariableType::SpacingBottom, "spacingbottom", "spacing_bottom"},
    {VariableType::LoadingScreen, "loadingscreen", ""},
    {VariableType::Narration, "narration", ""},
    {VariableType::GameType, "gametype", ""},
    {VariableType::GameData, "gamedata", ""},
    {VariableType::UseGameOverlay, "usegameoverlay", ""},
    {VariableType::GameDescription, "gamedescription", ""},
    {VariableType::GameDescriptionAudio, "gamedescriptionaudio", ""},
    {VariableType::GameResultTextGood, "gameresulttextgood", ""},
    {VariableType::GameResultAudioGood, "gameresultaudiogood", ""},
    {VariableType::GameResultTextAverage, "gameresulttextaverage", ""},
    {VariableType::GameResultAudioAverage, "gameresultaudioaverage", ""},
    {VariableType::GameResultTextBad, "gameresulttextbad", ""},
    {VariableType::GameResultAudioBad, "gameresultaudiobad", ""},
    {VariableType::IsArabic, "isarabic", ""},
    {VariableType::ArabicMeasures, "arabicmeasures", ""},
};

// Goes through the table from the top and returns the first row of that kind.
const Names& FindNames(VariableType type) {
    // Static, because a reference to it is returned. Its names are empty, but its `type` reads as
    // Color, the kind numbered 0, so tell an unknown kind by the empty name.
    static constexpr Names unknown{};
    const auto* found = std::find_if(std::begin(allNames), std::end(allNames),
                                     [&](const Names& names) { return names.type == type; });
    return found == std::end(allNames) ? unknown : *found;
}

}  // namespace

// The views point to string literals and stay valid as long as the program runs.
std::string_view GetStoredName(VariableType type) { return FindNames(type).stored; }
std::string_view GetOlderName(VariableType type) { return FindNames(type).older; }

}  // namespace Xml
