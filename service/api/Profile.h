#pragma once

#include "store/Store.h"

// A user as answers show it.
Json ProfileOf(Store& store, const Json& user);

// Takes over what a client may change of a user.
void ChangeProfile(Store& store, Json& user, const Json& changes);

// "adult", "parent" or "teacher"; refuses other kinds.
std::string AdultKind(const Json& user);

// Refuses names and numbers that somebody else has.
void CheckIsFree(Store& store, const Json& changes, int user = 0);

struct Tokens {
    std::string access;
    std::string refresh;
};
Tokens IssueTokens(Store& store, int user);

// The answer that signs somebody in.
Answer SignIn(Store& store, int user);
