/*
 * Builds the rows of the notification screen from a user's inbox, in the inbox's order.
 * GetNotifications fills in text, link and date, and AddSubject sets kind and picture by the link,
 * or by the type when the link is empty. A row for which AddSubject returns false is dropped, and
 * placeholders then fill the list. Pictures come from local records, so a missing record leaves a
 * row without one.
 */
#include "notifications/NotificationList.h"

#include <algorithm>

#include "base/Replace.h"
#include "base/Unicode.h"
#include "collections/aggregates/BookPlaylistsCache.h"
#include "data_model/catalogue/Book.h"
#include "local_db/LocalData.h"
#include "notifications/Inbox.h"
#include "notifications/LinkTargets.h"
#include "notifications/LocalNotifications.h"
#include "notifications/NotificationLink.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/framework/translation/Wording.h"
#include "text/TextMarkup.h"

namespace {

using Row = ScreenModel::Notification;
namespace Link = NotificationLink;

template <class Item>
void ShowCover(Row& row, const Record<Item>& item) {
    if (!item || !item->coverUrls) return;
    row.coverImage = DynamicImage(item->coverUrls);
    row.hasCoverImage = true;
}

void ShowBadge(Row& row, const Record<Model::Badge>& badge) {
    if (!badge || !badge->iconUrls) return;
    row.coverImage = DynamicImage(badge->iconUrls);
    row.hasCoverImage = true;
}

void ShowStreak(Row& row) {
    // An optional without a value equals no number, so an unreadable count sets typeStreak alone,
    // as does a count such as 7.
    const auto days = Link::GetStreakDays(row.link);
    row.typeStreak = true;
    row.streak2 = days == 2;
    row.streak5 = days == 5;
    row.streak10 = days == 10;
    row.streak20 = days == 20;
}

// False when the row tells of a recording that hasn't arrived yet.
bool AddSubject(Row& row, const Model::Notification& message,
                const Records<Model::AnalizedVoices>& recordings) {
    const std::string& link = row.link;
    const std::string lowerLink = Unicode::ToLower(link);
    if (link.empty()) {
        row.typeNoChildren = message.type == LocalNotifications::noChildType;
        row.typeReadMore = message.type == LocalNotifications::readStreakType;
    } else if (link.starts_with(Link::book)) {
        ShowCover(row, LinkTargets::GetBookFromLink(link));
    } else if (link.starts_with(Link::playlist)) {
        ShowCover(row, LinkTargets::GetPlaylistFromLink(link, Link::playlist));
    } else if (link.starts_with(Link::playlistBadge)) {
        const auto playlist = LinkTargets::GetPlaylistFromLink(link, Link::playlistBadge);
        // The link's id names the playlist, not the badge; the badge is found through the
        // playlist's badgeId.
        if (playlist) ShowBadge(row, LocalData::badgeTable().GetById(playlist->badgeId));
    } else if (link.starts_with(Link::levelTest)) {
        row.typeTestAssign = true;
    } else if (link.starts_with(Link::compTest)) {
        row.typeCompTestAssign = true;
    } else if (link.starts_with(Link::recording)) {
        row.typeVoiceRecording = true;
        const std::string id = Link::GetId(link, Link::recording);
        const auto found =
            std::ranges::find_if(recordings, [&](const auto& each) { return each->recordingId == id; });
        if (found == recordings.end()) return false;
        ShowCover(row, LocalData::bookTable().GetById((*found)->bookId.value_or("")));
    } else if (lowerLink.starts_with(Link::bookBadge)) {
        row.typeBookBadge = true;
        const auto book = LocalData::bookTable().GetById(lowerLink.substr(Link::bookBadge.size()));
        if (book) ShowBadge(row, book->badges);
    } else if (lowerLink.starts_with(Link::streakBadge)) {
        ShowStreak(row);
    }
    return true;
}

}  // namespace

std::shared_ptr<ScreenModel::Notifications> Query::GetNotifications(const Record<Model::User>& user,
                                                                    int fillup, bool getAdditionaldata) {
    // Comes before the rows are made, as the playlist links are looked up in this cache.
    BookPlaylistsCache::Update();
    auto model = std::make_shared<ScreenModel::Notifications>();
    if (!user) return model;
    const std::string tapHere = TranslationManager::GetTranslation("tap_here_unformatted");
    const std::string tapHereFormatted = TranslationManager::GetTranslation("tap_here_formatted");
    const auto recordings = Inbox::GetRecordings(user->GetId());

    for (const auto& message : Inbox::GetAll(user->GetId())) {
        auto row = std::make_shared<Row>();
        row->id = message->GetId();
        // Escaped before the replacement below, so that markup in the message itself shows as text
        // while any in tapHereFormatted keeps its effect.
        row->message = EscapeMarkup(message->message.value_or(""));
        if (!tapHere.empty()) row->message = ReplaceAll(row->message, tapHere, tapHereFormatted);
        row->link = message->link.value_or("");
        // Counts the rows kept so far and not the messages, so a dropped one doesn't disturb the
        // alternation: rows 0, 2 and 4 are outlined.
        row->outLined = model->items.size() % 2 == 0;
        row->createdAt = Wording::Date("date_and_time", message->createdAt.ToLocal());
        // Without the additional data AddSubject isn't called, so no message is dropped, not even
        // one whose recording is still missing.
        if (!getAdditionaldata || AddSubject(*row, *message, recordings)) model->items.push_back(row);
    }

    // Set before the filling, so it speaks of real messages only. With 2 messages and a fillup of
    // 5, 3 placeholders follow; with 6 messages none do, and without a message the list stays
    // empty.
    model->hasNotifications = !model->items.empty();
    while (model->hasNotifications && std::ssize(model->items) < fillup)
        model->AddItem<Row>().isPlaceholder = true;
    return model;
}
