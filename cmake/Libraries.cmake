find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(ENGINE_LIBRARIES REQUIRED IMPORTED_TARGET
    sdl2 SDL2_image freetype2 harfbuzz icu-i18n icu-uc libcurl openssl zlib sndfile
    libavutil libswscale libpcre2-8 pugixml x11)
pkg_check_modules(CODECS REQUIRED libavformat libavcodec)  # only their headers: see media/Codecs.h
pkg_check_modules(GIO REQUIRED gio-2.0 gio-unix-2.0)
find_library(MUPARSER_LIBRARY muparser REQUIRED)

add_library(engine_libraries INTERFACE)
target_link_libraries(engine_libraries INTERFACE PkgConfig::ENGINE_LIBRARIES ${GIO_LINK_LIBRARIES} Threads::Threads)
