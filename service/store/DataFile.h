#pragma once

#include <filesystem>

#include "http/Call.h"

// A JSON file of service/data. "{today-2}" in a text becomes that day, so the people of the demo have always
// been here yesterday.
Json ReadDataFile(const std::filesystem::path& file);

// Of every {"en": ..., "cn": ...} in a value, the one in that language.
Json Translate(const Json& value, const std::string& locale);
