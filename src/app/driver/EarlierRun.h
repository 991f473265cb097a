#pragma once

#include <string>

#include "data_model/Lang.h"

// Leaves the data folder as an earlier run of the program would have. That run is a process of its own, so
// this one finds nothing but files; it must not have started a thread yet. Throws when the run fails.
namespace EarlierRun {

// Consents, chooses the language, signs in and fetches all tables. Does nothing where somebody is signed in.
void SignIn(const std::string& userName, const std::string& password, Translations::Lang language);

void SetLanguage(Translations::Lang language);

}  // namespace EarlierRun
