#pragma once

#include "data_model/ErrorCode.h"
#include "data_model/users/Child.h"

// Who is signed in at the server, with the tokens that show it.
namespace AccountHandler {

// `children` are none when the server didn't tell them: those known before are still right.
using AccountCallback =
    std::function<void(Record<Model::User> account, const std::optional<Records<Model::Child>>& children)>;
using UserCallback = std::function<void(Record<Model::User>)>;

const Model::Text& GetAccessToken();
const Model::Text& GetRefreshToken();
void SetTokens(Model::Text accessToken, Model::Text refreshToken);

Record<Model::User> GetApiAccount();
Model::Text GetApiAccountId();

std::vector<std::string> GetChildrenIds();               // of a child account, its own
std::vector<std::string> GetApiAccountAndChildrenIds();  // children first
std::vector<std::string> GetBlackListUserIds();          // whose hidden books the server is asked for
// As stored on the device.
void SetStored(Model::Text accountId, std::vector<std::string> childrenIds);

// Asks the server. The callback gets no account when somebody has signed out meanwhile.
void FetchChildren(const AccountCallback& callback, const ErrorMessage& errorCallback);
void LogOut();

// The functions below take over what a server has answered. They change nothing while an answer is handled
// that belongs to a request from before a sign-out, or to an account that has been replaced; callbacks then
// get the account that is signed in now.

void TakeTokens(Model::Text accessToken, Model::Text refreshToken);
void AddChild(const Model::Child& child);
void SetApiAccount(AccountCallback callback, const ErrorMessage& errorCallback, const std::string& answer,
                   bool isRegistration = false);
void SetApiAccountAfterSave(const UserCallback& callback, const std::string& answer);
void SetChildren(const AccountCallback& callback, const Records<Model::Child>& children);

// Whether the answer being handled is such a late one.
bool IsOutdated();
// Whether the server refuses what was asked. Other failures may pass by themselves.
bool IsRefusal();

// Names what a request belongs to; a new number after each sign-out and for each other account.
std::int64_t GetSession();

// Says that the answer to a request is being handled. Sign-ins count unless somebody signed out meanwhile.
class Answering {
public:
    Answering(std::int64_t session, bool isSignIn, int status = 0);
    ~Answering();
    Answering(const Answering&) = delete;
    Answering& operator=(const Answering&) = delete;

private:
    bool mWasOutdated;
    bool mWasSignIn;
    int mLastStatus;
};

}  // namespace AccountHandler
