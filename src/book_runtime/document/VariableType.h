#pragma once

#include <string>
#include <string_view>

namespace Xml {

// The kinds of named parameters that pages, layers and resources carry.
enum class VariableType {
    Color = 0,
    Text = 1,
    Autoplay = 2,
    Loop = 3,
    Speed = 4,
    BorderX = 5,
    BorderY = 6,
    ImageType = 10,
    TextureRows = 11,
    TextureCols = 12,
    FrameCount = 13,
    Tiled = 14,
    HighlightColor = 30,
    TextFont = 31,
    FontSize = 32,
    FontStyle = 33,
    TextAlignment = 34,
    LineSpacing = 35,
    AlignByGeometry = 36,
    CanExpand = 37,
    TextBackgroundInt = 38,
    TextBackgroundColor = 39,
    TextBackgroundBorder = 40,
    TextType = 41,
    PaddingX = 50,
    PaddingY = 51,
    FitModeX = 52,
    FitModeY = 53,
    ColorActive = 54,
    ColorDisabled = 55,
    BgColor = 56,
    BgColorActive = 57,
    BgColorDisabled = 58,
    SpacingTop = 666,
    SpacingBottom = 667,
    LoadingScreen = 900,
    Narration = 901,
    GameType = 902,
    GameData = 903,
    UseGameOverlay = 904,
    GameDescription = 905,
    GameDescriptionAudio = 906,
    GameResultTextGood = 907,
    GameResultAudioGood = 908,
    GameResultTextAverage = 909,
    GameResultAudioAverage = 910,
    GameResultTextBad = 911,
    GameResultAudioBad = 912,
    IsArabic = 1000,
    ArabicMeasures = 1001,
};

// The name under which documents store a kind, and the older one of some kinds (else empty).
std::string_view GetStoredName(VariableType type);
std::string_view GetOlderName(VariableType type);

}  // namespace Xml
