#pragma once

#include "ui/Graphic.h"

// Squared paper for a chart. Every fifth horizontal line is a main one, and one level can stand out.
class UIGridRenderer : public Graphic {
public:
    void Describe(Fields& fields) override;

    // Intervals from bottom to top and from left to right.
    void SetIntervals(int aLineNumber, int aVerticalNumber);
    void SetImportantLine(float aLevel);  // a part of the height; drawn only strictly between 0 and 1

protected:
    void FillMesh(Mesh& aMesh) override;

private:
    void AddHorizontalLine(Mesh& aMesh, float aValue, Color aColor) const;
    void AddVerticalLine(Mesh& aMesh, float aValue, Color aColor) const;

    float lineWidth = 3;
    float alphaMultiplier = 1;  // for lines that aren't main ones
    int lineNumber = 50;
    int verticalNumber = 50;
    float importantLine = 0;
    Color importantColor{0, 0, 0, 0};
};
