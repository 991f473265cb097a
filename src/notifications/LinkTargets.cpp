/*
 * Turns the link of a message into a record or an open screen. Open chooses by the scheme; books
 * and playlists are looked up first, and tests and recordings need an active child. OpenAddChild
 * takes no link, but tells its target where to return before it opens it.
 */
#include "notifications/LinkTargets.h"

#include "collections/aggregates/BookPlaylistsCache.h"
#include "data_model/catalogue/Book.h"
#include "local_db/LocalData.h"
#include "notifications/NotificationLink.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "session/LevelTestLaunch.h"
#include "session/Users.h"

namespace {

void OpenPlaylist(std::string_view link) {
    const auto playlist = LinkTargets::GetPlaylistFromLink(link, NotificationLink::playlist);
    if (!playlist) return;
    PresenterNavigator::OpenScreen("BookPlaylistsDetails",
                                   QueryParamList::Of("BookPlaylists", {{"bookPlaylistsId", playlist->id}}));
}

void OpenLevelTest() {
    LevelTestLaunch::EventChooseForm({.isOnboarding = false, .isLibrary = false});
    PresenterNavigator::OpenScreen("LexileStart");
}

void OpenRecording(std::string_view link) {
    constexpr std::string_view name = "VoiceRecordingDetails";
    const std::string id = NotificationLink::GetId(link, NotificationLink::recording);
    // A recording link without an id still opens the screen, only without parameters, unlike a
    // book or playlist link.
    PresenterNavigator::OpenScreen(
        name, id.empty() ? nullptr : QueryParamList::Of(name, {{"selectedVoiceRecordingId", id}}));
}

}  // namespace

Record<Model::Book> LinkTargets::GetBookFromLink(std::string_view link) {
    const std::string id = NotificationLink::GetId(link, NotificationLink::book);
    return id.empty() ? nullptr : LocalData::FindAssignedBook(id);
}

Record<BookPlaylistsCacheItem> LinkTargets::GetPlaylistFromLink(std::string_view link,
                                                                std::string_view scheme) {
    // The caller names the scheme because playlist badges carry a playlist's id too.
    const std::string id = NotificationLink::GetId(link, scheme);
    return id.empty() ? nullptr : BookPlaylistsCache::Find(id);
}

void LinkTargets::Open(std::string_view link) {
    if (link.starts_with(NotificationLink::book)) return OpenBook(link);
    if (link.starts_with(NotificationLink::playlist)) return OpenPlaylist(link);
    // Stands below books and playlists because those open without an active child.
    if (!Users::GetActiveChild()) return;
    if (link.starts_with(NotificationLink::levelTest)) return OpenLevelTest();
    if (link.starts_with(NotificationLink::compTest)) return PresenterNavigator::OpenScreen("TestCenter");
    if (link.starts_with(NotificationLink::recording)) return OpenRecording(link);
}

void LinkTargets::OpenBook(std::string_view link) {
    const auto book = GetBookFromLink(link);
    if (!book) return;
    PresenterNavigator::OpenScreen(
        "BookDetails",
        QueryParamList::Of("BookDetails",
                           {{"bookId", book->GetId()}, {"bookSeriesId", ""}, {"bookPlaylistsId", ""}}));
}

void LinkTargets::OpenAddChild() {
    PresenterScreen* target = PresenterNavigator::GetPresenterScreen("AddChild");
    const PresenterScreen* origin = PresenterNavigator::GetActivePresenterScreen();
    if (!target || !origin) return;
    // Name and tab are handed over before OpenScreen, while the origin is still the active screen.
    target->GetObject().Send("SetRedirectScreen", {origin->GetName()});
    target->GetObject().Send("SetRedirectScreenTab", {origin->GetActiveTab()});
    PresenterNavigator::OpenScreen(target->GetName());
}
