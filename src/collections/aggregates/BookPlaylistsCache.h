#pragma once

#include "collections/aggregates/BookCollection.h"

namespace Model {
struct Child;
}

struct BookPlaylistsCacheItem : BookCollection {
    Record<Model::ImageUrl> featuredTopImageUrls;
    bool compTestGeneration = false;  // a test stands at its end
    std::string badgeId;
    bool assigned = false;                    // to the active child
    std::optional<DateTime> assignedExpDate;  // the nearest of its assignments
};

// The playlists that are allowed here and have at least one book to show, as the last `Update` found them.
namespace BookPlaylistsCache {

inline bool checkForNewClaims = false;  // set when a book was read to its end
inline std::optional<std::string> LastCheckedForUser;

void Update();  // ends with `CheckForNewClaims`

const Records<BookPlaylistsCacheItem>& GetItems();
Record<BookPlaylistsCacheItem> Find(const std::string& id);

// Whether the child has read the book to its end, also by readings that the server has not counted yet.
bool IsRead(const std::string& bookId, const Model::Child& child);

// Asks the server for the badges of the playlists that the active child has finished: once for each child,
// for those that newer data tells of, and for all again after `checkForNewClaims` was set. A badge counts as
// won when the server's statistics say so.
void CheckForNewClaims();

}  // namespace BookPlaylistsCache
