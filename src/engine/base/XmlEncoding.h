#pragma once

#include <string>
#include <string_view>

// The document as UTF-8, read in the encoding that its byte-order mark or its declaration names. One that
// nobody knows counts as UTF-8.
std::string DecodeXml(std::string_view document);
