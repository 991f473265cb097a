#include "book_runtime/document/ReadDocuments.h"

#include "base/XmlRecords.h"

namespace {

constexpr std::string_view attributeElement = "Variable";

}  // namespace

Xml::Book Xml::ReadBook(std::string_view text) {
    return XmlRecords::Read<Book>(text, "book", attributeElement);
}

Xml::Resources Xml::ReadResources(std::string_view text) {
    return XmlRecords::Read<Resources>(text, "resources", attributeElement);
}
