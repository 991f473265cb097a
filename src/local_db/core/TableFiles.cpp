#include "local_db/core/TableFiles.h"

#include <atomic>
#include <map>
#include <mutex>

#include "base/Background.h"
#include "local_db/core/LocalFileLoader.h"

namespace {

struct File {
    std::mutex writing;
    std::atomic<int> newest = 0;  // number of the latest text
};

File& GetFile(const std::string& path) {
    static std::map<std::string, File> files;
    return files[path];
}

bool Write(File& file, int number, const std::string& path, const TableFiles::MakeText& makeText) {
    const std::lock_guard lock(file.writing);
    return number != file.newest || LocalFileLoader::SaveData(path, makeText());
}

}  // namespace

bool TableFiles::Save(const std::string& path, const MakeText& makeText) {
    File& file = GetFile(path);
    return Write(file, ++file.newest, path, makeText);
}

void TableFiles::SaveSoon(const std::string& path, MakeText makeText) {
    static const Subscriber owner;
    File& file = GetFile(path);
    Background::Run(
        owner,
        [&file, number = ++file.newest, path, makeText = std::move(makeText)] {
            Write(file, number, path, makeText);
        },
        [] {});
}
