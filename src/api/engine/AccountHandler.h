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

std::vector<std::string> GetChildrenIds();                  // of a child account, its own
std::vector<std::string> GetApiAccountAndChildrenIds();     // children first
std::vector<std::string> GetBlackListUserIds();             // whose hidden books the server is asked for
void SetChildrenIds(std::vector<std::string> childrenIds);  // as stored on the device
void AddChild(const Model::Child& child);

// Takes the account out of an answer. Answers to requests that were made before a sign-out, or for an account
// that is no longer signed in, change nothing.
void SetApiAccount(AccountCallback callback, ErrorMessage errorCallback, const std::string& answer,
                   bool isRegistration = false);
void SetApiAccountAfterSave(const UserCallback& callback, const std::string& answer);
void SetChildren(const AccountCallback& callback, const Records<Model::Child>& children);

void LogOut();

}  // namespace AccountHandler
