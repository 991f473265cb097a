#pragma once

#include <functional>
#include <string>

#include "base/Fields.h"
#include "data_model/ErrorCode.h"

namespace MediaUploadEndpoint {

// What the answer holds.
struct MediaResponse {
    struct Urls {
        std::string original;
        std::string optimized;

        void Describe(Fields& f) { f("original", original)("optimized", optimized); }
    };

    std::string path;  // the recording's name from then on
    Urls urls;

    void Describe(Fields& f) { f("path", path)("urls", urls); }
};

// Sends a recording, as the bytes of a WAV file.
void SendMedia(const std::string& mediaFile, const std::function<void(const std::string& answer)>& callback,
               const ErrorMessage& errorCallback);

}  // namespace MediaUploadEndpoint
