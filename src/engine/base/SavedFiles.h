#pragma once

#include <functional>
#include <string>

// Writes the files in which the program keeps its state. Of a file's writes only the newest counts: older
// ones that still wait are dropped. One that fails, as on a full disk, is repeated from time to time and at
// the end of the program.
namespace SavedFiles {

using Write = std::function<bool()>;  // answers whether all is on the disk; runs and ends on any thread

bool Save(const std::string& path, const Write& write);  // written when it returns
void SaveSoon(const std::string& path, Write write);     // off the main loop

void RepeatFailed();  // once a frame
void Finish();        // at the end, when nothing runs in the background any more

}  // namespace SavedFiles
