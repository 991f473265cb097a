#pragma once

#include "data_model/DatabaseItem.h"

namespace Model {

// Playlists that a child has read, whose badges are to be granted.
struct ClaimPlaylistData {
    struct Playlist {
        Text id;
        std::vector<std::string> bookIds;  // those that were read

        void Describe(Fields& f) { f("id", id)("bookIds", bookIds); }
    };

    std::vector<Playlist> playlists;

    void Describe(Fields& f) { f("playlists", playlists); }
};

}  // namespace Model
