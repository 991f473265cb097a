#pragma once

#include <string_view>

#include "book_runtime/document/BookDocument.h"
#include "book_runtime/document/ResourcesDocument.h"

namespace Xml {

// Of book.xml and resources.xml. Both throw a `FormatError` when the document, or one value in it, can't be
// read. What a page has beyond all reason of layers, sounds or text is logged and left out.
Book ReadBook(std::string_view document);
Resources ReadResources(std::string_view document);

}  // namespace Xml
