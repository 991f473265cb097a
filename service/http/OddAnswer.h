#pragma once

#include <string>

// A JSON answer in which some values, here and there, are of another kind than they should be, as the seed
// chooses. Ids stay: nobody can be told from an odd one.
std::string MakeOddAnswer(const std::string& answer, unsigned seed);
