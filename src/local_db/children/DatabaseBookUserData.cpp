#include "local_db/children/DatabaseBookUserData.h"

#include "local_db/users/ActiveChild.h"

namespace {

bool IsSame(const Model::BookUserData& a, const Model::BookUserData& b) {
    return a.bookId == b.bookId && a.userId == b.userId;
}

}  // namespace

DatabaseBookUserData::DatabaseBookUserData(IBookUserDataEndpoint& endpoint, Name name,
                                           const IUserProvider& users,
                                           const IDataProvider<Model::Book>& books,
                                           DatabaseTableBase& bookTable)
    : DatabaseTableOf(std::move(name)), mEndpoint(endpoint), mUsers(users), mBooks(books) {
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
    for (const auto* list : {&database.mElements, &database.mChangedElements}) {
        for (const auto& item : *list) {
            if (!isWanted(*item)) continue;
            auto& target = items[MakeId(item->GetBookId(), item->GetUserId())];
            auto merged = std::make_shared<Item>(target ? target->MergeValues(*item) : *item);
            merged->book = mBooks.GetById(item->GetBookId());
            target = std::move(merged);
        }
    }
}

void DatabaseBookUserData::OnItemChanged(const Item& item) {
    if (!mView) return;
    (*mView)[MakeId(item.GetBookId(), item.GetUserId())].reset();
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
    mEndpoint.GetItems(WhileAlive([this](const Records<Item>& items, const std::string& userId) {
                           UserDataArrived(userId, [=, this] { SetData(items, userId); });
                       }),
                       GetUserErrorCallback());
}

void DatabaseBookUserData::SetData(const Records<Item>& items, const std::string& userId) {
    auto& elements = database.mElements;
    std::erase_if(elements, [&](const auto& item) {
        return item->userId == userId || !mUsers.IsUserHavePermission(item->GetUserId());
    });
    elements.insert(elements.end(), items.begin(), items.end());
    ForgetView();
}

// To the server

void DatabaseBookUserData::Save(const Item& item) {
    LoadFromDisk();
    const auto change = std::make_shared<const Item>(item);
    database.mChangedElements.push_back(change);
    OnItemChanged(item);
    SaveSoon();
    SendChange(change);
}

void DatabaseBookUserData::SendIfNeeded() {
    for (const auto& item : Records<Item>(database.mChangedElements)) {
        if (mUsers.IsUserHavePermission(item->GetUserId())) SendChange(item);
    }
}

void DatabaseBookUserData::SendChange(const Record<Item>& item) {
    mEndpoint.SaveBookUserData(WhileAlive([this](const Record<Item>& saved) { SaveReturned(saved); }),
                               GetErrorCallback(), item->GetUserId(), *item);
}

void DatabaseBookUserData::SaveReturned(const Record<Item>& item) {
    const auto isSame = [&](const auto& other) { return IsSame(*item, *other); };
    std::erase_if(database.mElements, isSame);
    std::erase_if(database.mChangedElements, isSame);
    database.mElements.push_back(item);
    OnItemChanged(*item);
}
