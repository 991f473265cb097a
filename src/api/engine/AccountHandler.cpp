/*
 * Keeps the signed-in account, its tokens and the ids of its children, and decides which answers
 * may change them. An Answering object sets flags for as long as an answer is handled, and the
 * functions that take over answers consult them before they touch the shared state. SetApiAccount
 * reads and checks an account, stores it, and for adults and teachers who didn't just register
 * goes on to FetchChildren, whose answer ends in SetChildren. The state is plain variables without
 * a lock, so everything here belongs on one thread.
 */
#include "api/engine/AccountHandler.h"

#include "api/engine/APIRequestHandler.h"
#include "api/engine/ReadAnswer.h"
#include "base/Guard.h"
#include "base/Unicode.h"
#include "data_model/users/Teacher.h"

namespace {

using namespace AccountHandler;
using Ids = std::vector<std::string>;

Model::Text accessToken;
Model::Text refreshToken;
Model::Text accountId;           // whose tokens these are
Model::Text toldId;              // whom the last answer was about
Record<Model::User> apiAccount;  // once the server has told it
Ids children;

std::int64_t session = 0;
std::int64_t lastSignOut = 0;  // the first session after it
bool isOutdated = false;       // of the answer being handled
bool isSignIn = false;
int lastStatus = 0;  // of HTTP, of the same answer

template <class Kind>
std::shared_ptr<Model::User> ReadAs(const std::string& answer) {
    return ReadAnswer::AsUser<Kind>(answer);
}

struct Kind {
    std::string_view type;  // of the server, in any case
    const char* name;
    std::shared_ptr<Model::User> (*read)(const std::string& answer);
};
// The types must be in lower case, since FindKind lowers the server's text before it compares.
// "parent" and "adult" both lead to an Adult.
constexpr Kind kinds[] = {
    {"child", "Child", ReadAs<Model::Child>},
    {"adult", "Adult", ReadAs<Model::Adult>},
    {"parent", "Adult", ReadAs<Model::Adult>},
    {"teacher", "Teacher", ReadAs<Model::Teacher>},
};

const Kind* FindKind(const Model::Text& type) {
    // A missing type becomes an empty text, which matches no entry and so gives null.
    const std::string wanted = Unicode::ToLower(type.value_or(""));
    const auto* kind =
        std::find_if(std::begin(kinds), std::end(kinds), [&](const Kind& one) { return one.type == wanted; });
    return kind == std::end(kinds) ? nullptr : kind;
}

struct AccountHead {
    Model::Text type;
    Model::Text accessToken;
    void Describe(Fields& f) { f("type", type)("accessToken", accessToken); }
};

// A cache on the way may answer with the record of somebody else. Twice in a row, it is the account's new id.
void RefuseOther(const Model::User& account) {
    // The id is remembered even when the answer is then refused. With "7" signed in, a first
    // answer about "9" throws and a second one passes, but an answer about "7" in between starts
    // the count again. While no account id is known, whatever id comes is accepted.
    const bool isRepeated = std::exchange(toldId, account.id) == account.id;
    if (accountId && accountId != account.id && !isRepeated)
        throw FormatError("the answer is about somebody else");
}

// Figures stay on the day of the clock here when they arrive, wherever the child flies.
void NoteDay(Model::Child& child) {
    if (!child.statistics) return;
    // The date is changed in a copy, so whoever else holds the old statistics doesn't see them
    // change.
    const auto noted = std::make_shared<Model::UserStatistic>(*child.statistics);
    noted->date = noted->date.ToLocal();
    child.statistics = noted;
}

// Only a whole list says that a child was removed: the missing one may be the one that can't be read.
void RefuseGaps(const std::vector<Model::Child>& list, const std::string& answer) {
    // Compares the children that could be read with the raw entries of the answer. If 2 of 3
    // entries can be read, the list passes as long as the known children are among those 2;
    // otherwise it throws, and the stored ids stay.
    const bool isWhole = list.size() == ForeignJson::Read<std::vector<JsonText>>(answer).size();
    const bool hasAll = std::ranges::all_of(children, [&](const std::string& id) {
        return std::ranges::find(list, id, &Model::Child::GetId) != list.end();
    });
    if (!isWhole && !hasAll) throw FormatError("a child can't be read");
}

// Keeps the first of equal ids and their order, so the account comes last unless its id is already
// in the list.
Ids WithAccount(Ids ids) {
    if (apiAccount) ids.push_back(apiAccount->GetId());
    Ids unique;
    for (std::string& id : ids) {
        if (std::find(unique.begin(), unique.end(), id) == unique.end()) unique.push_back(std::move(id));
    }
    return unique;
}

}  // namespace

namespace AccountHandler {

const Model::Text& GetAccessToken() { return accessToken; }
const Model::Text& GetRefreshToken() { return refreshToken; }

void SetTokens(Model::Text access, Model::Text refresh) {
    accessToken = std::move(access);
    refreshToken = std::move(refresh);
}

Record<Model::User> GetApiAccount() { return apiAccount; }
Model::Text GetApiAccountId() { return apiAccount ? apiAccount->id : std::nullopt; }

std::vector<std::string> GetChildrenIds() {
    // SetApiAccount leaves the list empty for a child account, so the answer has to come from the
    // account itself.
    if (dynamic_cast<const Model::Child*>(apiAccount.get())) return {apiAccount->GetId()};
    return children;
}

std::vector<std::string> GetApiAccountAndChildrenIds() { return apiAccount ? WithAccount(children) : Ids(); }

std::vector<std::string> GetBlackListUserIds() {
    const bool isTeacher = dynamic_cast<const Model::Teacher*>(apiAccount.get());
    // A cast to Adult also succeeds for classes derived from it, so teachers are ruled out
    // separately.
    const bool isParent = dynamic_cast<const Model::Adult*>(apiAccount.get()) && !isTeacher;
    return isParent ? children : GetApiAccountAndChildrenIds();
}

void SetStored(Model::Text id, std::vector<std::string> childrenIds) {
    accountId = std::move(id);
    children = std::move(childrenIds);
}

void LogOut() {
    // Raising both numbers makes answers to requests sent before this point late, those of
    // sign-ins included.
    lastSignOut = ++session;
    SetTokens({}, {});
    accountId.reset();
    toldId.reset();
    apiAccount.reset();
    children.clear();
}

void TakeTokens(Model::Text access, Model::Text refresh) {
    if (!isOutdated) SetTokens(std::move(access), std::move(refresh));
}

void AddChild(const Model::Child& child) {
    if (!isOutdated) children.push_back(child.GetId());
}

void SetApiAccount(AccountCallback callback, const ErrorMessage& errorCallback, const std::string& answer,
                   bool isRegistration) {
    const auto head = ForeignJson::Read<AccountHead>(answer);
    const Kind* kind = FindKind(head.type);
    if (!kind) return errorCallback("Wrong type or Type = null", Model::ErrorCode::Exception);

    const auto account = kind->read(answer);
    account->type = kind->name;
    // With nobody signed in, the caller gets the account just read, though it isn't stored. The
    // empty second argument means that the children are unknown, not that there are none.
    if (isOutdated) return callback(apiAccount ? apiAccount : account, {});
    // Sign-ins and registrations may bring in another account, so they skip the check. It has to
    // come before the changes below, because it throws.
    if (!isSignIn && !isRegistration) RefuseOther(*account);
    // An answer without a token leaves the present one in use; the refresh token isn't touched
    // either way.
    if (head.accessToken) accessToken = head.accessToken;

    // Children that were stored on the device stay until the server tells its own.
    const bool isSameAccount = apiAccount ? apiAccount->id == account->id : !isSignIn;
    auto* child = dynamic_cast<Model::Child*>(account.get());
    if (child) NoteDay(*child);
    // From here on, answers to the previous account's requests are late. An account restored from
    // the device and now confirmed by the server keeps its session.
    if (!isSameAccount) ++session;
    if (!isSameAccount || child) children.clear();
    accountId = toldId = account->id;
    apiAccount = account;
    // An empty list, unlike a missing one, says that there are no children.
    if (child || isRegistration) return callback(apiAccount, Records<Model::Child>());
    // Somebody may sign out meanwhile, but the callback always gets an account.
    const AccountCallback tell = [callback, account](const Record<Model::User>& present,
                                                     const auto& fetched) {
        callback(present ? present : account, fetched);
    };
    // If the children can't be fetched, the account is still reported, without a list, and the ids
    // known before stay.
    FetchChildren(tell, [tell](const std::string&, Model::ErrorCode) { tell(apiAccount, {}); });
}

void FetchChildren(const AccountCallback& callback, const ErrorMessage& errorCallback) {
    APIRequest request;
    request.path = "children";
    request.apiCallback = [callback](const std::string& answer) {
        auto list = ReadAnswer::AsList<Model::Child>(answer);
        ReadAnswer::LeaveOutWithoutId(list);
        RefuseGaps(list, answer);
        for (Model::Child& child : list) NoteDay(child);
        const auto fetched = Share(std::move(list));
        // Reading and checking are done before this step, so an answer that fails there has
        // changed nothing.
        RunGuarded("children of the account", [&] { SetChildren(callback, fetched); });
    };
    request.errorCallback = errorCallback;
    APIRequestHandler::SendApiCall(std::move(request));
}

void SetApiAccountAfterSave(const UserCallback& callback, const std::string& answer) {
    const Kind* kind = FindKind(ForeignJson::Read<AccountHead>(answer).type);
    // An unknown type is read as a plain User here, where SetApiAccount would report an error.
    const Record<Model::User> account = kind ? kind->read(answer) : ReadAs<Model::User>(answer);
    if (!isOutdated) {
        RefuseOther(*account);
        apiAccount = account;
    }
    callback(account);
}

void SetChildren(const AccountCallback& callback, const Records<Model::Child>& fetched) {
    if (isOutdated) return callback(apiAccount, {});
    // The ids are replaced rather than merged, so a child that was removed at the server
    // disappears here too.
    children.clear();
    for (const auto& child : fetched) children.push_back(child->GetId());
    callback(apiAccount, fetched);
}

bool IsOutdated() { return isOutdated; }

bool IsRefusal() {
    constexpr std::array passing{404, 408, 429};  // also sent by gateways, or when asked too often
    // 401 or 403 is a refusal; 429, 500 and the initial 0 are not.
    return lastStatus >= 400 && lastStatus < 500 && std::ranges::find(passing, lastStatus) == passing.end();
}

std::int64_t GetSession() { return session; }

// The former values are kept and put back by the destructor, so an answer may be handled inside
// the callback of another.
Answering::Answering(std::int64_t requestSession, bool isSignInAnswer, int status)
    : mWasOutdated(isOutdated), mWasSignIn(isSignIn), mLastStatus(lastStatus) {
    // A sign-in sent in session 4 is late once a sign-out has raised both numbers to 5, but still
    // counts if merely another account took over. Other requests are late as soon as their session
    // isn't the present one.
    isOutdated = isSignInAnswer ? requestSession < lastSignOut : requestSession != session;
    isSignIn = isSignInAnswer;
    lastStatus = status;
}

Answering::~Answering() {
    isOutdated = mWasOutdated;
    isSignIn = mWasSignIn;
    lastStatus = mLastStatus;
}

}  // namespace AccountHandler
