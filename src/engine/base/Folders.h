#pragma once

#include <string>
#include <string_view>

// Where the program reads its assets and keeps its data.
namespace Folders {

const std::string& GetAssets();
const std::string& GetData();
void SetAssets(std::string folder);
void SetData(std::string folder);

std::string FindAsset(std::string_view path);  // "icons/star.svg" below the assets folder

}  // namespace Folders
