#pragma once

#include <string>

// A new folder that only this user may enter, removed with all that it holds when this object goes.
class TemporaryFolder {
public:
    explicit TemporaryFolder(const std::string& name);  // with which the folder's name begins
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;

    const std::string& GetPath() const { return mPath; }

private:
    std::string mPath;
};
