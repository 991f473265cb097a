/*
 * Declares the table between the account endpoints and whoever asks about users. Questions are
 * answered from mActiveUser in memory; sign-ins, registrations and changed profiles go to the
 * endpoints, and their answers come back into mActiveUser and then to disk. UserFile is the form
 * on disk: loading copies its user part into mActiveUser, and MakeFile copies it back. Sign-ins
 * and account fetches share OnRemoteDataArrived, and their failures go through OnFailure.
 * SetReadings has to be called before an account arrives, as the kept figures depend on the queue
 * of readings.
 */
#pragma once

#include "api/account/IAccountEndpoint.h"
#include "api/account/IAccountOTPEndpoint.h"
#include "data_model/providers/IConfigDataProvider.h"
#include "data_model/providers/IDataSender.h"
#include "data_model/providers/IUserProvider.h"
#include "data_model/results/BookReadingData.h"
#include "local_db/core/DatabaseTableOf.h"
#include "local_db/kinds/DatabaseRemoteTable.h"
#include "local_db/users/ActiveUser.h"

// What a child was to read each day, until a day came with a new goal.
struct EarlierGoal {
    // The goal that was replaced, not the new one.
    int seconds = 0;
    // The first day that no longer counts: with {600, 10th} the 9th is measured by 600 and the
    // 10th by what came next.
    DateTime until;

    void Describe(Fields& f) { f("seconds", seconds)("until", until); }
};

// Derives from ActiveUser::Stored so that this part can be copied to and from mActiveUser as a
// whole, without the tokens and goals.
struct UserFile : TableFile, ActiveUser::Stored {
    // Both tokens as KeepTokens last took them. A failed sign-in puts them back into the endpoint.
    Model::Text accessToken;
    Model::Text refreshToken;
    // An entry lasts from the first account answer that finds a reading still queued until one
    // that finds none.
    OrderedMap<std::string, Record<Model::UserStatistic>> earlierStatistics;  // by child
    OrderedMap<std::string, std::vector<EarlierGoal>> earlierGoals;           // the oldest first
    // Lets KeepGoal notice a goal that changed while the child was not among the stored users.
    OrderedMap<std::string, int> lastGoals;  // in seconds by child, also of those who have signed out

    void Describe(Fields& f) {
        // This Describe hides those of both bases, so each has to be called by name or its fields
        // would be left out.
        TableFile::Describe(f);
        ActiveUser::Stored::Describe(f);
        f("accessToken", accessToken)("refreshToken", refreshToken);
        f("earlierStatistics", earlierStatistics)("earlierGoals", earlierGoals);
        f("lastGoals", lastGoals);
    }
};

// Keeps who is signed in, over restarts too, and how far the server has confirmed it. A sign-in, a
// sign-out and a change of profile are on disk before the frame ends.
class DatabaseUserTable : public DatabaseTableOf<UserFile, DatabaseRemoteTable>, public IUserProvider {
public:
    using Code = IUserProvider::Code;
    template <class State>
    using Callback = IUserProvider::Callback<State>;

    // The endpoints and the configuration are kept as references and must outlive the table.
    DatabaseUserTable(IAccountEndpoint& endpoint, IAccountOTPEndpoint& otpEndpoint, Name name,
                      const IConfigDataProvider& configuration);

    // Tables of the users: refreshed one after another before a sign-in counts as done.
    void SetUserTables(std::vector<IDatabaseRemote*> tables) { mUserTables = std::move(tables); }
    // One that nobody waits for.
    void SetGameResults(DatabaseRemoteTable& table) { mGameResults = &table; }
    // Those that the figures of children may lack.
    void SetReadings(IDataSender<Model::BookReadingData>& readings) { mReadings = &readings; }

    // A forced refresh brings what the server has been told until now, also when an answer is on its way.
    void RefreshTable(IDatabaseRemote::Callback callback, bool forced = false) override;
    void ForceRefresh() override;
    // Does nothing unless mHasOldTokens is still set.
    void RenewTokensIfNeeded();  // when that could not be done at the start

    Records<Model::Child> GetMyChildren() const override { return mActiveUser.GetMyChildren(); }
    // The active user, who may be a child; the account itself comes from GetLoggedInUser.
    Record<Model::User> GetMe() const override { return GetActiveUser(); }
    Record<Model::User> GetLoggedInUser() const override { return mActiveUser.GetLoggedInUser(); }
    Record<Model::User> GetActiveUser() const override { return mActiveUser.GetActiveUser(); }
    Record<Model::User> GetUser(const std::string& id) const override { return mActiveUser.GetUser(id); }
    // A local choice: it is saved, but the server is not told.
    void SwitchUser(const std::string& id) override {
        mActiveUser.SwitchUser(id);
        SaveInThisFrame();
    }
    bool IsUserHavePermission(const std::string& userId) const override {
        return mActiveUser.IsUserHavePermission(userId);
    }
    // Null when nothing is kept for the child.
    Record<Model::UserStatistic> GetEarlierStatistics(const std::string& childId) const override;
    // In seconds. An unknown child without earlier goals gets the default goal.
    int GetGoalOn(const DateTime& day, const std::string& childId) const override;
    // Raised when an account has arrived and after a profile was saved, in the latter case once
    // the caller's callback has run.
    Event<>& RecordsArrived() override { return mRecordsArrived; }

    SyncState GetState() const override { return GetSyncState(); }
    LoginState GetLoginState() const override;
    UsertableInnerState InnerState() const override { return mInnerState; }
    // Raised on every SetInnerState, also when the state stays the same, so listeners must bear
    // repeats.
    Event<UsertableInnerState>& InnerStateChanged() override { return mInnerStateChanged; }
    // May answer at once or later. There is one place for a callback: a new question replaces one
    // that still waits, which then gets no answer.
    void IsLoggedIn(std::function<void(LoginState)> callback) override;
    void LoginWithApple(Callback<LoginState> callback) override;
    void LogOut() override;

    // Takes the profile as it is, with its statistics. Answers to SaveMe and SaveChild go through
    // TakeSaved instead, which keeps the known figures of a child.
    void OnSaved(Record<Model::User> user) override;
    void SaveMe(const Model::User& user, const Model::Text& password, const Model::Text& oldPassword,
                const Model::Text& email, Callback<SavedState> callback) override;
    void SaveChild(const Model::Child& child, const Model::Text& password, Callback<SavedState> callback,
                   bool usernameChanged) override;

    void Login(Callback<LoginState> callback, const std::string& userName,
               const std::string& password) override;
    // `okayCb` gets the account as soon as it is taken over; `callback` waits for the user tables
    // as well.
    void LoginWithSSO(Callback<LoginState> callback, const std::string& token, const std::string& ssoId,
                      AccountCallback okayCb) override;
    void StartSSOLoginProcessWithClientCode(TextCallback onSuccess, ErrorMessage errorCallback,
                                            const std::string& ssoId, const std::string& ssoClientCode,
                                            const std::string& returnUrl) override;
    void StartSSOLoginProcessWithClientToken(TextCallback onSuccess, ErrorMessage errorCallback,
                                             const std::string& ssoId, const std::string& ssoClientToken,
                                             const std::string& returnUrl) override;
    void StartSSOBookLoginProcessWithClientCode(TextCallback onSuccess, ErrorMessage errorCallback,
                                                const std::string& bookId, const std::string& ssoId,
                                                const std::string& ssoClientCode,
                                                const std::string& returnUrl) override;
    void StartSSOBookLoginProcessWithClientToken(TextCallback onSuccess, ErrorMessage errorCallback,
                                                 const std::string& bookId, const std::string& ssoId,
                                                 const std::string& ssoClientToken,
                                                 const std::string& returnUrl) override;
    void LoginWithAccessToken(Callback<LoginState> callback, const std::string& accessToken) override;
    void LoginWithOTP(Callback<LoginState> callback, const std::string& mobileNumber,
                      const std::string& code) override;
    void LoginOTPMobilePassword(Callback<LoginState> callback, const std::string& mobileToken,
                                const std::string& mobileTokenPass) override;
    void LoginWithWebLibraryToken(Callback<LoginState> callback, const std::string& webLibraryToken) override;
    void LoginWithClassera(Callback<LoginState> callback) override;

    void RegisterAdultOTP(
        const Model::User& user, const Model::Text& password,
        std::function<void(const Model::Text& code, const Model::Text& mobileToken, Code)> callback) override;
    void RegisterAdult(const Model::User& user, const Model::Text& password,
                       Callback<RegisteredState> callback) override;
    void RegisterChild(const Model::Child& child, const Model::Text& password,
                       Callback<RegisteredState> callback) override;
    void PasswordRecovery(Callback<RecoveryState> callback, const std::string& email) override;
    void DeleteChild(const std::string& childId, Callback<DeleteState> callback) override;

private:
    // Decides what a failure does. Login and RefreshToken may sign out, Get may fall back to the
    // stored account, and the others touch the state only when the connection is lost while
    // Online_LoggedIn.
    enum class RequestType { Login, Save, Get, PasswordRecovery, Register, RefreshToken, ChildDelete };
    using Children = std::optional<Records<Model::Child>>;
    using Done = std::function<void()>;
    using SendSignIn = std::function<void(IAccountEndpoint::AccountCallback, ErrorMessage)>;

    TableFiles::MakeText MakeFile() override;
    void DatabaseLoaded() override;
    void NoDataLoaded() override;
    void OnRefreshReqested() override;
    void AskServer() override;
    void DataStored() override {}

    void KeepTokens();
    void AutomaticLogin();
    void FetchAccount(RequestType type);
    void RefreshToken(const ErrorMessage& onFailure);
    void OnTokenRecived();
    // `children` without a value means that the answer didn't tell them, which is not the same as
    // an empty list. `done` may be empty.
    void OnRemoteDataArrived(const Record<Model::User>& user, const Children& children, const Done& done);
    void RefreshUserTables(std::size_t index, const Done& done);

    bool HasQueued(const std::string& childId) const;
    void KeepStatistics();
    void KeepGoal(const Model::User& next);
    void TakeStatistics(const Record<Model::User>& user);
    void TakeSaved(const Record<Model::User>& user);

    // Handles a failure, and then tells its code to `callback`.
    ErrorMessage OnFailure(RequestType type, std::function<void(Code)> callback = {});
    void OnRequestFailed(const std::string& message, Model::ErrorCode code, RequestType type);
    void FallBackToStored();

    // Calls `send` before it returns, so `send` may capture by reference.
    void SignIn(const Callback<LoginState>& callback, const SendSignIn& send,
                const AccountCallback& okayCb = {});

    void SetInnerState(UsertableInnerState state);
    void CallLoginCheck(LoginState state);

    IAccountEndpoint& mEndpoint;
    IAccountOTPEndpoint& mOTPEndpoint;
    const IConfigDataProvider& mConfiguration;
    // Not owned. Refreshed in this order, each after the one before has answered.
    std::vector<IDatabaseRemote*> mUserTables;
    // May stay null; then it is skipped.
    DatabaseRemoteTable* mGameResults = nullptr;
    // Not owned, and used without a check by HasQueued and TakeStatistics.
    IDataSender<Model::BookReadingData>* mReadings = nullptr;

    // What holds while the program runs. The same fields in `database` are brought up to date only
    // when the file is made, so read them here.
    ActiveUser mActiveUser;
    // Change it through SetInnerState, or listeners and a waiting IsLoggedIn would not hear of it.
    UsertableInnerState mInnerState = UsertableInnerState::NoInformation;
    // Cleared by new tokens, an arrived account, a sign-out or a refused renewal.
    bool mHasOldTokens = false;  // of an earlier run
    // Set by forced refreshes, saves, registrations and deletions; cleared when FetchAccount sends
    // a new request.
    bool mIsOvertaken = false;   // the server was told something since it was asked for the account
    Event<UsertableInnerState> mInnerStateChanged;
    Event<> mRecordsArrived;
    std::function<void(LoginState)> mLoginCheck;  // whoever asked last whether somebody is signed in
};
