#pragma once

#include <string>
#include <string_view>

// The document as UTF-8, read in the encoding that its byte-order mark or its declaration names, or as UTF-8
// when that encoding is unknown.
std::string DecodeXml(std::string_view document);
