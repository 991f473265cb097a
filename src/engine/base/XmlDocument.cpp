#include "base/XmlDocument.h"

#include <algorithm>
#include <pugixml.hpp>

#include "base/FormatError.h"

// Flat lists of views into texts that copies share and nobody changes.
struct XmlDocument::Content {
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
        bool isRemoved = false;
    };

    std::vector<Element> elements;  // the root first
    std::vector<XmlElement::Attribute> attributes;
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
        return *texts.emplace_back(std::make_shared<std::string>(text));
    }

    // Copies what the views show into one text: the parser takes many times the room for a small file.
    void KeepAll() {
        const auto forEachView = [this](const auto& use) {
            for (Element& element : elements) use(element.name), use(element.text);
            for (auto& [name, value] : attributes) use(name), use(value);
        };
        std::string all;
        forEachView([&](std::string_view view) { all += view; });
        std::string_view rest = Keep(all);
        forEachView([&](std::string_view& view) {
            view = rest.substr(0, view.size());
            rest.remove_prefix(view.size());
        });
    }
};

namespace {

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

// An element's text may come in pieces, cut by comments and CDATA marks.
struct TextJoiner : pugi::xml_tree_walker {
    bool for_each(pugi::xml_node& node) override {
        pugi::xml_node first;
        std::string text;
        for (pugi::xml_node child = node.first_child(), next; child; child = next) {
            next = child.next_sibling();
            if (!IsText(child)) continue;
            text += child.value();
            if (first) node.remove_child(child);
            if (!first) first = child;
        }
        if (first && text != first.value()) first.set_value(text.c_str());
        return true;
    }
};

}  // namespace

XmlDocument::XmlDocument(std::string_view text) : mContent(std::make_unique<Content>()) {
    const LineIndex lines(text);
    pugi::xml_document parsed;
    const auto result =
        parsed.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result)
        throw FormatError("line " + std::to_string(lines.Find(result.offset)) + ": " + result.description());
    TextJoiner joiner;
    parsed.traverse(joiner);

    // Level by level, so that an element's children lie side by side.
    auto& attributes = mContent->attributes;
    std::vector<pugi::xml_node> nodes{parsed.document_element()};
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        const pugi::xml_node node = nodes[i];
        const std::size_t firstAttribute = attributes.size();
        const std::size_t firstChild = nodes.size();
        for (const auto& each : node.attributes()) attributes.emplace_back(each.name(), each.value());
        for (const auto& child : node.children()) {
            if (child.type() == pugi::node_element) nodes.push_back(child);
        }
        mContent->elements.push_back({.name = node.name(),
                                      .text = node.text().get(),
                                      .line = lines.Find(node.offset_debug()),
                                      .attributes = {firstAttribute, attributes.size() - firstAttribute},
                                      .children = {firstChild, nodes.size() - firstChild}});
    }
    mContent->KeepAll();
}

XmlDocument::XmlDocument(const XmlDocument& other) : mContent(std::make_unique<Content>(*other.mContent)) {}
XmlDocument::~XmlDocument() = default;

XmlElement XmlDocument::GetRoot() const { return {this, 0}; }

void XmlDocument::SetAttribute(const XmlElement& element, const std::string& name, const std::string& value) {
    if (XmlElement::Attribute* attribute = mContent->FindAttribute(element.mIndex, name)) {
        attribute->second = mContent->Keep(value);
        return;
    }
    // There is room for more only at the end of the list.
    auto& all = mContent->attributes;
    auto& [first, count] = mContent->elements[element.mIndex].attributes;
    const std::size_t former = std::exchange(first, all.size());
    for (std::size_t i = 0; i < count; ++i) all.push_back(all[former + i]);
    all.emplace_back(mContent->Keep(name), mContent->Keep(value));
    ++count;
}

void XmlDocument::RemoveAttribute(const XmlElement& element, const std::string& name) {
    const auto removed =
        std::ranges::remove(mContent->GetAttributes(element.mIndex), name, &XmlElement::Attribute::first);
    mContent->elements[element.mIndex].attributes.count -= removed.size();
}

void XmlDocument::Remove(const XmlElement& element) { mContent->elements[element.mIndex].isRemoved = true; }

std::string_view XmlElement::GetName() const { return mDocument->mContent->elements[mIndex].name; }
std::string_view XmlElement::GetText() const { return mDocument->mContent->elements[mIndex].text; }
int XmlElement::GetLine() const { return mDocument->mContent->elements[mIndex].line; }

std::string_view XmlElement::GetAttribute(std::string_view name) const {
    const Attribute* attribute = mDocument->mContent->FindAttribute(mIndex, name);
    return attribute ? attribute->second : std::string_view();
}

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
    for (std::size_t i = first; i < first + count; ++i) {
        if (!elements[i].isRemoved) children.push_back({mDocument, i});
    }
    return children;
}
