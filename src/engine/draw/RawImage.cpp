/*
 * Draws a texture, or a part of it, as one panel that fills the object's rectangle, and lets field
 * values name a texture by its asset path.
 */
#include "draw/RawImage.h"

#include "base/Folders.h"
#include "draw/Patch.h"
#include "draw/Pictures.h"
#include "scene/ComponentType.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(RawImage);

// A texture held by the value goes before a path. Nothing or an empty path clears the field; a
// path that can't be read returns false and leaves `texture` as it was.
bool ValueForm<std::shared_ptr<Texture>>::FromValue(const Value& value, std::shared_ptr<Texture>& texture) {
    const auto path = value.ToText();
    auto found = value.ToShared<Texture>();
    if (!found && path && !path->empty()) found = Pictures::Read(Folders::FindAsset(*path));
    if (!found && !value.IsNothing() && path != "") return false;
    texture = std::move(found);
    return true;
}

void RawImage::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields("texture", mTexture)("uvCorner", mUvCorner)("uvSize", mUvSize);
}

void RawImage::SetTexture(std::shared_ptr<Texture> texture) { Change(mTexture, std::move(texture)); }

void RawImage::FillMesh(Mesh& mesh) {
    mesh.SetTexture(mTexture);
    Patch{GetRect().GetLocalRect(), GetColor(), GetUv()}.AddPanel(mesh);
}
