#pragma once

#include "api/Library.h"
#include "store/Store.h"

// Takes in what one child has done, with all that follows from it: coins, badges and notifications. Clients
// send a record again when they missed the answer, so whatever comes twice counts once.
class Progress {
public:
    Progress(Store& store, const Library& library, int child)
        : mStore(store), mLibrary(library), mChild(child) {}

    void AddReading(const Json& reading);
    void AddGame(Json game);
    void ClaimPlaylist(int id);  // refuses an unknown one
    void SetGoal(int seconds);   // from today on

    Json& BookData(const std::string& book);  // made when there is none

    // Hands out a test of the library's, in place of an earlier copy. `deadline` is a day, or "" for none.
    Json& GiveTest(int id, const std::string& deadline);

private:
    void RewardBook(const std::string& id, const std::string& day, std::int64_t moment);
    void RewardStreak(const std::string& day, std::int64_t moment);
    void Award(const Json& badge, const std::string& link, const Json& message, std::int64_t moment);

    Store& mStore;
    const Library& mLibrary;
    int mChild;
};
