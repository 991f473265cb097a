/*
 * Turns account actions into API requests: signing in, registering, saving and deleting adults and
 * children, and refreshing the token. A method passes a function that fills in the request to
 * Requests or SignInRequests. That function captures by reference, so it has to run before the
 * method returns, while the callbacks it leaves in the request are called later and hold copies.
 * AccountHandler is told of new tokens, a saved account and a newly registered child.
 */
#include "api/account/AccountEndpoint.h"

#include "api/account/Members.h"
#include "api/account/PasswordHash.h"
#include "api/account/SignInRequests.h"
#include "api/engine/ReadAnswer.h"
#include "base/Logging.h"

namespace {

constexpr Json::Style withoutNulls{.isIndented = true, .hasNulls = false};

// Wraps the callback so that it gets the child read from the answer. The callback is copied, since
// the answer may come after the caller has returned.
ApiCallback TakeChild(const IAccountEndpoint::ChildCallback& callback) {
    return [callback](const std::string& answer) { callback(ReadAnswer::AsUser<Model::Child>(answer)); };
}

void AddAvatar(Members& members, const Model::User& user) {
    // A user without an avatar sends no avatarId at all.
    if (user.avatar) members("avatarId", user.avatar->id);
}

}  // namespace

void AccountEndpoint::Login(AccountCallback callback, ErrorMessage errorCallback, const std::string& userName,
                            const Text& password) {
    // The hash of the password is sent, not the text that was typed.
    SignInRequests::SignIn(
        callback, errorCallback, "token/password",
        Members()("userName", userName)("password", ComputePasswordHash(password)).ToText());
}

void AccountEndpoint::LoginWithSSO(AccountCallback callback, ErrorMessage errorCallback,
                                   const std::string& token, const std::string& ssoId,
                                   const std::string& testServer) {
    // Uses the form of SignIn that takes a function, because the server has to be set along with
    // path and body.
    SignInRequests::SignIn(callback, errorCallback, [&](APIRequest& request) {
        SignInRequests::SetServer(request, ssoId, testServer);
        request.path = "token/sso";
        request.body = Members()("token", token)("sso_id", ssoId).ToText();
    });
}

void AccountEndpoint::LoginWithAccessCode(AccountCallback callback, ErrorMessage errorCallback,
                                          const std::string& accessToken) {
    SignInRequests::SignIn(callback, errorCallback, "token/accessCode",
                           Members()("accessCode", accessToken).ToText());
}

void AccountEndpoint::GetMe(AccountCallback callback, ErrorMessage errorCallback) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = "users/me";
        request.priority = 1;  // the splash waits for it, and not for the dozen tables asked for with it
        request.apiCallback = SignInRequests::TakeAccount(callback, errorCallback);
    });
}

void AccountEndpoint::GetMeCustomToken(AccountCallback callback, ErrorMessage errorCallback,
                                       const std::string& token) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.path = "users/me";
        // The request carries the token itself. AccountHandler takes it only when the answer is
        // there, just before the account; until then [=] keeps copies of the token and both
        // callbacks.
        request.customToken = token;
        request.apiCallback = [=](const std::string& answer) {
            AccountHandler::TakeTokens(token, {});
            AccountHandler::SetApiAccount(callback, errorCallback, answer);
        };
    });
}

void AccountEndpoint::RegisterAdult(AccountCallback callback, ErrorMessage errorCallback,
                                    const Model::User& user, const Text& password) {
    SignInRequests::Send(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::POST;
        request.path = "users/me";
        // Both consents are always sent as true, as the caller has no parameter for them. AddTo
        // joins these members to the JSON of the user.
        request.body = Members()("password", ComputePasswordHash(password))("consentMarketing", true)(
                           "consentChildStats", true)
                           .AddTo(Json::Write(user, {.hasNulls = false}));
        request.apiCallback = SignInRequests::TakeAccount(callback, errorCallback, true);
    });
}

void AccountEndpoint::SaveMe(UserCallback callback, ErrorMessage errorCallback, const Model::User& user,
                             const Text& password, const Text& oldPassword, const Text& email) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        // Clean works on a copy, so the caller's record stays as it is.
        const auto cleaned = Model::Copy(user);
        cleaned->Clean(false);
        Members members;
        // Changing a password takes the old one, setting a first one takes the email. With a
        // password alone neither branch runs and it isn't sent; with all three the email is
        // ignored.
        if (password && oldPassword) {
            members("newPassword", ComputePasswordHash(password));
            members("originalPassword", ComputePasswordHash(oldPassword));
        } else if (password && email) {
            // The first password and user name of an account that had none.
            members("newPassword", ComputePasswordHash(password))("username", email);
            members("originalPassword", Text());
        }
        // The avatar is read from the caller's record, not from the cleaned copy.
        AddAvatar(members, user);
        request.type = RequestType::PUT;
        request.path = "users/me";
        request.hasSecret = true;
        request.body = members.AddTo(Json::Write(*cleaned, withoutNulls));
        request.apiCallback = [callback](const std::string& answer) {
            AccountHandler::SetApiAccountAfterSave(callback, answer);
        };
    });
}

void AccountEndpoint::DeleteMe(std::function<void(bool)> callback, ErrorMessage errorCallback) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::DELETE;
        request.path = "users/me";
        request.forceSendBody = true;
        request.apiCallback = [callback](const std::string&) {
            // The callback may be empty. It never gets false: failures go to errorCallback.
            if (callback) callback(true);
        };
    });
}

void AccountEndpoint::PasswordRecovery(Callback callback, ErrorMessage errorCallback,
                                       const std::string& email) {
    SignInRequests::Send(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::POST;
        request.path = "password_recovery";
        request.body = Members()("email", email).ToText();
        // The text of the answer is dropped, so the caller learns only that the request went
        // through.
        request.apiCallback = Requests::IgnoringAnswer(callback);
    });
}

void AccountEndpoint::ReigsterChild(ChildCallback callback, ErrorMessage errorCallback,
                                    const Model::Child& child, const Text& password) {
    SignInRequests::Send(errorCallback, [&](APIRequest& request) {
        // Hashed once and sent twice, so password and confirmation are the same.
        const Text hash = ComputePasswordHash(password);
        request.type = RequestType::POST;
        request.path = "children";
        request.body = Members()("password", hash)("passwordConfirmation", hash)("accept_tos", true)
                           .AddTo(Json::Write(child));
        request.apiCallback = [callback](const std::string& answer) {
            const Record<Model::Child> created = ReadAnswer::AsUser<Model::Child>(answer);
            // Comes before the callback, so that AccountHandler already knows the child when the
            // callback runs.
            AccountHandler::AddChild(*created);
            callback(created);
        };
    });
}

void AccountEndpoint::SaveMyChild(ChildCallback callback, ErrorMessage errorCallback,
                                  const Model::Child& child, const Text& password, bool usernameChanged) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        Model::Child cleaned = child;
        cleaned.Clean(usernameChanged);
        Members members;
        // An empty hash leaves both members out, so a child can be saved without touching on the
        // password.
        if (const Text hash = ComputePasswordHash(password)) {
            members("password", hash)("passwordConfirmation", hash);
        }
        AddAvatar(members, child);
        request.type = RequestType::PUT;
        request.path = "child/" + child.GetId();
        request.hasSecret = true;
        request.body = members.AddTo(Json::Write(cleaned, withoutNulls));
        // The callback gets the child as read from the answer. Unlike ReigsterChild, this doesn't
        // pass it to AccountHandler.
        request.apiCallback = TakeChild(callback);
    });
}

void AccountEndpoint::SetChildLevel(Callback callback, ErrorMessage errorCallback,
                                    const std::string& childUserId, const std::string& newLevel) {
    Requests::Send(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::PUT;
        // For child 42 this is "child/42/level"; the level itself goes into the body.
        request.path = "child/" + childUserId + "/level";
        request.body = Members()("level", newLevel).ToText();
        request.apiCallback = Requests::IgnoringAnswer(callback);
    });
}

void AccountEndpoint::DeleteChild(Callback callback, ErrorMessage errorCallback, const std::string& childId) {
    SignInRequests::Send(errorCallback, [&](APIRequest& request) {
        request.type = RequestType::DELETE;
        request.path = "child/" + childId;
        // AccountHandler isn't told of the deletion here; the callback only learns that it went
        // through.
        request.apiCallback = Requests::IgnoringAnswer(callback);
    });
}

void AccountEndpoint::RefreshToken(Callback callback, ErrorMessage errorCallback) {
    LogInfo("Refresh Token endpoint CALL");
    // Logs the failure before passing message and code on. It holds a copy of errorCallback, as
    // the failure may come after this method has returned.
    const auto reportError = [errorCallback](const std::string& message, Model::ErrorCode code) {
        LogInfo("Refresh Token Request ERROR Received");
        errorCallback(message, code);
    };
    SignInRequests::Send(reportError, [&](APIRequest& request) {
        request.type = RequestType::PUT;
        request.path = "token";
        // The answer isn't read here; the callback is called without a check, so it must not be
        // empty.
        request.apiCallback = [callback](const std::string&) {
            LogInfo("Refresh Token Request OK Received");
            callback();
        };
    });
}

void AccountEndpoint::SetTokens(Text token, Text refreshToken) {
    // Both texts came by value and are moved on, which spares another copy.
    AccountHandler::SetTokens(std::move(token), std::move(refreshToken));
}
