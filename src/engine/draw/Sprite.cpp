#include "draw/Sprite.h"

#include "base/Files.h"
#include "base/Folders.h"
#include "base/MarginsForm.h"
#include "draw/Pictures.h"

namespace {

// data-border="40" for all sides, or that of each.
Margins ReadBorder(std::string_view svg) {
    constexpr std::string_view name = "data-border=\"";
    const std::size_t start = svg.find(name);
    if (start == std::string_view::npos) return {};
    const std::string_view text = svg.substr(start + name.size());
    Margins border;
    ValueForm<Margins>::FromValue(text.substr(0, text.find('"')), border);
    return border;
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
    static std::map<std::string, std::weak_ptr<Sprite>, std::less<>> found;
    const std::string file = Folders::FindAsset(path);
    auto& known = found[file];
    if (auto sprite = known.lock()) return sprite;
    auto texture = Pictures::Read(file);
    if (!texture) return nullptr;
    auto sprite = Create(std::move(texture));
    sprite->name = path;
    if (path.ends_with(".svg")) sprite->border = ReadBorder(Files::Read(file).value_or(""));
    known = sprite;
    return sprite;
}

Value ValueForm<std::shared_ptr<Sprite>>::ToValue(const std::shared_ptr<Sprite>& sprite) {
    if (!sprite || sprite->name.empty()) return Value(sprite);
    return Value(sprite->name);
}

bool ValueForm<std::shared_ptr<Sprite>>::FromValue(const Value& value, std::shared_ptr<Sprite>& sprite) {
    const auto path = value.ToText();
    auto found = value.ToShared<Sprite>();
    if (!found && path && !path->empty()) found = Sprite::Find(*path);
    if (!found && !value.IsNothing() && path != "") return false;
    sprite = std::move(found);
    return true;
}
