/*
 * Restores the stored account at the start, has the server confirm it, and keeps memory, disk and
 * tokens in step afterwards. DatabaseLoaded hands the file to mActiveUser and the endpoint, and
 * AutomaticLogin then renews the tokens or fetches the account. An account answer ends in
 * OnRemoteDataArrived, a failure in OnRequestFailed, which signs out, falls back to the stored
 * account or leaves the state alone. mInnerState tells how far this has come, and SetInnerState
 * may also release the caller waiting in mLoginCheck. While mHasOldTokens is set, a refresh renews
 * the tokens first; mIsOvertaken has a stale account answer asked for again.
 */
#include "local_db/users/DatabaseUserTable.h"

#include "api/engine/APIRequestHandler.h"
#include "base/Clock.h"
#include "base/Guard.h"

using enum UsertableInnerState;

DatabaseUserTable::DatabaseUserTable(IAccountEndpoint& endpoint, IAccountOTPEndpoint& otpEndpoint, Name name,
                                     const IConfigDataProvider& configuration)
    : DatabaseTableOf(std::move(name)),
      mEndpoint(endpoint),
      mOTPEndpoint(otpEndpoint),
      mConfiguration(configuration) {}

// The file

TableFiles::MakeText DatabaseUserTable::MakeFile() {
    // The tokens in `database` are left as KeepTokens last took them, even if the endpoint already
    // holds newer ones.
    static_cast<ActiveUser::Stored&>(database) = mActiveUser.GetStored();
    return DatabaseTableOf::MakeFile();
}

// While somebody else signs in, the new tokens are here before the new account: the file never mixes them.
void DatabaseUserTable::KeepTokens() {
    database.accessToken = mEndpoint.GetToken();
    database.refreshToken = mEndpoint.GetRefreshToken();
    SaveInThisFrame();
}

void DatabaseUserTable::DatabaseLoaded() {
    mActiveUser.SetStored(database);
    // AutomaticLogin looks at the endpoint's refresh token, so the stored tokens have to be there
    // before it runs.
    mEndpoint.SetTokens(database.accessToken, database.refreshToken);
    AccountHandler::SetStored(database.lastUserId, database.lastChildrenIds);
    AutomaticLogin();
}

void DatabaseUserTable::NoDataLoaded() {
    mActiveUser.SetStored({});
    DatabaseTableOf::NoDataLoaded();
    SetInnerState(NotLoggedIn);
}

// Confirming the stored sign-in

void DatabaseUserTable::AutomaticLogin() {
    const auto user = GetLoggedInUser();
    if (!user) return LogOut();
    SendOneTimeNotification(TableState::Local);
    SetInnerState(Local_LoggedIn);
    mHasOldTokens = !user->sso && !mEndpoint.GetRefreshToken().value_or("").empty();
    if (user->sso) {
        // An SSO account is not confirmed with the server at this point. It is signed out if
        // isStayLoggedIn is stored as false; unset counts as true.
        if (!user->sso->isStayLoggedIn.value_or(true)) LogOut();
    } else if (!APIRequestHandler::IsOnline()) {
        // Offline, the stored account is enough to answer the waiting caller. mHasOldTokens keeps
        // its value, so a later refresh can still renew the tokens.
        CallLoginCheck(LoginState::LoggedIn);
    } else if (mHasOldTokens) {
        RefreshToken(OnFailure(RequestType::RefreshToken));
    } else {
        FetchAccount(RequestType::Login);
    }
}

void DatabaseUserTable::RefreshToken(const ErrorMessage& onFailure) {
    // Set before the request goes out, because AskServer sends nothing in this state.
    SetInnerState(TokenUpdateSent);
    mEndpoint.RefreshToken(WhileAlive([this] { OnTokenRecived(); }), onFailure);
}

void DatabaseUserTable::OnTokenRecived() {
    if (AccountHandler::IsOutdated()) return;
    if (!mActiveUser.IsLoggedIn()) return LogOut();
    // Cleared before ForceRefresh, or AskServer would renew the tokens again instead of fetching
    // the account.
    mHasOldTokens = false;
    KeepTokens();
    SetInnerState(TokenArrived);
    ForceRefresh();
    // If the refresh neither moved the state on nor is still running, no answer will come to leave
    // TokenArrived, and GetLoginState would go on telling LoginNeeded for a stored account.
    if (mInnerState == TokenArrived && mState.IsNotRefreshIng()) FallBackToStored();
}

void DatabaseUserTable::FetchAccount(RequestType type) {
    mState.UpdateRequestSent();
    // Say a profile is saved while GetMe is on its way: TakeSaved sets the flag, the answer may
    // still hold the old profile, and so it is dropped and asked for anew. An outdated answer is
    // not repeated; OnRemoteDataArrived discards it.
    mIsOvertaken = false;
    const auto onAccount = [=, this](const Record<Model::User>& user, const Children& children) {
        if (mIsOvertaken && !AccountHandler::IsOutdated()) return FetchAccount(type);
        OnRemoteDataArrived(user, children, {});
    };
    mEndpoint.GetMe(WhileAlive(onAccount), OnFailure(type));
}

// Refreshing

void DatabaseUserTable::RefreshTable(IDatabaseRemote::Callback callback, bool forced) {
    LoadFromDisk();
    if (forced) mIsOvertaken = true;
    DatabaseRemoteTable::RefreshTable(std::move(callback), forced || !mActiveUser.IsLoggedIn());
}

void DatabaseUserTable::ForceRefresh() {
    LoadFromDisk();
    if (!mActiveUser.IsLoggedIn()) {
        // With no account there is nothing to ask for, but those waiting for the refresh still get
        // their answer.
        mState.SetStateToUpToDate();
        return SendOneTimeNotification(TableState::Downloaded);
    }
    DatabaseRemoteTable::ForceRefresh();
}

// Nobody is signed out in the middle of a book: a refusal waits for the next start.
void DatabaseUserTable::AskServer() {
    if (mInnerState == TokenUpdateSent) return;  // the account is fetched when the new tokens are here
    if (!mHasOldTokens) return FetchAccount(RequestType::Get);
    // Asked as Get and not as RefreshToken, so that OnRequestFailed falls back to the stored
    // account where it would otherwise sign out. After a refusal the next refresh skips the
    // renewal; after another failure it tries again.
    RefreshToken(OnFailure(RequestType::Get, [this](Code) {
        if (AccountHandler::IsRefusal()) mHasOldTokens = false;
    }));
}

void DatabaseUserTable::RenewTokensIfNeeded() {
    if (mHasOldTokens) ForceRefresh();
}

void DatabaseUserTable::OnRefreshReqested() {
    // Tables that refresh after this one ask for it each time.
    if (GetSyncState() != SyncState::UpToDate) ForceRefresh();
}

// Answers

void DatabaseUserTable::OnRemoteDataArrived(const Record<Model::User>& user, const Children& children,
                                            const Done& done) {
    if (AccountHandler::IsOutdated()) return;
    // The old figures and goals are read from mActiveUser, so both must be kept before SetData
    // replaces them. TakeStatistics comes after it and drops what the new figures make needless.
    KeepStatistics();
    KeepGoal(*user);
    for (const auto& child : children.value_or(Records<Model::Child>())) KeepGoal(*child);
    mState.RemoteDataArrived("", [=, this] { mActiveUser.SetData(user, children); });
    TakeStatistics(user);
    for (const auto& child : children.value_or(Records<Model::Child>())) TakeStatistics(child);
    mRecordsArrived();
    mHasOldTokens = false;
    KeepTokens();
    // Only starts the chain: `done` usually runs later, when the last table has answered. With no
    // tables it runs at once, before the state below is set.
    RefreshUserTables(0, done);
    if (mGameResults) mGameResults->ForceRefresh();
    SendOneTimeNotification(TableState::Downloaded);
    SetInnerState(Online_LoggedIn);
}

void DatabaseUserTable::RefreshUserTables(std::size_t index, const Done& done) {
    if (index < mUserTables.size()) {
        // The state a table reports is ignored, so one that fails doesn't stop the rest. With two
        // tables the calls go 0, 1, 2, and 2 calls `done`.
        const auto next = WhileAlive([=, this](TableState) { RefreshUserTables(index + 1, done); });
        mUserTables[index]->RefreshTable(next, true);
    } else if (done) {
        done();
    }
}

// What children have read

bool DatabaseUserTable::HasQueued(const std::string& childId) const {
    return std::ranges::any_of(mReadings->GetQueued(),
                               [&](const auto& reading) { return reading->userId == childId; });
}

Record<Model::UserStatistic> DatabaseUserTable::GetEarlierStatistics(const std::string& childId) const {
    const auto earlier = database.earlierStatistics.find(childId);
    return earlier == database.earlierStatistics.end() ? nullptr : earlier->second;
}

// The server doesn't know of a day whose reading still waits here, and so ends the streak before it.
void DatabaseUserTable::KeepStatistics() {
    for (const auto& user : mActiveUser.GetStored().mElements) {
        const auto child = std::dynamic_pointer_cast<const Model::Child>(user);
        // The first copy stays until TakeStatistics erases it. A later answer may already show the
        // broken streak and must not replace it.
        if (!child || GetEarlierStatistics(child->GetId()) || !HasQueued(child->GetId())) continue;
        // A child without figures gets an empty object, since a null entry would look to
        // GetEarlierStatistics like none at all.
        database.earlierStatistics[child->GetId()] =
            child->statistics ? child->statistics : std::make_shared<const Model::UserStatistic>();
    }
}

// A new goal counts from its day on: what was read before may still wait to be measured by the old one.
void DatabaseUserTable::KeepGoal(const Model::User& next) {
    const auto* child = dynamic_cast<const Model::Child*>(&next);
    if (!child) return;
    // A child not seen before starts at 0, which below means that no goal was replaced. The goal
    // of a known child wins over the remembered one.
    int& goal = database.lastGoals[child->GetId()];
    const auto known = std::dynamic_pointer_cast<const Model::Child>(GetUser(child->GetId()));
    if (known) goal = known->GetReadTimeGoal();
    const int replaced = std::exchange(goal, child->GetReadTimeGoal());
    if (replaced == 0 || replaced == goal) return;
    auto& goals = database.earlierGoals[child->GetId()];
    const DateTime today = Clock::GetNow().GetDate();
    // From 600 to 900 seconds on the 10th adds {600, 10th}. A second change that day, to 1200,
    // adds nothing: days before the 10th keep 600, and the 10th itself counts by 1200.
    if (goals.empty() || goals.back().until < today) goals.push_back({replaced, today});
}

int DatabaseUserTable::GetGoalOn(const DateTime& day, const std::string& childId) const {
    const auto earlier = database.earlierGoals.find(childId);
    if (earlier != database.earlierGoals.end()) {
        for (const EarlierGoal& goal : earlier->second) {
            // The oldest comes first, so the first entry that ends after `day` is the one that
            // held then. `until` itself belongs to the next goal.
            if (day < goal.until) return goal.seconds;
        }
    }
    const auto child = std::dynamic_pointer_cast<const Model::Child>(GetUser(childId));
    return child ? child->GetReadTimeGoal() : Model::Child::defaultReadTimeGoal;
}

// The server was asked for them after it had taken the latest reading.
void DatabaseUserTable::TakeStatistics(const Record<Model::User>& user) {
    // While a reading of this user is queued the server's figures lack it, so what was kept has to
    // stay.
    if (HasQueued(user->GetId())) return;
    database.earlierStatistics.erase(user->GetId());
    database.earlierGoals.erase(user->GetId());
    mReadings->ForgetTaken(user->GetId());
}

ErrorMessage DatabaseUserTable::OnFailure(RequestType type, std::function<void(Code)> callback) {
    return WhileAlive([=, this](const std::string& message, Model::ErrorCode code) {
        // Handled before the callback is told, so the callback already finds the new state, such
        // as signed out.
        OnRequestFailed(message, code, type);
        if (callback) callback(static_cast<std::int64_t>(code));
    });
}

void DatabaseUserTable::OnRequestFailed(const std::string& message, Model::ErrorCode code, RequestType type) {
    if (AccountHandler::IsOutdated()) return;
    const bool isOffline = code == Model::ErrorCode::NoInternetError;
    const bool isSignIn = type == RequestType::Login || type == RequestType::RefreshToken;
    // A sign-in that ended halfway may have left its tokens.
    if (isSignIn) mEndpoint.SetTokens(database.accessToken, database.refreshToken);
    // Once the account is confirmed, only a lost connection takes it back to the stored state; a
    // refused save changes nothing. Before that, a failed sign-in or fetch falls back, while a
    // failed save leaves the state as it is.
    if (isSignIn && AccountHandler::IsRefusal()) {
        LogOut();
    } else if (mInnerState == Online_LoggedIn ? isOffline : isSignIn || type == RequestType::Get) {
        FallBackToStored();
    }
    Fail(message, code);
}

// Nobody may be locked out because the server can't confirm what is stored.
void DatabaseUserTable::FallBackToStored() {
    const bool isStored = mActiveUser.IsLoggedIn();
    SetInnerState(isStored ? Local_LoggedIn : NotLoggedIn);
    // SetInnerState answers the waiting caller for NotLoggedIn but not for Local_LoggedIn, so that
    // is done here.
    if (isStored) CallLoginCheck(LoginState::LoggedIn);
}

void DatabaseUserTable::LogOut() {
    mHasOldTokens = false;
    mActiveUser.LogOut();
    mEndpoint.LogOut();
    // Must follow the endpoint's LogOut, or the tokens of the account that has left would be
    // written to the file.
    KeepTokens();
    SetInnerState(NotLoggedIn);
}

// The state of the sign-in

void DatabaseUserTable::SetInnerState(UsertableInnerState state) {
    mInnerState = state;
    mInnerStateChanged(state);
    if (state == NotLoggedIn) CallLoginCheck(LoginState::LoginNeeded);
    if (state == Online_LoggedIn) CallLoginCheck(LoginState::LoggedIn);
}

void DatabaseUserTable::CallLoginCheck(LoginState state) {
    // Emptied before the call, so each caller is answered once and may ask again from within its
    // callback.
    const auto callback = std::exchange(mLoginCheck, {});
    if (callback) RunGuarded("sign-in state", [&] { callback(state); });
}

void DatabaseUserTable::IsLoggedIn(std::function<void(LoginState)> callback) {
    mLoginCheck = std::move(callback);
    // While an online refresh runs, a stored account is not yet reported: the callback waits for
    // the server's answer or the fallback.
    const bool isConfirming = APIRequestHandler::IsOnline() && !mState.IsNotRefreshIng();
    if (mInnerState == NotLoggedIn) {
        CallLoginCheck(LoginState::LoginNeeded);
    } else if (mInnerState == Online_LoggedIn || (mInnerState == Local_LoggedIn && !isConfirming)) {
        CallLoginCheck(LoginState::LoggedIn);
    }
}

LoginState DatabaseUserTable::GetLoginState() const {
    // TokenArrived counts as unknown although an account is stored, while Local_LoggedIn is enough
    // for LoggedIn.
    const bool isUnknown =
        mInnerState == NoInformation || mInnerState == NotLoggedIn || mInnerState == TokenArrived;
    return isUnknown ? LoginState::LoginNeeded : LoginState::LoggedIn;
}
