/*
 * Builds the grid as one thin quad per line, in coordinates whose zero is the middle of the
 * rectangle. The setters only store numbers and mark the graphic dirty; FillMesh reads them when
 * the mesh is built again.
 */
#include "ui_kit/charts/UIGridRenderer.h"

#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(UIGridRenderer);

void UIGridRenderer::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields("lineWidth", lineWidth)("alphaMultiplier", alphaMultiplier);
    fields("lineNumber", lineNumber)("verticalNumber", verticalNumber);
    fields("importantLine", importantLine)("importantColor", importantColor);
}

void UIGridRenderer::SetIntervals(int aLineNumber, int aVerticalNumber) {
    lineNumber = aLineNumber;
    verticalNumber = aVerticalNumber;
    SetDirty();
}

void UIGridRenderer::SetImportantLine(float aLevel) {
    importantLine = aLevel;
    SetDirty();
}

void UIGridRenderer::FillMesh(Mesh& aMesh) {
    const Color minor = GetColor().WithAlpha(GetAlpha() * alphaMultiplier);
    const auto part = [](int i, int count) {
        // A count of 0 is divided by as 1, so its only line, i = 0, lands at 0 instead of at NaN.
        return static_cast<float>(i) / static_cast<float>(std::max(count, 1));
    };
    for (int i = 0; i <= lineNumber; ++i)
        AddHorizontalLine(aMesh, part(i, lineNumber), i % 5 == 0 ? GetColor() : minor);
    for (int i = 0; i <= verticalNumber; ++i) AddVerticalLine(aMesh, part(i, verticalNumber), minor);
    if (importantLine > 0 && importantLine < 1) AddHorizontalLine(aMesh, importantLine, importantColor);
}

void UIGridRenderer::AddHorizontalLine(Mesh& aMesh, float aValue, Color aColor) const {
    const auto [width, height] = GetRect().GetSize();
    // Half the line width is taken off so that the line is centred on its level: with height 100,
    // width 3 and level 0.5 it spans -1.5 to 1.5.
    aMesh.AddQuad(Rect{-width / 2, height * (aValue - 0.5f) - lineWidth / 2, width, lineWidth}, aColor);
}

void UIGridRenderer::AddVerticalLine(Mesh& aMesh, float aValue, Color aColor) const {
    const auto [width, height] = GetRect().GetSize();
    aMesh.AddQuad(Rect{width * (aValue - 0.5f) - lineWidth / 2, -height / 2, lineWidth, height}, aColor);
}
