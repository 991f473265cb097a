#pragma once

#include <filesystem>

#include "http/Call.h"

// All that the service was told, in one file. A new file begins with the people of the demo.
class Store {
public:
    Store(std::filesystem::path file, const Json& people);

    Json& Users() { return Common("users"); }                    // by id
    Json& User(int id);                                          // refuses ids of nobody
    int FindUser(const std::string& member, const Json& value);  // 0 for none
    int AddUser(Json user);
    void RemoveUser(int id);  // with all that is kept of the user and its children

    Json ChildrenOf(int id);
    bool IsInCareOf(int child, int account);  // the child itself, its parent or its teacher

    // What is kept of one user: "readings", "books", "notifications" and so on.
    Json& Of(int user, const std::string& list) { return mKept[std::to_string(user)][list]; }
    Json& Common(const std::string& name) { return mCommon[name]; }

    int NewId();
    void Save() const;

private:
    // Not JSON objects, whose members move when another is added: callers hold several at once.
    using Lists = std::map<std::string, Json>;

    std::filesystem::path mFile;
    Lists mCommon;
    std::map<std::string, Lists> mKept;  // by user
};
