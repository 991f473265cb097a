#pragma once

extern const char* const programVersion;  // as CMakeLists.txt states it
