/*
 * Holds the program's version as one constant for all includers.
 */
#pragma once

inline constexpr const char* programVersion = "1.0";
