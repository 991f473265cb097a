#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Ref.h"
#include "draw/Texture.h"

// Pictures that we didn't make: those of books and from the network. PNG, JPEG and WebP; never SVG, where a
// few bytes can ask for endless work. They count against `MediaMemory`: as that runs short they are scaled
// down, and at last left out.
namespace OutsidePictures {

// At once, for worker threads. Nothing, and a log line with the path, when it can't be read. A picture that
// is larger than it needs to be to cover `shown` pixels is scaled down to that.
std::shared_ptr<Texture> Read(const std::string& path, Vec2 shown = {});

// The same off the main loop, answered once on it at the start of a later frame.
void Load(const Subscriber& owner, std::string path, std::function<void(std::shared_ptr<Texture>)> answer,
          Vec2 shown = {});

// The same for callers who expect memory to be freed soon: where a picture would have to be scaled down or
// left out, they get nothing, and nothing is logged.
void LoadWhole(const Subscriber& owner, std::string path,
               std::function<void(std::shared_ptr<Texture>)> answer);

// From now on a large picture is not decoded, and a small grey one stands for it: for long runs that nobody
// looks at.
void SkipLarge();

}  // namespace OutsidePictures
