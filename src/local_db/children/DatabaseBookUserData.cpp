/*
 * Keeps the server's records and the changes it has yet to confirm in two lists, and answers
 * look-ups from a view that merges both by book and child. A save appends a change, brings the
 * view up to date and sends the latest change of that book; the answer then replaces the server's
 * record and removes the changes it covers. Whole lists from the server pass through SetData,
 * which uses a step counter shared with the confirmations to tell which is newer. While readings
 * of a book wait to be sent, its reading figures stay as known here.
 */
#include "local_db/children/DatabaseBookUserData.h"

#include "local_db/users/ActiveChild.h"

namespace {

bool IsSame(const Model::BookUserData& a, const Model::BookUserData& b) {
    return a.bookId == b.bookId && a.userId == b.userId;
}

std::string GetKey(const Model::BookUserData& item) {
    return DatabaseBookUserData::MakeId(item.GetBookId(), item.GetUserId());
}

}  // namespace

DatabaseBookUserData::DatabaseBookUserData(IBookUserDataEndpoint& endpoint, Name name,
                                           const IUserProvider& users,
                                           const IDataProvider<Model::Book>& books,
                                           DatabaseTableBase& bookTable)
    : DatabaseTableOf(std::move(name)), mEndpoint(endpoint), mUsers(users), mBooks(books) {
    // The records in the view carry their books, so a change in the book table makes the view
    // stale. The next look-up builds it anew.
    bookTable.OnLocalDataAvailable.Add(this, &DatabaseBookUserData::ForgetView);
    bookTable.OnRemoteDataAvailable.Add(this, &DatabaseBookUserData::ForgetView);
}

// Looking up

const DatabaseBookUserData::Items& DatabaseBookUserData::GetItems() const {
    if (!mView) {
        mView = std::make_shared<Items>();
        MergeInto(*mView, [](const Item&) { return true; });
    }
    return *mView;
}

void DatabaseBookUserData::MergeInto(Items& items, const Predicate<Item>& isWanted) const {
    // The server's records come first and the changes after them in the order they were made, so
    // each is merged into the result so far. A record with two changes passes here three times.
    for (const auto* list : {&database.mElements, &database.mChangedElements}) {
        for (const auto& item : *list) {
            if (!isWanted(*item)) continue;
            auto& target = items[GetKey(*item)];
            // A new record is made for each merge, so those in the lists and those handed out
            // before stay as they are.
            auto merged = std::make_shared<Item>(target ? target->MergeValues(*item) : *item);
            merged->book = mBooks.GetById(item->GetBookId());
            target = std::move(merged);
        }
    }
}

void DatabaseBookUserData::OnItemChanged(const Item& item) {
    if (!mView) return;
    (*mView)[GetKey(item)].reset();
    // The entry was emptied first, so the merge starts from the lists and not from its own former
    // result. Both callers have just put a record of this book and child into a list, which fills
    // the entry again.
    MergeInto(*mView, [&](const Item& other) { return IsSame(item, other); });
}

Record<Model::BookUserData> DatabaseBookUserData::GetAciveUserDataByBookId(const std::string& bookId) const {
    const auto child = GetActiveChild(mUsers);
    return child ? GetById(MakeId(bookId, child->GetId())) : nullptr;
}

Records<Model::BookUserData> DatabaseBookUserData::SelectActiveUserItems(const Predicate<Item>& predicate,
                                                                         const Order<Item>& order) const {
    const auto child = GetActiveChild(mUsers);
    if (!child) return {};
    return SelectItems(
        [&](const Item& item) { return item.userId == child->id && (!predicate || predicate(item)); }, order);
}

// From the server

void DatabaseBookUserData::AskServer() {
    mState.UpdateRequestSent();
    // The step is taken before the request goes out. If the list is asked for at step 4 and a
    // change is confirmed before the answer, that change gets step 5, and as 5 > 4 SetData keeps
    // it.
    const auto onItems = [this, askedAt = ++mSteps](const Records<Item>& items, const std::string& userId) {
        UserDataArrived(userId, [=, this] { SetData(items, userId, askedAt); });
    };
    mEndpoint.GetItems(WhileAlive(onItems), GetUserErrorCallback());
}

void DatabaseBookUserData::SetData(const Records<Item>& items, const std::string& userId, int askedAt) {
    // The list may be older than what the server has confirmed since it was asked for.
    const auto isNewer = [&](const Record<Item>& item) {
        const auto saved = mSavedAt.find(GetKey(*item));
        return saved != mSavedAt.end() && saved->second > askedAt;
    };
    // This has to come before the erasure below, because KeepReadings looks up the figures known
    // so far.
    const Records<Item> arrived = mState.RemoteDataNeeded() ? items : KeepReadings(items);
    auto& elements = database.mElements;
    std::erase_if(elements, [&, uncounted = GetUncounted()](const auto& item) {
        // Records of this user that the new list lacks go as well, unless they were confirmed
        // after it was asked for.
        if (item->userId == userId) return !isNewer(item);
        // Whoever has signed out and comes back counts on from these.
        return !mUsers.IsUserHavePermission(item->GetUserId()) && !uncounted.contains(GetKey(*item));
    });
    // The same test as in the erasure, so a record that was kept there does not get an older twin
    // from the list.
    std::ranges::remove_copy_if(arrived, std::back_inserter(elements), isNewer);
    ForgetView();
}

// SetReadings has to be called before the first answer of the server arrives, since mReadings is
// dereferenced here.
std::unordered_set<std::string> DatabaseBookUserData::GetUncounted() const {
    std::unordered_set<std::string> keys;
    for (const auto& reading : mReadings->GetNotSent())
        keys.insert(MakeId(reading->GetBookId(), reading->GetUserId()));
    return keys;
}

// A book is counted together with the child's figures. Until these have a reading, it stays as read as it
// was.
Records<Model::BookUserData> DatabaseBookUserData::KeepReadings(Records<Item> items) const {
    const auto uncounted = GetUncounted();
    for (auto& item : items) {
        const std::string key = GetKey(*item);
        if (!uncounted.contains(key)) continue;
        const auto known = GetById(key);
        // A book not known yet gets the figures of an empty record, so they wait for the readings
        // too.
        const Item before = known ? *known : Item();
        const auto kept = std::make_shared<Item>(*item);
        // If timeSpent is 200 here and the server says 300 while a reading of the book waits, 200
        // stays. What is not among these four fields comes from the server.
        kept->pagesVisited = before.pagesVisited;
        kept->timeSpent = before.timeSpent;
        kept->lastPageVisited = before.lastPageVisited;
        kept->lastProcessedAt = before.lastProcessedAt;
        item = kept;
    }
    return items;
}

// To the server

void DatabaseBookUserData::Save(const Item& item) {
    LoadFromDisk();
    // The change must be in the list before OnItemChanged, which merges from the lists.
    database.mChangedElements.push_back(std::make_shared<const Item>(item));
    OnItemChanged(item);
    SaveSoon();
    SendChanges(item);
}

void DatabaseBookUserData::SendIfNeeded() {
    // The loop walks a copy, since an answer erases from the list itself. Of several changes to
    // one book the first call sends the latest, and while that is on its way mSending turns the
    // others away.
    for (const auto& item : Records<Item>(database.mChangedElements)) SendChanges(*item);
}

// One request at a time for each book, or the server might see an earlier change last.
void DatabaseBookUserData::SendChanges(const Item& item) {
    // The permission is tested first; otherwise a refused user would leave a key in mSending that
    // no answer removes.
    if (!mUsers.IsUserHavePermission(item.GetUserId()) || !mSending.insert(GetKey(item)).second) return;
    // There has to be a change of this book in the list, as the result of the search is
    // dereferenced.
    const Record<Item> latest =
        *std::ranges::find_if(database.mChangedElements.rbegin(), database.mChangedElements.rend(),
                              [&](const auto& change) { return IsSame(item, *change); });
    const auto onSaved = [this, latest](const Record<Item>& saved) {
        // The key goes before SaveReturned, which may send the next change of the same book and
        // would be turned away.
        mSending.erase(GetKey(*latest));
        SaveReturned(saved, latest);
    };
    const auto onError = [this, latest, fail = GetErrorCallback()](const std::string& message,
                                                                   Model::ErrorCode code) {
        // The change itself stays in the list, so SendIfNeeded can try it again.
        mSending.erase(GetKey(*latest));
        fail(message, code);
    };
    mEndpoint.SaveBookUserData(WhileAlive(onSaved), WhileAlive(onError), latest->GetUserId(), *latest);
}

// What was sent holds the changes before it. Those made since are sent now.
void DatabaseBookUserData::SaveReturned(const Record<Item>& item, const Record<Item>& sent) {
    const auto isSame = [&](const auto& other) { return IsSame(*item, *other); };
    auto& changes = database.mChangedElements;
    const auto later = std::ranges::find(changes, sent);
    // With a1, b1, a2, a3 in the list and a2 sent, a1 goes here and a2 in the next line. b1 and a3
    // stay, and a3 is sent at the end.
    changes.erase(std::remove_if(changes.begin(), later, isSame), later);
    std::erase(changes, sent);
    // KeepReadings may look up the record that is erased next, so it has to run first.
    const Records<Item> arrived = KeepReadings({item});
    std::erase_if(database.mElements, isSame);
    database.mElements.push_back(arrived.front());
    mSavedAt[GetKey(*item)] = ++mSteps;
    OnItemChanged(*item);
    SaveSoon();
    if (std::ranges::any_of(changes, isSame)) SendChanges(*item);
}
