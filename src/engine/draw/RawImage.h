#pragma once

#include "base/FieldType.h"
#include "draw/Texture.h"
#include "ui/Graphic.h"

// In scene files: an asset by its path.
template <>
struct ValueForm<std::shared_ptr<Texture>> {
    static constexpr const char* name = "picture";
    static Value ToValue(const std::shared_ptr<Texture>& texture) { return Value(texture); }
    static bool FromValue(const Value& value, std::shared_ptr<Texture>& texture);
};

// Shows a texture, or a part of it, in its object's rectangle: videos, photographs, what the program draws
// itself.
class RawImage : public Graphic {
public:
    void Describe(Fields& fields) override;

    const std::shared_ptr<Texture>& GetTexture() const { return mTexture; }
    void SetTexture(std::shared_ptr<Texture> texture);
    // The part that is shown, from 0 to 1, from the lower left corner.
    Rect GetUv() const { return {mUvCorner.x, mUvCorner.y, mUvSize.x, mUvSize.y}; }

protected:
    void FillMesh(Mesh& mesh) override;

private:
    std::shared_ptr<Texture> mTexture;
    Vec2 mUvCorner;
    Vec2 mUvSize{1, 1};
};
