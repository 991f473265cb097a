/*
 * Turns the XML of a book or of its resources into records, within limits on size. A document is
 * first decoded to one text, whose tags are counted before any record is made; too many give a
 * `FormatError`. A book that passes is then cut down page by page, which logs a warning and drops
 * the excess instead of failing. Resources get only the first check.
 */
#include "book_runtime/document/ReadDocuments.h"

#include "base/Files.h"
#include "base/Logging.h"
#include "base/XmlEncoding.h"
#include "base/XmlRecords.h"

namespace {

constexpr std::string_view attributeElement = "Variable";

// All far above what any honest book has.
constexpr std::size_t mostTags = 1'000'000;
constexpr std::size_t mostPages = 5000;
constexpr std::size_t mostOfAKindOnAPage = 1000;
constexpr std::size_t mostTextOnAPage = 100'000;  // bytes

// Moves on by one byte after a find, so overlapping matches count too.
std::size_t Count(std::string_view text, std::string_view wanted) {
    std::size_t count = 0;
    for (std::size_t at = 0; (at = text.find(wanted, at)) != std::string_view::npos; ++at) ++count;
    return count;
}

// A few bytes of a document can become a thousand in memory.
std::string Decode(std::string_view document) {
    std::string text = DecodeXml(document);
    // "<page" also matches longer tags that begin so: "<pages><page>" counts as 2.
    if (Count(text, "<") > mostTags || Count(text, "<page") > mostPages)
        throw FormatError("too large a document");
    return text;
}

template <class Record>
void CutDown(Xml::ListOf<Record>& list, const std::string& kind) {
    if (list.size() <= mostOfAKindOnAPage) return;
    LogWarning("A page has too many " + kind + "; some are left out");
    // Keeps the first 1000 in document order.
    list.resize(mostOfAKindOnAPage);
}

void CutDown(Xml::Page& page) {
    CutDown(page.layers, "layers");
    CutDown(page.effects, "sounds");
    CutDown(page.tracks, "timelines");
    // The layers of a page share this budget in their order. With texts of 60,000, 50,000 and
    // 30,000 bytes the first leaves 40,000, the second is cleared, and the third still fits and
    // leaves 10,000.
    std::size_t left = mostTextOnAPage;
    for (const auto& layer : page.layers) {
        Xml::Variable* text = Xml::FindVariable(layer->variables, Xml::VariableType::Text);
        if (!text) continue;
        if (text->value.size() > left) {
            LogWarning("A page has too much text; that of " + layer->name + " is left out");
            text->value.clear();
        }
        // A cleared text counts as 0 and any other fits, so this can't wrap below zero.
        left -= text->value.size();
    }
}

}  // namespace

bool Xml::IsBook(const std::string& folder) {
    return Files::Exists(folder + "/book.xml") && Files::Exists(folder + "/resources.xml");
}

Xml::Book Xml::ReadBook(std::string_view document) {
    auto book = XmlRecords::Read<Book>(Decode(document), "book", attributeElement);
    for (const auto& page : book.pages) CutDown(*page);
    return book;
}

Xml::Resources Xml::ReadResources(std::string_view document) {
    return XmlRecords::Read<Resources>(Decode(document), "resources", attributeElement);
}
