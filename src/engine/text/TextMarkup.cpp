/*
 * Separates a text from its tags and remembers which look applies where. Parse goes through the
 * source once, with a stack of the open tags and the look before each; whatever isn't a usable tag
 * stays in the text. The spans and source indexes it gathers let a layout find looks and lead back
 * to the source. EscapeMarkup relies on the same rules: after its first "<" comes a name that
 * begins with "<" and is unknown, so that unit stays, while the empty pair behind it vanishes.
 */
#include "text/TextMarkup.h"

#include "base/Numbers.h"
#include "base/Palette.h"
#include "base/Replace.h"
#include "base/Value.h"
#include "base/WebColors.h"

namespace {

struct Tag {
    std::string name;
    std::string value;
    bool isEnd = false;
    std::size_t length = 0;  // in the source
};

// The tag at the beginning of `text`, if there is one.
std::optional<Tag> ReadTag(std::u16string_view text) {
    // The search for ">" ends after this many units, so a tag that is longer stays as text.
    constexpr std::size_t longest = 256;
    const std::size_t end = text.substr(0, longest).find(u'>');
    if (end == std::u16string_view::npos) return {};

    std::string content;
    for (const char16_t unit : text.substr(1, end - 1)) {
        if (unit > 0x7E) return {};
        content += static_cast<char>(unit);
    }
    Tag tag{.length = end + 1};
    tag.isEnd = content.starts_with('/');
    if (tag.isEnd) content.erase(0, 1);
    const std::size_t equals = content.find('=');
    // Without "=" the whole content is the name. For <Size="20"> the name becomes "size", the
    // value "20" and the length 11; the value keeps its case.
    tag.name = content.substr(0, equals);
    if (equals != std::string::npos) {
        tag.value = content.substr(equals + 1);
        std::erase(tag.value, '"');
    }
    std::transform(tag.name.begin(), tag.name.end(), tag.name.begin(), [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter;
    });
    return tag;
}

// Changes the look as the tag asks; false when the tag means nothing.
bool Apply(const Tag& tag, TextLook& look) {
    if (tag.name == "b") return look.isBold = true;
    if (tag.name == "i") return look.isItalic = true;
    if (tag.name == "size") {
        const auto size = Numbers::ParseNumber(tag.value);
        // Written this way round, the test also turns away a value that is not a number.
        if (!size || !(*size > 0)) return false;
        look.size = static_cast<float>(*size);
        return true;
    }
    if (tag.name == "color") {
        auto color = Value(tag.value).ToColor();
        if (!color) color = FindWebColor(tag.value);
        if (color) look.color = color;
        return color.has_value();
    }
    if (tag.name == "link" && !tag.value.empty()) {
        look.link = tag.value;
        // A color tag inside the link can still replace this color, as it is applied later.
        look.color = Palette::Find("sky");
        return true;
    }
    return false;
}

// Must name the same tags as Apply, or their end tags would stay in the text.
bool IsKnown(const std::string& name) {
    return name == "b" || name == "i" || name == "size" || name == "color" || name == "link";
}

}  // namespace

// No tag begins with "<<".
std::string EscapeMarkup(std::string text) { return ReplaceAll(std::move(text), "<", "<<b></b>"); }

MarkedText MarkedText::Parse(std::u16string_view source) {
    struct Open {
        std::string name;
        TextLook before;
    };
    std::vector<Open> open;
    TextLook look;
    MarkedText marked;

    // Must run before the look changes, since it gives the current look to all text since the last
    // span. Without new text it adds nothing, so no span is empty.
    auto endSpan = [&] {
        const std::size_t start = marked.spans.empty() ? 0 : marked.spans.back().end;
        if (marked.text.size() > start) marked.spans.push_back({marked.text.size(), look});
    };
    for (std::size_t i = 0; i < source.size();) {
        if (source[i] == u'<') {
            const auto tag = ReadTag(source.substr(i));
            if (tag && tag->isEnd && IsKnown(tag->name)) {
                // Ends the innermost of its name and what was left open inside; a stray one is only hidden.
                const auto start = std::find_if(open.rbegin(), open.rend(),
                                                [&](const Open& other) { return other.name == tag->name; });
                if (start != open.rend()) {
                    endSpan();
                    // In <b>x<i>y</b>z the end of b brings back the look before it, so z is not
                    // italic either.
                    look = start->before;
                    open.erase(std::next(start).base(), open.end());
                }
                i += tag->length;
                continue;
            }
            // The tag is tried on a copy, so one that is refused leaves the look as it was.
            TextLook next = look;
            if (tag && !tag->isEnd && Apply(*tag, next)) {
                endSpan();
                open.push_back({tag->name, look});
                look = next;
                i += tag->length;
                continue;
            }
        }
        marked.sources.push_back(static_cast<std::uint32_t>(i));
        marked.text += source[i++];
    }
    endSpan();
    return marked;
}

MarkedText MarkedText::FromPlain(std::u16string_view source) {
    MarkedText marked{
        std::u16string(source), std::vector<std::uint32_t>(source.size()), {{source.size(), {}}}};
    for (std::uint32_t i = 0; i < source.size(); ++i) marked.sources[i] = i;
    return marked;
}

// There must be a unit at `end`, because its source index goes to the ellipsis. Spans that end at
// 4, 10 and 15, cut at 6, become two that end at 4 and 7.
MarkedText MarkedText::CutAt(std::size_t end) const {
    MarkedText cut{text.substr(0, end) + u'…', {sources.begin(), sources.begin() + end + 1}, {}};
    for (const Span& span : spans) {
        cut.spans.push_back({std::min(span.end, end + 1), span.look});
        // This span covers the ellipsis; later ones would lie outside the text.
        if (span.end > end) break;
    }
    return cut;
}
