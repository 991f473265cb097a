#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Where the program reads its assets and settings, and keeps its data.
namespace Folders {

const std::string& GetAssets();
const std::string& GetData();
// Those whose files override the settings among the assets, each over the ones before it.
const std::vector<std::string>& GetConfiguration();
void SetAssets(std::string folder);
void SetData(std::string folder);

// Keeps data and looks for configuration where the desktop wants them, in folders of this name. Tests and the
// driver don't, and so meet nothing of the user's.
void UseDesktopFolders(const std::string& name);

// Creates the data folder, which no other user of the machine may enter, and keeps every other run of the
// program out of it until this one ends, however that happens. Waits a moment for a run that is just ending;
// false when one goes on.
bool ClaimData();

// The assets and helper programs stand there, in a build folder as in an installation.
std::string FindBesideProgram(std::string_view name);

// Every asset is reached through these two, by its path below the assets folder: "icons/star.svg".
std::string FindAsset(std::string_view path);
std::optional<std::string> ReadAsset(std::string_view path);

}  // namespace Folders
