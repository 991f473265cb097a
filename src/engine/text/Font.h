#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/FieldType.h"

// A typeface with its bold and italic faces, and the fallback for Chinese characters.
class Font {
public:
    ~Font();

    // By the name that assets/fonts.xml gives it, "story"; the default font when there is no such.
    static std::shared_ptr<Font> Find(std::string_view name);
    static std::shared_ptr<Font> GetDefault();
    // From the bytes of a TrueType or OpenType file; none when they aren't one.
    static std::shared_ptr<Font> FromBytes(std::vector<std::uint8_t> bytes, std::string name);

    const std::string& GetName() const;

    struct Faces;
    Faces& GetFaces() const { return *mFaces; }

private:
    explicit Font(std::unique_ptr<Faces> faces);
    std::unique_ptr<Faces> mFaces;
};

template <>
struct ValueForm<std::shared_ptr<Font>> {
    static constexpr const char* name = "font";
    static Value ToValue(const std::shared_ptr<Font>& font);
    static bool FromValue(const Value& value, std::shared_ptr<Font>& font);
};
