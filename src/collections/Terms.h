#pragma once

#include <string>
#include <vector>

// Lists of term ids, as books and children carry them.
namespace Terms {

using Ids = std::vector<std::string>;

bool Holds(const Ids& terms, const std::string& id);  // never the empty id, which stands for no term
bool HoldsAny(const Ids& terms, const Ids& wanted);

// The tags that the server's configuration gives a meaning; "" where it names none.
std::string GetNewTag();
std::string GetPopularTag();
std::string GetFeaturedTag();

}  // namespace Terms
