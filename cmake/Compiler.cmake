set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers -fdiagnostics-color=always)
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
# GCC 12 warns of overlaps and overflows inside std::string where there are none.
add_compile_options(-Wno-restrict -Wno-stringop-overflow -Wno-array-bounds)
add_link_options(-fuse-ld=mold)

if(SANITIZE)
    # Line tables alone keep objects small; -O1 keeps the tests quick.
    set(CMAKE_CXX_FLAGS_DEBUG "-O1 -g1")
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
    add_link_options(-no-pie)  # every check has a global; relocating them would take half of the start of a test
    add_compile_options(-Wno-maybe-uninitialized)  # the instrumented code of std::variant misleads GCC
else()
    set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
    add_compile_options(-Wno-use-after-free)  # GCC 12 can't follow the count of a `Ref`
endif()

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE})
endif()

# One precompiled header of standard headers for all targets. ccache takes its checksum from the file
# beside it, since the compiler writes a different one each time.
function(share_precompiled_header target)
    if(target STREQUAL "engine")
        target_precompile_headers(engine PRIVATE ${CMAKE_SOURCE_DIR}/cmake/Precompiled.h)
        file(SHA256 ${CMAKE_SOURCE_DIR}/cmake/Precompiled.h checksum)
        file(WRITE ${CMAKE_BINARY_DIR}/CMakeFiles/engine.dir/cmake_pch.hxx.gch.sum
             "${checksum} ${CMAKE_CXX_COMPILER_VERSION} ${CMAKE_BUILD_TYPE} ${SANITIZE}")
    else()
        target_precompile_headers(${target} REUSE_FROM engine)
    endif()
endfunction()

# Compiles the sources below each folder of the second level (src/games/maze, tests/api/account) as one unit, since
# most of a source's time goes into templates that its neighbours use too. So names that are private to a file must
# differ from those of its neighbours.
function(compile_by_folder target)
    if(NOT COMPILE_BY_FOLDER)
        return()
    endif()
    set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
    target_compile_options(${target} PRIVATE -Wno-subobject-linkage)  # GCC takes an included source for a header
    foreach(source ${ARGN})
        cmake_path(GET source PARENT_PATH folder)
        cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR})
        string(REGEX MATCH "^(src/)?[^/]+(/[^/]+)?" unit ${folder})
        string(REPLACE "/" "_" unit ${unit})
        set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${unit})
    endforeach()
endfunction()
