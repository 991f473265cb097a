#include "base/XmlDocument.h"

#include <algorithm>
#include <pugixml.hpp>

#include "base/FormatError.h"

struct XmlDocument::Content {
    pugi::xml_document document;
    std::vector<std::ptrdiff_t> lineStarts;

    int FindLine(std::ptrdiff_t offset) const {
        return static_cast<int>(std::upper_bound(lineStarts.begin(), lineStarts.end(), offset) -
                                lineStarts.begin());
    }
};

namespace {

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

pugi::xml_node Node(void* node) { return pugi::xml_node(static_cast<pugi::xml_node_struct*>(node)); }

}  // namespace

XmlDocument::XmlDocument(std::string_view text) : mContent(std::make_unique<Content>()) {
    mContent->lineStarts = {0};
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\n') mContent->lineStarts.push_back(static_cast<std::ptrdiff_t>(i) + 1);
    }
    const auto result = mContent->document.load_buffer(text.data(), text.size(),
                                                       pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result) {
        throw FormatError("line " + std::to_string(mContent->FindLine(result.offset)) + ": " +
                          result.description());
    }
    TextJoiner joiner;
    mContent->document.traverse(joiner);
}

XmlDocument::~XmlDocument() = default;

XmlElement XmlDocument::GetRoot() const {
    return {this, mContent->document.document_element().internal_object()};
}

void XmlDocument::SetAttribute(const XmlElement& element, const std::string& name, const std::string& value) {
    auto attribute = Node(element.mNode).attribute(name.c_str());
    if (!attribute) attribute = Node(element.mNode).append_attribute(name.c_str());
    attribute.set_value(value.c_str());
}

void XmlDocument::RemoveAttribute(const XmlElement& element, const std::string& name) {
    Node(element.mNode).remove_attribute(name.c_str());
}

void XmlDocument::Remove(const XmlElement& element) {
    Node(element.mNode).parent().remove_child(Node(element.mNode));
}

std::string_view XmlElement::GetName() const { return Node(mNode).name(); }
std::string_view XmlElement::GetText() const { return Node(mNode).text().get(); }

std::string_view XmlElement::GetAttribute(std::string_view name) const {
    for (const auto& attribute : Node(mNode).attributes()) {
        if (attribute.name() == name) return attribute.value();
    }
    return {};
}

bool XmlElement::HasAttribute(std::string_view name) const {
    const auto attributes = Node(mNode).attributes();
    return std::any_of(attributes.begin(), attributes.end(), [&](auto& each) { return each.name() == name; });
}

std::vector<std::pair<std::string_view, std::string_view>> XmlElement::GetAttributes() const {
    std::vector<std::pair<std::string_view, std::string_view>> attributes;
    for (const auto& attribute : Node(mNode).attributes())
        attributes.emplace_back(attribute.name(), attribute.value());
    return attributes;
}

std::vector<XmlElement> XmlElement::GetChildren() const {
    std::vector<XmlElement> children;
    for (const auto& child : Node(mNode).children()) {
        if (child.type() == pugi::node_element) children.push_back({mDocument, child.internal_object()});
    }
    return children;
}

int XmlElement::GetLine() const { return mDocument->mContent->FindLine(Node(mNode).offset_debug()); }
