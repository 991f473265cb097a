/*
 * Holds the folders for assets, data and configuration in statics that the getters expose by
 * reference and the setters replace. The data folder has to be chosen before it is claimed, since
 * claiming creates, restricts and locks whichever one is set at that moment. Assets are found by
 * joining their path to the assets folder and read through `Files`.
 */
#include "base/Folders.h"

#include <fcntl.h>
#include <sys/file.h>

#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <sstream>
#include <thread>

#include "base/Files.h"
#include "base/Logging.h"

namespace {

std::string& Assets() {
    static std::string folder = "assets";
    return folder;
}

std::string& Data() {
    static std::string folder = "data";
    return folder;
}

std::vector<std::string>& ConfigurationFolders() {
    static std::vector<std::string> folders;
    return folders;
}

std::string GetEnvironmentOr(const char* variable, const std::string& fallback) {
    const char* value = std::getenv(variable);
    // A variable that is set but empty counts as missing.
    return value && *value ? value : fallback;
}

// The system frees the lock with the process, so the file is neither closed nor removed.
bool Lock(const std::string& path) {
    using namespace std::chrono_literals;
    const int file = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    const auto end = std::chrono::steady_clock::now() + 3s;
    // The lock is asked for without blocking, about every 50 ms, so that the wait can end after 3
    // seconds.
    while (file < 0 || ::flock(file, LOCK_EX | LOCK_NB) != 0) {
        // Only EWOULDBLOCK means that another run holds the lock. Other errors won't pass by
        // waiting, so they end the loop at once.
        if (file < 0 || errno != EWOULDBLOCK) {
            // Some network drives know no locks; the program is worth more than its protection.
            LogWarning("Can't lock " + path + ": " + std::strerror(errno));
            return true;
        }
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(50ms);
    }
    return true;
}

}  // namespace

const std::string& Folders::GetAssets() { return Assets(); }
const std::string& Folders::GetData() { return Data(); }
const std::vector<std::string>& Folders::GetConfiguration() { return ConfigurationFolders(); }
void Folders::SetAssets(std::string folder) { Assets() = std::move(folder); }
void Folders::SetData(std::string folder) { Data() = std::move(folder); }

void Folders::UseDesktopFolders(const std::string& name) {
    const std::string home = GetEnvironmentOr("HOME", ".");
    Data() = GetEnvironmentOr("XDG_DATA_HOME", home + "/.local/share") + "/" + name;

    auto& folders = ConfigurationFolders();
    folders = {GetEnvironmentOr("XDG_CONFIG_HOME", home + "/.config") + "/" + name};
    std::istringstream system(GetEnvironmentOr("XDG_CONFIG_DIRS", "/etc/xdg"));
    for (std::string folder; std::getline(system, folder, ':');) {
        // Later folders override earlier ones, but the variable names the most important first, so
        // each goes to the front. "/a:/b" gives /b, /a and then the user's folder, which wins over
        // both.
        if (!folder.empty()) folders.insert(folders.begin(), folder + "/" + name);
    }
}

bool Folders::ClaimData() {
    // The folder must exist before its permissions can be set and the lock file created in it.
    Files::CreateFolder(Data());
    std::error_code error;
    std::filesystem::permissions(Data(), std::filesystem::perms::owner_all, error);
    if (error) LogWarning("Other users may read " + Data() + ": " + error.message());
    return Lock(Data() + "/lock");
}

std::string Folders::FindBesideProgram(std::string_view name) {
    std::error_code ignored;
    return std::filesystem::read_symlink("/proc/self/exe", ignored).replace_filename(name);
}

std::string Folders::FindAsset(std::string_view path) { return Assets() + "/" + std::string(path); }
std::optional<std::string> Folders::ReadAsset(std::string_view path) { return Files::Read(FindAsset(path)); }
