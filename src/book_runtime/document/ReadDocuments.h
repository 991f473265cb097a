#pragma once

#include <string>
#include <string_view>

#include "book_runtime/document/BookDocument.h"
#include "book_runtime/document/ResourcesDocument.h"

namespace Xml {

// Whether the folder has the two documents without which it is no book: book.xml and resources.xml.
bool IsBook(const std::string& folder);

// Both throw a `FormatError` when the document, or one value in it, can't be read. What a page has beyond all
// reason of layers, sounds or text is logged and left out.
Book ReadBook(std::string_view document);
Resources ReadResources(std::string_view document);

}  // namespace Xml
