#pragma once

#include <memory>
#include <string>

#include "base/Geometry.h"
#include "text/Font.h"

class Fields;

// A font that books may name.
struct FontData {
    std::string mID;
    std::string mName;
    std::shared_ptr<Font> mFontAsset;
    Vec2 mHighlightSpacing;  // extra height of the highlight above and below a line, in canvas units

    void Describe(Fields& fields);
};
