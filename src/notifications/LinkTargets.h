#pragma once

#include <string>
#include <string_view>

#include "data_model/Record.h"

namespace Model {
struct Book;
}
struct BookPlaylistsCacheItem;

// What the links of messages lead to. What isn't in the local database is none, and opens nothing.
namespace LinkTargets {

Record<Model::Book> GetBookFromLink(std::string_view link);
Record<BookPlaylistsCacheItem> GetPlaylistFromLink(std::string_view link, std::string_view scheme);

void Open(std::string_view link);  // tests and recordings only for a child; badges have no screen
void OpenBook(std::string_view link);
void OpenAddChild();  // its "Done" leads back to the present screen

}  // namespace LinkTargets
