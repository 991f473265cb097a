#pragma once

#include <functional>
#include <string>

// The desktop's dialog that asks where a file is to be saved.
namespace SaveDialog {

struct Request {
    std::string title;
    std::string button;
    std::string fileName;  // that is proposed
    std::string pattern;   // of the files that are shown: "*.json"
};

// Answers once, with the path, or with "" when nothing was chosen or the desktop has no such dialog.
void Show(const Request& request, std::function<void(const std::string& path)> answer);

}  // namespace SaveDialog
