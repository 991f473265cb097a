#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

// Book archives (".lrr"): one gzip stream of entries, each a path and a file's data.
//
//   4 bytes  length of the path in UTF-16 units     all numbers are signed and little-endian
//   ...      the path below the packed folder, in UTF-16
//   4 bytes  length of the data
//   ...      the data
//
// Both operations work on the caller's thread, whichever that is, and throw a `std::runtime_error` when they
// fail: a `FormatError` when the archive is damaged. The callbacks are optional.
namespace LirroCompresser {

using ProgressDelegate = std::function<void(const std::string& relativePath)>;  // once for each entry
using FinishedDelegate = std::function<void()>;

void CompressDirectory(const std::string& folder, const std::string& archive,
                       const ProgressDelegate& progress = {}, const FinishedDelegate& finished = {});

// Holds only a small piece of a file in memory, and writes nothing outside the folder. Files that were whole
// before a failure stay. `room` is the most bytes that it may write; without one, what the disk has free.
void DecompressToDirectory(const std::string& archive, const std::string& folder,
                           const ProgressDelegate& progress = {}, const FinishedDelegate& finished = {},
                           std::optional<std::int64_t> room = {});

}  // namespace LirroCompresser
