/*
 * Holds answered tests in two stages: queued until the server takes them, then sent until its list
 * shows the answers. Add queues and sends, OnSent moves a test to the second stage and asks for a
 * refresh, and ForgetListed ends it. GetItems lays both stages over the server's list.
 */
#include "local_db/children/DatabaseTakenTests.h"

#include "api/endpoints/children/ComprehensionTestEndpoint.h"
#include "base/Logging.h"

DatabaseTakenTests::DatabaseTakenTests(Name name, const IDataProvider<Model::CompTest>& listed,
                                       IDatabaseRemote& remote, const IUserProvider& users)
    : DatabaseTableOf(std::move(name)), mListed(listed), mRemote(remote), mUsers(users) {}

void DatabaseTakenTests::Add(Model::CompTest taken) {
    LoadFromDisk();
    const auto test = std::make_shared<Model::CompTest>(std::move(taken));
    // A test taken again replaces its queued predecessor, so each id is queued once.
    std::erase_if(database.mElements, [&](const auto& other) { return !other || other->id == test->id; });
    database.mElements.push_back(test);
    mState.SetStateToUpToDate();
    SaveInThisFrame();
    Send(test);
}

void DatabaseTakenTests::SendIfNeeded() {
    ForgetListed();
    // A copy, because OnSent erases from the queue.
    for (const auto& test : std::vector(database.mElements)) {
        if (test && mUsers.IsUserHavePermission(test->GetUserId())) Send(test);
    }
}

const OrderedMap<std::string, Record<Model::CompTest>>& DatabaseTakenTests::GetItems() const {
    // The merge is made anew at each call, so a reference from an earlier call shows the new
    // content.
    mMerged.clear();
    for (const auto& test : mListed.GetAll()) mMerged[test->GetId()] = test;
    for (const auto* queue : {&database.mElements, &database.mSentElements}) {
        for (const auto& taken : *queue) {
            const auto listed = taken ? mMerged.find(taken->GetId()) : mMerged.end();
            // An answer from the server wins over the local one, and a test that the server does
            // not list is not added.
            if (listed != mMerged.end() && !listed->second->IsAnswered()) listed->second = taken;
        }
    }
    return mMerged;
}

void DatabaseTakenTests::Send(const Record<Model::CompTest>& test) {
    // The set compares records, not ids, so a test taken again goes out even while its predecessor
    // is under way.
    if (!mUnderWay.insert(test).second) return;
    ComprehensionTestEndpoint::SendComprehensionTestForUser(
        mUsers.GetUser(test->GetUserId()), test, WhileAlive([this, test] { OnSent(test); }),
        WhileAlive([this, test](const std::string& message, Model::ErrorCode code) {
            mUnderWay.erase(test);
            LogError("Error during sending AICompTest results:\n" + message + " " + Model::GetName(code));
        }));
}

void DatabaseTakenTests::OnSent(const Record<Model::CompTest>& test) {
    mUnderWay.erase(test);
    const auto queued = std::find(database.mElements.begin(), database.mElements.end(), test);
    // Add may have replaced the test meanwhile; the newer record is then sent on its own.
    if (queued == database.mElements.end()) return;
    LogInfo("Successfully sent AI Comp Test Result!");
    database.mSentElements.push_back(*queued);
    database.mElements.erase(queued);
    SaveInThisFrame();
    mRemote.RefreshTable(WhileAlive([this](TableState) { ForgetListed(); }), true);
}

void DatabaseTakenTests::ForgetListed() {
    const auto isListed = [this](const auto& sent) {
        const auto listed = sent ? mListed.GetById(sent->GetId()) : nullptr;
        // A test that the server no longer lists is forgotten too, as no answer would ever show up
        // for it.
        return !listed || listed->IsAnswered();
    };
    if (std::erase_if(database.mSentElements, isListed) > 0) SaveInThisFrame();
}
