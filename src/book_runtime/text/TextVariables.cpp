/*
 * Overlays a given text style with the values of a layer's variables, keeping the given size or
 * font where there is nothing to replace it.
 */
#include "book_runtime/text/TextVariables.h"

#include "book_runtime/layers/Layer.h"
#include "book_runtime/player/Config.h"

TextStyle ReadTextStyle(Layer& layer, TextStyle style) {
    using Type = Xml::VariableType;
    enum FontStyle { Normal, Bold, Italic, BoldAndItalic };

    const int fontStyle = layer.GetVariableValue<int>(Type::FontStyle);
    style.isBold = fontStyle == Bold || fontStyle == BoldAndItalic;
    style.isItalic = fontStyle == Italic || fontStyle == BoldAndItalic;
    const int size = layer.GetVariableValue<int>(Type::FontSize);
    // A size of 0 or less keeps the one passed in, while line spacing is taken as it is.
    if (size > 0) style.size = static_cast<float>(size);
    style.lineSpacing = layer.GetVariableValue<float>(Type::LineSpacing);

    const float align = layer.GetVariableValue<float>(Type::TextAlignment);
    // Checked before the cast, so that a number beyond the named alignments falls back to
    // UpperLeft; a fraction is cut off, 4.7 to 4.
    const bool isKnown = align >= 0 && align < static_cast<float>(EnumNames<Align>::names.size());
    style.align = isKnown ? static_cast<Align>(align) : Align::UpperLeft;

    const auto font = layer.GetVariableValue<std::string>(Type::TextFont);
    if (const Config* config = Config::Instance.Get()) {
        const FontData* data = config->GetFontData(font);
        style.font = data ? data->mFontAsset : config->GetDefaultFont();
    }
    return style;
}
