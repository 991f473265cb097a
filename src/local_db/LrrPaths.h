#pragma once

#include <string>

// Where book archives are kept on this device, and how their files are named.
namespace LrrPaths {

std::string PathBase();  // the folder

// "123" for ".../123_4_book.lrr", the fourth version of that book.
std::string GetBookId(const std::string& filePath);

}  // namespace LrrPaths
