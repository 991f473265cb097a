/*
 * Keeps the service's data in memory as JSON, the common lists in mCommon and those of single
 * users in mKept, and writes both to one file. Changes reach the file only through Save. No method
 * here calls it or takes a lock, so callers see to both.
 */
#include "store/Store.h"

#include <strings.h>

#include <fstream>

#include "store/Secrets.h"

namespace {

// Addresses, names and codes are typed in capitals or small letters, as it comes.
bool IsSame(const Json& known, const Json& typed) {
    if (!known.is_string() || !typed.is_string()) return false;
    return strcasecmp(known.get_ref<const std::string&>().c_str(),
                      typed.get_ref<const std::string&>().c_str()) == 0;
}

}  // namespace

Store::Store(std::filesystem::path file, const Json& people) : mFile(std::move(file)) {
    std::ifstream stream(mFile);
    mCommon = (stream ? Json::parse(stream) : people).get<Lists>();
    // In the file the users' lists sit under "kept"; here they move to mKept, and Save puts them
    // back.
    for (const auto& [user, lists] : mCommon["kept"].items()) mKept[user] = lists.get<Lists>();
    mCommon.erase("kept");
    // Passwords from an existing file are sealed already, and sealing them again would keep their
    // users out. Only the people of a new file go on from here.
    if (stream.is_open()) return;
    for (auto& [id, user] : Users().items()) {
        user["id"] = std::stoi(id);
        user.erase("as");
        if (!user.contains("password")) continue;
        user["password"] =
            Secrets::SealPublished(Secrets::PasswordDigest(user["password"].get<std::string>()));
    }
}

// The reference points into the users' JSON object, so don't hold it while users are added or
// removed.
Json& Store::User(int id) {
    const auto user = Users().find(std::to_string(id));
    if (user == Users().end()) throw Refusal(404, "no such user");
    return *user;
}

int Store::FindUser(const std::string& member, const Json& value) {
    for (const auto& [id, user] : Users().items()) {
        if (user.contains(member) && IsSame(user[member], value)) return user["id"];
    }
    return 0;
}

int Store::AddUser(Json user) {
    const int id = NewId();
    user["id"] = id;
    Users()[std::to_string(id)] = std::move(user);
    return id;
}

void Store::RemoveUser(int id) {
    // ChildrenOf returns copies, so the recursion may erase users during the loop. It lists a
    // teacher's pupils too, and those stay.
    for (const Json& child : ChildrenOf(id)) {
        if (child.value("parent", 0) == id) RemoveUser(child["id"]);
    }
    Users().erase(std::to_string(id));
    mKept.erase(std::to_string(id));
    Json& tokens = Common("tokens");
    // Runs backwards, as erasing a token moves the later ones down by one.
    for (std::size_t i = tokens.size(); i-- > 0;) {
        if (tokens[i]["user"] == id) tokens.erase(i);
    }
}

Json Store::ChildrenOf(int id) {
    Json children = Json::array();
    for (const auto& [name, user] : Users().items()) {
        if (user["id"] != id && IsInCareOf(user["id"], id)) children.push_back(user);
    }
    return children;
}

bool Store::IsInCareOf(int child, int account) {
    const auto user = Users().find(std::to_string(child));
    // A missing parent or teacher counts as 0 below, so account 0 would otherwise have everybody
    // without one in its care.
    if (account == 0 || user == Users().end()) return false;
    return child == account || user->value("parent", 0) == account || user->value("teacher", 0) == account;
}

// The counter only goes up, so the id of a removed user isn't given out again.
int Store::NewId() {
    const int id = Common("nextId");
    Common("nextId") = id + 1;
    return id;
}

void Store::Save() const {
    const std::filesystem::path written = mFile.string() + ".new";
    Json data = mCommon;
    data["kept"] = mKept;
    std::ofstream stream(written);
    stream << data << std::flush;
    // The flush brings write errors out before the rename, so a failed write leaves the old file
    // as it was.
    if (!stream) throw std::runtime_error(written.string() + " can't be written");
    std::filesystem::rename(written, mFile);
}
