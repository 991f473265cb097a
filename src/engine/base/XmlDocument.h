#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// A read-only look at one element of a document; valid as long as the document.
class XmlElement {
public:
    using Attribute = std::pair<std::string_view, std::string_view>;

    std::string_view GetName() const;
    std::string_view GetText() const;
    std::string_view GetAttribute(std::string_view name) const;  // empty when absent
    bool HasAttribute(std::string_view name) const;
    std::span<const Attribute> GetAttributes() const;  // valid until the document is changed
    std::vector<XmlElement> GetChildren() const;
    int GetLine() const;

private:
    friend class XmlDocument;
    XmlElement(const class XmlDocument* document, std::size_t index) : mDocument(document), mIndex(index) {}

    const XmlDocument* mDocument;
    std::size_t mIndex;
};

class XmlDocument {
public:
    // Takes UTF-8. Throws a `FormatError` that names the line when the text is not well-formed.
    explicit XmlDocument(std::string_view text);
    XmlDocument(const XmlDocument& other);  // much quicker than parsing again
    ~XmlDocument();

    XmlElement GetRoot() const;

    // The other elements keep their lines.
    void SetAttribute(const XmlElement& element, const std::string& name, const std::string& value);
    void RemoveAttribute(const XmlElement& element, const std::string& name);
    void Remove(const XmlElement& element);

private:
    friend class XmlElement;
    struct Content;
    std::unique_ptr<Content> mContent;
};
