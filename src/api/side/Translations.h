#pragma once

#include "base/OrderedMap.h"
#include "data_model/Lang.h"

namespace Translations {

// The texts that come with the program: text id, language, text.
using Table = OrderedMap<std::string, OrderedMap<Lang, std::string>>;

// Read from the files of all areas when it is first asked for. A file that isn't such a table is logged and
// left out.
const Table& translations();

void DebugLocalizations();  // logs the Chinese texts, to be pasted into a table

}  // namespace Translations
