#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Ref.h"
#include "draw/Texture.h"

// PNG, JPEG, WebP and SVG files of our own into textures. For all others there is `OutsidePictures`.
namespace Pictures {

// Decoded off the main loop and answered once on it at the start of a later frame; nothing, and a log line
// with the path, when it can't be read. An SVG is drawn at `width` pixels, or at its own size for 0.
void Load(const Subscriber& owner, std::string path, std::function<void(std::shared_ptr<Texture>)> answer,
          int width = 0);

// At once. For small pictures and worker threads.
std::shared_ptr<Texture> Read(const std::string& path, int width = 0);

bool WritePng(const Texture& texture, const std::string& path);
// Off the main loop, as JPEG when the path ends with ".jpg", else as PNG; answered once with whether it went
// well.
void Save(const Subscriber& owner, std::shared_ptr<Texture> texture, std::string path,
          std::function<void(bool)> answer);

}  // namespace Pictures
