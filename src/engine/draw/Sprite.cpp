/*
 * Describes parts of pictures and finds assets by path, taking just size and border from the file
 * while the pixels wait. Find shares one sprite per file for as long as somebody holds it, and
 * ReadTexture decodes the pixels on demand. The value form writes an asset as its path and turns a
 * path back into a sprite through Find.
 */
#include "draw/Sprite.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "base/MarginsForm.h"
#include "base/Numbers.h"
#include "draw/PictureHeader.h"
#include "draw/Pictures.h"

namespace {

// Of the first element that has it.
std::string_view FindAttribute(std::string_view svg, const std::string& name) {
    // The leading space keeps stroke-width from being taken for width.
    const std::string opening = " " + name + "=\"";
    const std::size_t start = svg.find(opening);
    if (start == std::string_view::npos) return {};
    const std::string_view text = svg.substr(start + opening.size());
    return text.substr(0, text.find('"'));
}

Vec2 ReadSize(std::string_view file) {
    if (const auto header = PictureHeader::Read(file)) return {float(header->width), float(header->height)};
    return {Numbers::ParseFinite(FindAttribute(file, "width")).value_or(0),
            Numbers::ParseFinite(FindAttribute(file, "height")).value_or(0)};
}

}  // namespace

std::shared_ptr<Sprite> Sprite::Create(std::shared_ptr<Texture> texture, Rect rect, Margins border,
                                       float pixelsPerUnit) {
    return std::make_shared<Sprite>(std::move(texture), rect, border, pixelsPerUnit);
}

std::shared_ptr<Sprite> Sprite::Create(std::shared_ptr<Texture> texture) {
    const Rect all = texture->GetRect();
    return Create(std::move(texture), all);
}

std::shared_ptr<Sprite> Sprite::Find(std::string_view path) {
    // Weak entries don't keep sprites alive; one that has expired is read anew.
    static std::map<std::string, std::weak_ptr<Sprite>, std::less<>> found;
    const std::string file = Folders::FindAsset(path);
    auto& known = found[file];
    if (auto sprite = known.lock()) return sprite;
    const std::string content = Files::Read(file).value_or("");
    const Vec2 size = ReadSize(content);
    // A file that can't be read gives empty content and so no size; the entry stays empty, and the
    // next call tries again.
    if (size.x <= 0 || size.y <= 0) return nullptr;
    auto sprite = Create(nullptr, {0, 0, size.x, size.y});
    sprite->name = path;
    sprite->file = file;
    const std::string_view border = FindAttribute(content, "data-border");
    if (!border.empty()) ValueForm<Margins>::FromValue(border, sprite->border);
    known = sprite;
    return sprite;
}

const std::shared_ptr<Texture>& Sprite::ReadTexture() {
    if (!texture && !file.empty()) texture = Pictures::Read(file);
    return texture;
}

Value ValueForm<std::shared_ptr<Sprite>>::ToValue(const std::shared_ptr<Sprite>& sprite) {
    if (!sprite || sprite->name.empty()) return Value(sprite);
    return Value(sprite->name);
}

bool ValueForm<std::shared_ptr<Sprite>>::FromValue(const Value& value, std::shared_ptr<Sprite>& sprite) {
    const auto path = value.ToText();
    auto found = value.ToShared<Sprite>();
    if (!found && path && !path->empty()) found = Sprite::Find(*path);
    // Nothing and an empty path clear the sprite; a path that isn't found, or a value of another
    // kind, fails and leaves it as it was.
    if (!found && !value.IsNothing() && path != "") return false;
    sprite = std::move(found);
    return true;
}
