#pragma once

#include <string>
#include <string_view>

class Member;

// A described field as scripts read and compare it: in the form that scene files use.
std::string ToText(const Member& member);

// Numbers, also those of vectors and colours, match within 0.01.
bool IsSameText(std::string_view actual, std::string_view expected);
