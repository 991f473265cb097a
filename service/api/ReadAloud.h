#pragma once

#include <filesystem>
#include <string>

// A narration as a WAV file, a little higher and quicker: it stands in for a child reading the page.
std::string ReadAloud(const std::filesystem::path& narration);
