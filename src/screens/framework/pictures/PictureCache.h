#pragma once

#include <string>

// A folder of downloaded pictures in the data folder. Its files never expire.
class PictureCache {
public:
    explicit constexpr PictureCache(const char* folderName) : mFolderName(folderName) {}

    std::string GetFolder() const;
    std::string GetFile(const std::string& url) const;  // the same for every spelling of an address

    // MD5 in upper-case hexadecimal digits.
    static std::string CreateMD5(const std::string& text);

private:
    const char* mFolderName;
};
