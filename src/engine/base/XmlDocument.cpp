/*
 * Parses XML with pugixml, copies what it needs into flat lists and lets the parsed tree go. An
 * XmlElement is just a document and an index into the list of elements, where its getters look
 * things up. Elements are stored level by level, so the children of one element are neighbours, as
 * its attributes are. The lists hold views into shared text buffers; an edit adds a buffer or
 * changes list entries but leaves existing text as it is.
 */
#include "base/XmlDocument.h"

#include <algorithm>
#include <cstring>
#include <pugixml.hpp>

#include "base/FormatError.h"

// Flat lists of views into texts that copies share and nobody changes.
struct XmlDocument::Content {
    // A run of neighbours in one of the lists, from `first` up to but not including `first +
    // count`.
    struct Range {
        std::size_t first = 0;
        std::size_t count = 0;
    };
    struct Element {
        std::string_view name;
        std::string_view text;
        int line = 0;
        Range attributes;
        Range children;
        // Removal is a mark, because erasing the entry would shift the indexes that ranges and
        // XmlElements hold.
        bool isRemoved = false;
    };

    std::vector<Element> elements;  // the root first
    std::vector<XmlElement::Attribute> attributes;
    // Each text is a separate object on the heap, so views into it stay valid when this list grows
    // or is copied.
    std::vector<std::shared_ptr<const std::string>> texts;

    std::span<XmlElement::Attribute> GetAttributes(std::size_t element) {
        const auto [first, count] = elements[element].attributes;
        return std::span(attributes).subspan(first, count);
    }
    XmlElement::Attribute* FindAttribute(std::size_t element, std::string_view name) {
        for (XmlElement::Attribute& attribute : GetAttributes(element)) {
            if (attribute.first == name) return &attribute;
        }
        return nullptr;
    }
    std::string_view Keep(const std::string& text) {
        // The view points into the new copy, so the caller's string may go away afterwards.
        return *texts.emplace_back(std::make_shared<std::string>(text));
    }
};

namespace {

// Turns an offset into a line number by binary search over the positions of the line ends, which
// are collected once in ascending order.
class LineIndex {
public:
    explicit LineIndex(std::string_view text) {
        for (auto end = text.find('\n'); end != text.npos; end = text.find('\n', end + 1)) {
            mEnds.push_back(static_cast<std::ptrdiff_t>(end));
        }
    }
    int Find(std::ptrdiff_t offset) const {
        return static_cast<int>(std::ranges::lower_bound(mEnds, offset) - mEnds.begin()) + 1;
    }

private:
    std::vector<std::ptrdiff_t> mEnds;
};

bool IsText(const pugi::xml_node& node) {
    return node.type() == pugi::node_pcdata || node.type() == pugi::node_cdata;
}

// How much room a document takes. The lists of a book are megabytes long, and slow to grow step by step.
struct XmlSizes : pugi::xml_tree_walker {
    std::size_t elements = 0;
    std::size_t attributes = 0;
    std::size_t bytes = 0;

    bool for_each(pugi::xml_node& node) override {
        if (node.type() == pugi::node_element) ++elements;
        // The constructor writes into a buffer of exactly this many bytes without checking for
        // room, so whatever it copies has to be counted here.
        bytes += std::strlen(node.name()) + std::strlen(node.value());
        for (auto each = node.first_attribute(); each; each = each.next_attribute()) {
            ++attributes;
            bytes += std::strlen(each.name()) + std::strlen(each.value());
        }
        return true;
    }
};

}  // namespace

XmlDocument::XmlDocument(std::string_view text) : mContent(std::make_unique<Content>()) {
    const LineIndex lines(text);
    pugi::xml_document parsed;
    // Blanks between elements are dropped, but blanks that are an element's whole content are
    // kept, as in "<a> </a>".
    const auto result = parsed.load_buffer(
        text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single, pugi::encoding_utf8);
    if (!result)
        throw FormatError("line " + std::to_string(lines.Find(result.offset)) + ": " + result.description());
    XmlSizes sizes;
    parsed.traverse(sizes);

    // The texts are copied, because pugixml takes many times the room for a small file.
    const auto kept = std::make_shared<std::string>(sizes.bytes, '\0');
    mContent->texts.push_back(kept);
    char* end = kept->data();
    // Appends a piece to the buffer, moves `end` behind it and returns a view of the copy. The
    // buffer must not be resized from here on, or the views would dangle.
    const auto keep = [&end](std::string_view piece) {
        const char* start = std::exchange(end, std::copy(piece.begin(), piece.end(), end));
        return std::string_view(start, piece.size());
    };

    auto& elements = mContent->elements;
    auto& attributes = mContent->attributes;
    std::vector<pugi::xml_node> nodes;
    elements.reserve(sizes.elements);
    attributes.reserve(sizes.attributes);
    nodes.reserve(sizes.elements);

    // Level by level, so that an element's children lie side by side.
    nodes.push_back(parsed.document_element());
    // `nodes` is a queue that grows while it is walked, and an element gets the same index as its
    // node. For a root with children a and b, where a has a child c, the order is root, a, b, c:
    // the root's children start at 1, and a's start at 3.
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        const pugi::xml_node node = nodes[i];
        const std::size_t firstAttribute = attributes.size();
        const std::size_t firstChild = nodes.size();
        for (auto each = node.first_attribute(); each; each = each.next_attribute()) {
            attributes.emplace_back(keep(each.name()), keep(each.value()));
        }
        const std::string_view name = keep(node.name());
        // An element's text may come in pieces, cut by comments and CDATA marks.
        char* const textStart = end;
        // Nothing but text may be kept in this loop. The pieces form one view because they are
        // written back to back: "x<!-- -->y" reads as "xy".
        for (auto child = node.first_child(); child; child = child.next_sibling()) {
            if (child.type() == pugi::node_element) {
                nodes.push_back(child);
            } else if (IsText(child)) {
                keep(child.value());
            }
        }
        elements.push_back({.name = name,
                            .text = {textStart, end},
                            .line = lines.Find(node.offset_debug()),
                            .attributes = {firstAttribute, attributes.size() - firstAttribute},
                            .children = {firstChild, nodes.size() - firstChild}});
    }
}

// The lists are copied and the text buffers shared, so the views in the copy stay valid after the
// other document is gone. Edits to either don't show in the other.
XmlDocument::XmlDocument(const XmlDocument& other) : mContent(std::make_unique<Content>(*other.mContent)) {}
XmlDocument::~XmlDocument() = default;

XmlElement XmlDocument::GetRoot() const { return {this, 0}; }

void XmlDocument::SetAttribute(const XmlElement& element, const std::string& name, const std::string& value) {
    if (XmlElement::Attribute* attribute = mContent->FindAttribute(element.mIndex, name)) {
        // Just the view is replaced. Other attributes and copies of the document may still use the
        // former text.
        attribute->second = mContent->Keep(value);
        return;
    }
    // There is room for more only at the end of the list.
    auto& all = mContent->attributes;
    auto& [first, count] = mContent->elements[element.mIndex].attributes;
    // The element's attributes move to the end of the list, where the new one can follow them.
    // With two attributes at 0 and a list of ten, they are copied to 10 and 11, the new one
    // becomes 12, and the old places are no longer referred to.
    const std::size_t former = std::exchange(first, all.size());
    for (std::size_t i = 0; i < count; ++i) all.push_back(all[former + i]);
    all.emplace_back(mContent->Keep(name), mContent->Keep(value));
    ++count;
}

void XmlDocument::RemoveAttribute(const XmlElement& element, const std::string& name) {
    // Moves the attributes that stay to the front of the element's own range and then shortens the
    // range. The list keeps its length, so the ranges of other elements still fit.
    const auto removed =
        std::ranges::remove(mContent->GetAttributes(element.mIndex), name, &XmlElement::Attribute::first);
    mContent->elements[element.mIndex].attributes.count -= removed.size();
}

// GetChildren skips marked elements, which also hides everything below them. An XmlElement
// obtained earlier can still be read.
void XmlDocument::Remove(const XmlElement& element) { mContent->elements[element.mIndex].isRemoved = true; }

std::string_view XmlElement::GetName() const { return mDocument->mContent->elements[mIndex].name; }
std::string_view XmlElement::GetText() const { return mDocument->mContent->elements[mIndex].text; }
int XmlElement::GetLine() const { return mDocument->mContent->elements[mIndex].line; }

std::string_view XmlElement::GetAttribute(std::string_view name) const {
    const Attribute* attribute = mDocument->mContent->FindAttribute(mIndex, name);
    return attribute ? attribute->second : std::string_view();
}

// Tells an absent attribute from an empty one, which GetAttribute can't.
bool XmlElement::HasAttribute(std::string_view name) const {
    return mDocument->mContent->FindAttribute(mIndex, name) != nullptr;
}

std::span<const XmlElement::Attribute> XmlElement::GetAttributes() const {
    return mDocument->mContent->GetAttributes(mIndex);
}

std::vector<XmlElement> XmlElement::GetChildren() const {
    const auto& elements = mDocument->mContent->elements;
    const auto [first, count] = elements[mIndex].children;
    std::vector<XmlElement> children;
    children.reserve(count);
    // Children are neighbours in the list, so a walk over the range finds them in document order.
    for (std::size_t i = first; i < first + count; ++i) {
        if (!elements[i].isRemoved) children.push_back({mDocument, i});
    }
    return children;
}
