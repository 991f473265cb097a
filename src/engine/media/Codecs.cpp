/*
 * Fills one shared table of FFmpeg functions on first use, each looked up by name in libavformat
 * and the libraries it depends on.
 */
#include "media/Codecs.h"

#include <dlfcn.h>

#include <stdexcept>

void* Codecs::Find(const char* name) {
    static void* const library = dlopen("libavformat.so." AV_STRINGIFY(LIBAVFORMAT_VERSION_MAJOR), RTLD_LAZY);
    void* function = library ? dlsym(library, name) : nullptr;
    if (!function) throw std::runtime_error("FFmpeg is not installed");
    return function;
}

const Codecs& GetCodecs() {
    static const Codecs codecs;
    return codecs;
}
