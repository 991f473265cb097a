#include "base/Folders.h"

#include <cstdlib>
#include <filesystem>
#include <sstream>

#include "base/Files.h"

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
    return value && *value ? value : fallback;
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
        if (!folder.empty()) folders.insert(folders.begin(), folder + "/" + name);
    }
}

std::string Folders::FindBesideProgram(std::string_view name) {
    std::error_code ignored;
    return std::filesystem::read_symlink("/proc/self/exe", ignored).replace_filename(name);
}

std::string Folders::FindAsset(std::string_view path) { return Assets() + "/" + std::string(path); }
std::optional<std::string> Folders::ReadAsset(std::string_view path) { return Files::Read(FindAsset(path)); }
