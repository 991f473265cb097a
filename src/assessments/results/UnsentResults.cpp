/*
 * Holds unsent test results by child, mirrors them in the preferences and sends them until the
 * server accepts them. A level goes out in one step; a reading is scored first and then saved with
 * the child's record. OnFrame drives the retries, and the OnLevelAccepted and OnScoreAccepted
 * callbacks remove what has arrived. Callbacks come late, so they look the results up again and
 * compare level or date before they change anything. When both kinds wait, two flags settle which
 * is newer and whether the level must be sent again.
 */
#include "assessments/results/UnsentResults.h"

#include "api/endpoints/EndpointProvider.h"
#include "assessments/results/StoredJson.h"
#include "base/Clock.h"
#include "data_model/providers/IDatabaseRemote.h"
#include "data_model/providers/ITermProvider.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "local_db/users/ActiveChild.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "session/ChosenLevels.h"
#include "session/Users.h"

REGISTER_COMPONENT(UnsentResults);

namespace {

// Under another key, results that are already on the disk would no longer be found.
constexpr const char* storeKey = "UnsentTestResults";

Record<Model::Child> FindChild(const std::string& id) {
    return Users::AsChild(LocalData::userProvider().GetUser(id));
}

// Dates travel to the server and back as text, in whole seconds.
bool IsSameTest(const std::optional<ReadingResult>& reading, const DateTime& takenAt) {
    return reading && reading->takenAt.ToBritish() == takenAt.ToBritish();
}

void ShowBooksOfNewLevel(const Record<Model::Child>& child) {
    if (!Users::IsSame(child, Users::GetActive())) return;
    ChosenLevels::library.SelectChildLevelForced();
}

// Titles are compared as text: level 7 matches "7", but not "07".
bool IsAtLevel(const Record<Model::Child>& child, int level) {
    return child && child->level && child->level->title == std::to_string(level);
}

// A level that is hidden from the child changes nothing.
void SetLevelLocally(const std::string& childId, int level) {
    const auto child = FindChild(childId);
    if (!child) return;
    for (const auto& term : LocalData::termProvider().GetLevelTermsForcedAll()) {
        if (term->title != std::to_string(level) || IsHiddenLevel(child.get(), term->GetId())) continue;
        auto newLevel = std::make_shared<Model::Level>();
        newLevel->id = term->id;
        newLevel->title = term->title;
        newLevel->taxonomyId = term->taxonomyId;
        // A changed copy is saved, so other holders of the old record don't see it change under
        // them.
        auto changed = std::make_shared<Model::Child>(*child);
        changed->level = newLevel;
        LocalData::userProvider().OnSaved(changed);
        LogInfo("[ASSESSMENT] User.level.title: " + *term->title + " (" + term->GetId() + ")");
        return;
    }
}

// Needs the date, ability and uncertainty together; if one is missing, the test is scored without
// a prior. Days are cut to whole ones: 36 hours count as 1.
std::optional<WebProvider::Prior> GetPrior(const Record<Model::Child>& child, const DateTime& takenAt) {
    if (!child || !child->lexileTestDate || !child->ability || !child->uncertaintity) return {};
    constexpr double secondsPerDay = 24 * 60 * 60;
    const DateTime& last = *child->lexileTestDate;
    const double days =
        takenAt.SecondsSince(last.zone == DateTime::Zone::Local ? last.ToUtc() : last) / secondsPerDay;
    return WebProvider::Prior{*child->ability, *child->uncertaintity, static_cast<int>(days)};
}

}  // namespace

void UnsentResults::Describe(Fields& f) {
    Component::Describe(f);
    f("resendInterval", mResendInterval);
    f.Value("childCount", &UnsentResults::GetChildCount);
}

void UnsentResults::OnCreate() {
    // The first component stays the instance; a later one removes its own object before it reads
    // or subscribes to anything.
    if (Instance) return GetObject().Destroy();
    Instance = this;
    // Must come before HoldLevels, which works on the results that are read here. The direct call
    // below covers records that are there already, the subscription those that arrive later.
    ReadStoredJson(storeKey, mResults);
    LocalData::userProvider().RecordsArrived().Add(this, &UnsentResults::HoldLevels);
    HoldLevels();
}

// Results of another account's children wait until that one is signed in again.
void UnsentResults::OnFrame() {
    if (mResults.empty() || Clock::GetRealTime() < mNextTry) return;
    if (LocalData::userProvider().InnerState() != UsertableInnerState::Online_LoggedIn) return;
    // Walks a copy, because Store can add or erase entries while results are being sent.
    for (const auto& [childId, results] : OrderedMap(mResults)) {
        if (!LocalData::userProvider().IsUserHavePermission(childId)) continue;
        // Set before sending, and just for a child of this account. If all results belong to
        // others, the next frame looks again, so signing in needs no extra signal.
        Postpone();
        // An accepted level is kept to follow the score, so it waits for OnScoreAccepted.
        if (!results.isLevelAccepted) ResendLevel(childId);
        ResendReading(childId);
    }
}

void UnsentResults::Postpone() { mNextTry = Clock::GetRealTime() + mResendInterval; }

// Gives a copy, empty for an unknown child. A change to it counts once it goes back through Store.
UnsentResults::Results UnsentResults::Find(const std::string& childId) const {
    const auto results = mResults.find(childId);
    return results == mResults.end() ? Results() : results->second;
}

// The one place that changes the results after they are loaded. A child with neither kind is
// dropped, and the whole map is written each time, so disk and memory agree.
void UnsentResults::Store(const std::string& childId, const Results& results) {
    mResults[childId] = results;
    if (!results.level && !results.reading) mResults.erase(childId);
    Preferences::Set(storeKey, Json::Write(mResults));
}

// The placement test

void UnsentResults::KeepLevel(const std::string& childId, int level) {
    // Marks the level as newer than any waiting reading, and as not accepted, even if an earlier
    // level was. It is stored first, so it is on the disk before the child's record changes.
    Store(childId, {level, Find(childId).reading, true});
    Postpone();
    SetLevelLocally(childId, level);
    ShowBooksOfNewLevel(FindChild(childId));
}

// A level that the server doesn't have yet stays the child's, whatever its record of the child says.
void UnsentResults::HoldLevels() {
    for (const auto& [childId, results] : mResults) {
        const bool isUnknown = results.level && !results.isLevelAccepted;
        // A record that has the level already isn't saved again.
        if (isUnknown && !IsAtLevel(FindChild(childId), *results.level))
            SetLevelLocally(childId, *results.level);
    }
}

void UnsentResults::SendLevel(const std::string& childId, int level, Outcome outcome) {
    EndpointProvider::AccountEndpoint().SetChildLevel(
        [=, self = Ref(this)] {
            // The component may be gone when the answer comes. The caller still hears of the
            // success.
            if (self) self->OnLevelAccepted(childId, level);
            outcome({});
        },
        [=](const std::string&, Model::ErrorCode code) { outcome(code); }, childId, std::to_string(level));
}

void UnsentResults::ResendLevel(const std::string& childId) {
    if (const auto level = Find(childId).level) SendLevel(childId, *level, [](auto) {});
}

void UnsentResults::OnLevelAccepted(const std::string& childId, int level) {
    Results results = Find(childId);
    // Another level was kept meanwhile: if 5 was sent and 7 is waiting now, the answer for 5 must
    // not clear the 7.
    if (results.level != level) return;
    // An older score moves the level when it arrives, so this one must follow it once more.
    results.isLevelAccepted = results.reading && results.isLevelNewer;
    if (!results.isLevelAccepted) results.level.reset();
    Store(childId, results);
    LocalData::userTable().RefreshTable({}, true);
}

// The reading-level test

void UnsentResults::KeepReading(const std::string& childId, const ReadingResult& reading) {
    // A waiting level is now the older one, so OnScoreAccepted will drop it if it is still there.
    Store(childId, {Find(childId).level, reading, false});
    Postpone();
}

bool UnsentResults::HasReading(const std::string& childId) const { return Find(childId).reading.has_value(); }

void UnsentResults::Score(const std::string& childId, const ReadingResult& reading,
                          WebProvider::Scored scored) {
    // Read before the score is saved, since SendScore overwrites the ability, uncertainty and date
    // that the prior is made of.
    const auto prior = reading.usesPrior ? GetPrior(FindChild(childId), reading.takenAt) : std::nullopt;
    mScoring.Score(
        reading.formId, reading.numberCorrect, prior, [=, this](std::optional<StandardScore> score) {
            // Another test may have been kept while this one was being scored. The score is stored
            // with its own test or not at all, but the caller gets it either way.
            if (Results results = Find(childId); score && IsSameTest(results.reading, reading.takenAt)) {
                results.reading->score = score;
                Store(childId, results);
            }
            scored(score);
        });
}

void UnsentResults::SendScore(const std::string& childId, const StandardScore& score, const DateTime& takenAt,
                              Outcome outcome) {
    const auto child = FindChild(childId);
    if (!child) return outcome(Model::ErrorCode::InvalidData);
    // The new values go into a copy, so the local record isn't altered by a save that fails.
    const auto changed = Model::Copy(*child);
    changed->id = childId;
    changed->ability = score.ability;
    changed->uncertaintity = score.uncertainty;
    changed->lexileTestDate = takenAt;
    const auto onSaved = [=, self = Ref(this)](SavedState state, IUserProvider::Code code) {
        // An error without a code becomes Exception, because an empty outcome would mean success.
        if (state == SavedState::Error)
            return outcome(code ? static_cast<Model::ErrorCode>(*code) : Model::ErrorCode::Exception);
        if (self) self->OnScoreAccepted(childId, takenAt);
        outcome({});
    };
    LocalData::userProvider().SaveChild(*changed, {}, onSaved, false);
}

// Takes up to two passes: the first asks for the score, which Score stores, and the second finds
// it and sends it. If sending fails, the next try starts from the stored score.
void UnsentResults::ResendReading(const std::string& childId) {
    const auto reading = Find(childId).reading;
    if (!reading) return;
    if (reading->score) return SendScore(childId, *reading->score, reading->takenAt, [](auto) {});
    Score(childId, *reading, [=, this](std::optional<StandardScore> score) {
        // The same test as in Score, so the score is known to be stored. Without it, the second
        // pass could ask for a score again.
        if (score && IsSameTest(Find(childId).reading, reading->takenAt)) ResendReading(childId);
    });
}

void UnsentResults::OnScoreAccepted(const std::string& childId, const DateTime& takenAt) {
    Results results = Find(childId);
    if (!IsSameTest(results.reading, takenAt)) return;
    results.reading.reset();
    // The score may have moved the level on the server, so a newer level counts as unsent again.
    // With level 7 kept after the test, 7 is sent once more, and OnLevelAccepted then removes it,
    // as no reading is left.
    results.isLevelAccepted = false;
    if (!results.isLevelNewer) results.level.reset();
    Store(childId, results);
    if (results.level) return ResendLevel(childId);
    ShowBooksOfNewLevel(FindChild(childId));
}
