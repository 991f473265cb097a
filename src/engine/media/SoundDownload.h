#pragma once

#include <functional>
#include <memory>
#include <string>

class AudioClip;
class HttpExchange;
class Subscriber;

namespace SoundDownload {

// Fetches a sound over http or https and decodes it. Answered once in a later frame, unless `owner` is gone
// by then; with nothing, and a log line, when it fails. The exchange tells how far the download is.
std::shared_ptr<HttpExchange> Start(const Subscriber& owner, const std::string& address,
                                    std::function<void(std::shared_ptr<AudioClip>)> answer);

}  // namespace SoundDownload
