#include "local_db/core/TableFiles.h"

#include "base/SavedFiles.h"
#include "local_db/core/LocalFileLoader.h"

namespace {

SavedFiles::Write MakeWrite(const std::string& path, TableFiles::MakeText makeText) {
    return [path, makeText = std::move(makeText)] { return LocalFileLoader::SaveData(path, makeText()); };
}

}  // namespace

bool TableFiles::Save(const std::string& path, MakeText makeText) {
    return SavedFiles::Save(path, MakeWrite(path, std::move(makeText)));
}

void TableFiles::SaveSoon(const std::string& path, MakeText makeText) {
    SavedFiles::SaveSoon(path, MakeWrite(path, std::move(makeText)));
}
