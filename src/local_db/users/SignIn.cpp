// What the user table asks of the account endpoints: sign-ins, registrations and changed profiles.
#include "api/account/ClasseraLoginHelper.h"
#include "api/account/OAuthLoginHelper.h"
#include "local_db/users/DatabaseUserTable.h"

// Sign-ins

void DatabaseUserTable::SignIn(const Callback<LoginState>& callback, const SendSignIn& send,
                               const AccountCallback& okayCb) {
    // A registration may end after a link has signed in somebody else.
    if (AccountHandler::IsOutdated()) return callback(LoginState::Error, {});
    // Set before anything is sent. Leaving Online_LoggedIn also means that every failed sign-in
    // gets handled: OnRequestFailed signs out after a refusal and otherwise falls back to the
    // stored account.
    SetInnerState(UsertableInnerState::LogintSent);
    const auto onSuccess = [=, this](const Record<Model::User>& user, const Children& children) {
        // The callback hears LoggedIn only when the last user table has answered, so whoever
        // reacts to it finds those tables refreshed.
        OnRemoteDataArrived(user, children, [=, this] {
            callback(LoginState::LoggedIn, {});
            if (!children) ForceRefresh();  // there may be some that were not told
        });
        // Comes after the account is taken over, but doesn't wait for the user tables. Children
        // that were not told are passed as an empty list here, while SetData gets to know the
        // difference.
        if (okayCb) okayCb(user, children.value_or(Records<Model::Child>()));
    };
    // The lambdas passed as `send` capture the arguments by reference. That holds because `send`
    // runs here, before the caller's arguments are gone; whatever runs later, like onSuccess, has
    // to own copies.
    send(WhileAlive(onSuccess),
         OnFailure(RequestType::Login, [callback](Code code) { callback(LoginState::Error, code); }));
}

void DatabaseUserTable::Login(Callback<LoginState> callback, const std::string& userName,
                              const std::string& password) {
    SignIn(callback, [&](const auto& onSuccess, const auto& onError) {
        mEndpoint.Login(onSuccess, onError, userName, password);
    });
}

void DatabaseUserTable::LoginWithSSO(Callback<LoginState> callback, const std::string& token,
                                     const std::string& ssoId, AccountCallback okayCb) {
    SignIn(
        callback,
        [&](const auto& onSuccess, const auto& onError) {
            // `okayCb` goes to SignIn and not to the endpoint, so it hears of the account only
            // after the table has it.
            mEndpoint.LoginWithSSO(onSuccess, onError, token, ssoId);
        },
        okayCb);
}

void DatabaseUserTable::LoginWithAccessToken(Callback<LoginState> callback, const std::string& accessToken) {
    SignIn(callback, [&](const auto& onSuccess, const auto& onError) {
        // The token goes to the endpoint's LoginWithAccessCode; from there on it is a sign-in like
        // the others.
        mEndpoint.LoginWithAccessCode(onSuccess, onError, accessToken);
    });
}

void DatabaseUserTable::LoginWithOTP(Callback<LoginState> callback, const std::string& mobileNumber,
                                     const std::string& code) {
    SignIn(callback, [&](const auto& onSuccess, const auto& onError) {
        // Checking the code already answers with the account, so no second request is needed to
        // sign in.
        mOTPEndpoint.OTPLoginValidateCode(onSuccess, onError, mobileNumber, code);
    });
}

void DatabaseUserTable::LoginOTPMobilePassword(Callback<LoginState> callback, const std::string& mobileToken,
                                               const std::string& mobileTokenPass) {
    SignIn(callback, [&](const auto& onSuccess, const auto& onError) {
        mOTPEndpoint.OTPLoginMobilePassword(onSuccess, onError, mobileToken, mobileTokenPass);
    });
}

void DatabaseUserTable::LoginWithWebLibraryToken(Callback<LoginState> callback,
                                                 const std::string& webLibraryToken) {
    SignIn(callback, [&](const auto& onSuccess, const auto& onError) {
        // Fetches an account with the given token but counts as a sign-in, not as a refresh: a
        // refusal signs out.
        mEndpoint.GetMeCustomToken(onSuccess, onError, webLibraryToken);
    });
}

// The web page closes with the first answer; the second tells that the account's tables are here too.
void DatabaseUserTable::LoginWithClassera(Callback<LoginState> callback) {
    // The first LoggedIn comes from `okayCb` and the other from SignIn when the tables are done,
    // so `callback` must bear being called twice.
    SignIn(
        callback,
        [&](const auto& onSuccess, const auto& onError) {
            // A missing setting gives an empty page, and the helper is called all the same.
            const std::string page = mConfiguration.GetString("classera_sso_login_url").value_or("");
            ClasseraLoginHelper::LoginWithClassera(page, onSuccess, onError);
        },
        [callback](const auto&, const auto&) { callback(LoginState::LoggedIn, {}); });
}

// After its page was closed the flow may ask the server once more. That failure must sign nobody out.
void DatabaseUserTable::LoginWithApple(Callback<LoginState> callback) {
    SignIn(callback, [](const auto& onSuccess, const ErrorMessage& onError) {
        // Starts as false. It is shared because the error callback may be copied, and all copies
        // have to see the same flag.
        const auto hasFailed = std::make_shared<bool>();
        OAuthLoginHelper::LoginStandaloneApple(onSuccess,
                                               [=](const std::string& message, Model::ErrorCode code) {
                                                   // The first failure finds false and is passed on;
                                                   // later ones find true and are dropped. Passed on, a
                                                   // late refusal would reach OnRequestFailed as a
                                                   // failed Login and sign out whoever is there by
                                                   // then.
                                                   if (!std::exchange(*hasFailed, true))
                                                       onError(message, code);
                                               });
    });
}

void DatabaseUserTable::StartSSOLoginProcessWithClientCode(TextCallback onSuccess, ErrorMessage errorCallback,
                                                           const std::string& ssoId,
                                                           const std::string& ssoClientCode,
                                                           const std::string& returnUrl) {
    // Passed straight through: the inner state stays as it is, and a failure reaches the caller's
    // errorCallback without OnFailure. Signing in is a separate call. The same holds for the three
    // methods below.
    mEndpoint.StartSSOLoginProcessWithClientCode(onSuccess, errorCallback, ssoId, ssoClientCode, returnUrl);
}

void DatabaseUserTable::StartSSOLoginProcessWithClientToken(TextCallback onSuccess,
                                                            ErrorMessage errorCallback,
                                                            const std::string& ssoId,
                                                            const std::string& ssoClientToken,
                                                            const std::string& returnUrl) {
    mEndpoint.StartSSOLoginProcessWithClientToken(onSuccess, errorCallback, ssoId, ssoClientToken, returnUrl);
}

void DatabaseUserTable::StartSSOBookLoginProcessWithClientCode(
    TextCallback onSuccess, ErrorMessage errorCallback, const std::string& bookId, const std::string& ssoId,
    const std::string& ssoClientCode, const std::string& returnUrl) {
    mEndpoint.StartSSOBookLoginProcessWithClientCode(onSuccess, errorCallback, bookId, ssoId, ssoClientCode,
                                                     returnUrl);
}

void DatabaseUserTable::StartSSOBookLoginProcessWithClientToken(
    TextCallback onSuccess, ErrorMessage errorCallback, const std::string& bookId, const std::string& ssoId,
    const std::string& ssoClientToken, const std::string& returnUrl) {
    mEndpoint.StartSSOBookLoginProcessWithClientToken(onSuccess, errorCallback, bookId, ssoId, ssoClientToken,
                                                      returnUrl);
}

// Profiles

void DatabaseUserTable::OnSaved(Record<Model::User> user) {
    // Must come before mActiveUser takes the profile, since KeepGoal compares the new goal with
    // the one still stored there.
    KeepGoal(*user);
    mActiveUser.OnSaved(std::move(user));
    SaveInThisFrame();
}

// Its figures may lack a reading that was taken meanwhile, or count one that still waits here.
void DatabaseUserTable::TakeSaved(const Record<Model::User>& user) {
    // An account answer already on its way may hold the profile from before the save, so
    // FetchAccount has to ask again.
    mIsOvertaken = true;
    // Looked up before OnSaved replaces the stored record, whose statistics are still needed.
    const auto known = std::dynamic_pointer_cast<const Model::Child>(GetUser(user->GetId()));
    const auto* child = dynamic_cast<const Model::Child*>(user.get());
    if (known && child) {
        // Records are shared and not to be changed, so the known figures go into a copy of the
        // answer.
        const auto saved = std::make_shared<Model::Child>(*child);
        saved->statistics = known->statistics;
        OnSaved(saved);
    } else {
        // An adult, or a child not known here, has no figures to carry over and is taken as it
        // came.
        OnSaved(user);
    }
}

void DatabaseUserTable::SaveMe(const Model::User& user, const Model::Text& password,
                               const Model::Text& oldPassword, const Model::Text& email,
                               Callback<SavedState> callback) {
    mEndpoint.SaveMe(WhileAlive([=, this](const Record<Model::User>& saved) {
                         // If the account has changed meanwhile, the profile is not stored here.
                         // The caller still hears Saved, as the server did save it.
                         if (!AccountHandler::IsOutdated()) TakeSaved(saved);
                         callback(SavedState::Saved, {});
                         // After the callback, so the caller hears of its own save before the
                         // listeners do.
                         mRecordsArrived();
                     }),
                     OnFailure(RequestType::Save, [=](Code code) { callback(SavedState::Error, code); }),
                     user, password, oldPassword, email);
}

void DatabaseUserTable::SaveChild(const Model::Child& child, const Model::Text& password,
                                  Callback<SavedState> callback, bool usernameChanged) {
    mEndpoint.SaveMyChild(WhileAlive([=, this](const Record<Model::Child>& saved) {
                              // The same order as in SaveMe: store, answer the caller, then tell
                              // the listeners.
                              if (!AccountHandler::IsOutdated()) TakeSaved(saved);
                              callback(SavedState::Saved, {});
                              mRecordsArrived();
                          }),
                          OnFailure(RequestType::Save, [=](Code code) { callback(SavedState::Error, code); }),
                          child, password, usernameChanged);
}

void DatabaseUserTable::PasswordRecovery(Callback<RecoveryState> callback, const std::string& email) {
    // The success callback uses nothing of the table and so needs no WhileAlive. A failure can't
    // sign anybody out, but a lost connection still takes Online_LoggedIn back to the stored
    // state.
    mEndpoint.PasswordRecovery(
        [=] { callback(RecoveryState::RecoverySent, {}); },
        OnFailure(RequestType::PasswordRecovery, [=](Code code) { callback(RecoveryState::Error, code); }),
        email);
}

void DatabaseUserTable::DeleteChild(const std::string& childId, Callback<DeleteState> callback) {
    mEndpoint.DeleteChild(
        WhileAlive([=, this] {
            // Otherwise an account answer sent before the deletion could bring the child back.
            mIsOvertaken = true;
            mActiveUser.DeleteChild(childId);
            // Saved at once, so that the child is not there again after a restart.
            SaveInThisFrame();
            callback(DeleteState::Deleted, {});
        }),
        OnFailure(RequestType::ChildDelete, [=](Code code) { callback(DeleteState::Error, code); }), childId);
}

// Registrations

void DatabaseUserTable::RegisterAdultOTP(
    const Model::User& user, const Model::Text& password,
    std::function<void(const Model::Text&, const Model::Text&, Code)> callback) {
    // Told instead of the server's own code when the failure is about the email.
    constexpr std::int64_t invalidEmail = 4091;
    // Made without a callback, because the code to tell is chosen below.
    const auto fail = OnFailure(RequestType::Register);
    mOTPEndpoint.OTPRegMe(
        [=](const Model::Text& code, const Model::Text& mobileToken) { callback(code, mobileToken, {}); },
        [=](const std::string& message, Model::ErrorCode code) {
            fail(message, code);
            // Goes by the text of the message, in lower case: "email is taken" gives 4091, while
            // "number is taken" gives the code that came with it. Another wording from the server
            // would change what the caller is told.
            const bool isEmail = message.find("email") != std::string::npos;
            callback({}, {}, isEmail ? invalidEmail : static_cast<std::int64_t>(code));
        },
        user, password);
}

void DatabaseUserTable::RegisterAdult(const Model::User& user, const Model::Text& password,
                                      Callback<RegisteredState> callback) {
    // The account in the answer is ignored: registering an adult neither stores it nor changes who
    // is signed in. Whoever wants that has to sign in afterwards.
    mEndpoint.RegisterAdult(
        [=](const auto&, const auto&) { callback(RegisteredState::Registered, {}); },
        OnFailure(RequestType::Register, [=](Code code) { callback(RegisteredState::Error, code); }), user,
        password);
}

void DatabaseUserTable::RegisterChild(const Model::Child& child, const Model::Text& password,
                                      Callback<RegisteredState> callback) {
    mEndpoint.ReigsterChild(
        WhileAlive([=, this](const Record<Model::Child>& registered) {
            if (!AccountHandler::IsOutdated()) {
                // An account answer from before the registration would lack the new child, so it
                // has to be asked for again.
                mIsOvertaken = true;
                mActiveUser.OnChildRegistered(registered);
                SaveInThisFrame();
            }
            // Told even if the account has changed meanwhile: the child is registered at the
            // server, though not added here.
            callback(RegisteredState::Registered, {});
        }),
        OnFailure(RequestType::Register, [=](Code code) { callback(RegisteredState::Error, code); }), child,
        password);
}
