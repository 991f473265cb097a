/*
 * Answers the queries about people, each with a newly made model. A query finds its user through
 * Users or DashboardChild and hands it to the builders of UserModels; the link query reads
 * LinkState instead. The result is never null: where there is nobody to show, it is a guest, a
 * blank card or an empty list. The lines at the end register the functions by their names.
 */
#include "base/Culture.h"
#include "base/Logging.h"
#include "local_db/LocalData.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/models/users/DeeplinkInformation.h"
#include "session/DashboardChild.h"
#include "session/LinkState.h"
#include "session/UserModels.h"
#include "session/Users.h"

using ScreenModel::Profile;
using ScreenModel::UserBase;

namespace {

// Without a user the card is blank, while CreateProfileFromUser alone would fill in the guest's
// name and monogram.
std::shared_ptr<Profile> CreateProfileOrEmpty(const Record<Model::User>& user) {
    return user ? Query::CreateProfileFromUser(user) : std::make_shared<Profile>();
}

}  // namespace

namespace Query {

std::shared_ptr<UserBase> ActiveUser() {
    LogInfo("ActiveUser query run:");
    auto model = GetUser(Users::GetActive());
    // Set here and not in GetUser, so the other queries that return a UserBase leave this flag at
    // its default.
    model->isSampleBooksTabAvailable = !LocalData::GetSampleBooks().empty();
    return model;
}

std::shared_ptr<UserBase> LoggedInUser() {
    LogInfo("LoggedInUser query run:");
    return GetUser(Users::GetLoggedIn());
}

std::shared_ptr<ScreenModel::ProfileSelector> ProfileSelector() {
    LogInfo("ProfileSelector query run:");
    auto model = std::make_shared<ScreenModel::ProfileSelector>();
    const auto account = Users::GetLoggedIn();
    // Made even when nobody is logged in, so the selector has at least one card, if only the
    // guest's.
    const auto ownCard = CreateProfileFromUser(account);
    ownCard->isMainProfile = true;
    model->items.push_back(ownCard);
    // A guest and a child with a login of its own get no further cards.
    if (!account || Users::AsChild(account)) return model;
    model->canAddChild = true;
    for (const auto& child : Users::GetChildren()) model->items.push_back(CreateProfileFromUser(child));
    return model;
}

std::shared_ptr<ScreenModel::DeeplinkInformation> DeeplinkInformation() {
    LogInfo("DeeplinkInformation query run");
    auto model = std::make_shared<ScreenModel::DeeplinkInformation>();
    model->returnUrl = LinkState::returnUrl;
    model->isReturnUrlAvailable = !model->returnUrl.empty();
    return model;
}

std::shared_ptr<UserBase> DashboardActiveUser() {
    LogInfo("ActiveUser query run:");
    return GetUser(DashboardChild::GetTarget());
}

std::shared_ptr<Profile> DashboardAccount() { return CreateProfileOrEmpty(Users::GetActive()); }
std::shared_ptr<Profile> DashboardStatAccount() { return CreateProfileOrEmpty(DashboardChild::GetTarget()); }
std::shared_ptr<Profile> DashboardProfileDetails() { return DashboardStatAccount(); }

std::shared_ptr<ScreenModel::DashboardChildren> DashboardChildren() {
    auto model = std::make_shared<ScreenModel::DashboardChildren>();
    if (!UserIsTeacherOrParent(Users::GetActive())) return model;
    for (const auto& child : Users::GetChildren()) {
        const auto card = CreateProfileFromUser(child);
        // Read before the card is added, so an empty list means that this card is the first.
        card->isFirst = model->items.empty();
        card->isLast = model->items.size() == 2;
        model->items.push_back(card);
    }
    return model;
}

// The children that the dashboard doesn't show.
std::shared_ptr<ScreenModel::DashboardChildren> DashboardStatChildren() {
    auto model = std::make_shared<ScreenModel::DashboardChildren>();
    const auto shown = DashboardChild::GetTarget();
    // The target is null for a grown-up without children and without a choice. An active child
    // gets an empty list too, so it doesn't see its siblings here.
    if (!shown || !UserIsTeacherOrParent(Users::GetActive())) return model;
    auto children = Users::GetChildren();
    std::ranges::stable_sort(children, [](const auto& a, const auto& b) {
        // The greater name goes first, so "Ben" comes before "Ann", and children without a name
        // come last.
        return Culture::Compare(a->name.value_or(""), b->name.value_or("")) > 0;
    });
    for (const auto& child : children) {
        if (!Users::IsSame(child, shown)) model->items.push_back(CreateProfileFromUser(child));
    }
    return model;
}

}  // namespace Query

REGISTER_QUERY(ActiveUser);
REGISTER_QUERY(LoggedInUser);
// The second argument appears for those queries whose model holds a list of profiles.
REGISTER_QUERY(ProfileSelector, Profile);
REGISTER_QUERY(DeeplinkInformation);
REGISTER_QUERY(DashboardActiveUser);
REGISTER_QUERY(DashboardAccount);
REGISTER_QUERY(DashboardStatAccount);
REGISTER_QUERY(DashboardProfileDetails);
REGISTER_QUERY(DashboardChildren, Profile);
REGISTER_QUERY(DashboardStatChildren, Profile);
