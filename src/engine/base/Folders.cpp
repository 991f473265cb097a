#include "base/Folders.h"

namespace {

std::string& Assets() {
    static std::string folder = "assets";
    return folder;
}

std::string& Data() {
    static std::string folder = "data";
    return folder;
}

}  // namespace

const std::string& Folders::GetAssets() { return Assets(); }
const std::string& Folders::GetData() { return Data(); }
void Folders::SetAssets(std::string folder) { Assets() = std::move(folder); }
void Folders::SetData(std::string folder) { Data() = std::move(folder); }

std::string Folders::FindAsset(std::string_view path) { return Assets() + "/" + std::string(path); }
