// What stands around the library's shelves: the banner, the top bar and the greeting.

#include "base/Logging.h"
#include "base/Shuffle.h"
#include "collections/aggregates/BookPlaylistsCache.h"
#include "data_model/providers/IStatisticsProvider.h"
#include "local_db/LocalData.h"
#include "notifications/NotificationList.h"
#include "screens/framework/pictures/MemoryOptimizer.h"
#include "screens/framework/queries/QueryConstants.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/framework/translation/Wording.h"
#include "screens/layout/Mobile.h"
#include "screens/models/library/LibraryData.h"
#include "screens/models/library/LibrarySlideshow.h"
#include "screens/models/library/Welcome.h"
#include "session/ChosenLevels.h"
#include "session/Restrictions.h"
#include "session/Users.h"

using ScreenModel::LibrarySlideshow;
using ScreenModel::LibrarySlideshowBook;

namespace {

constexpr std::size_t slidesOnLowMemory = 5;

void AddBookSlides(LibrarySlideshow& slideshow, const LevelFilter& level) {
    const auto hasSlide = [&](const Model::Book& book) {
        // The picture is part of the test: a featured book of an accepted level is still passed
        // over when the optimal address of its picture is empty, as its slide would have nothing
        // to show.
        return book.isFeatured && level.Accepts(book.terms) && book.featuredImageUrls &&
               !book.featuredImageUrls->GetOptimal().empty();
    };
    std::string pictures = "SlidshowPictures\n";
    for (const auto& book :
         LocalData::bookTable().SelectItems(hasSlide, By<Model::Book>(&Model::Book::featuredOrder))) {
        auto& slide = slideshow.AddItem<LibrarySlideshowBook>();
        slide.id = book->GetId();
        slide.feauteredImage = DynamicImage(book->featuredImageUrls);
        pictures += slide.id + "\n" + slide.feauteredImage.url + "\n";
    }
    LogInfo(pictures);
}

void AddPlaylistSlides(LibrarySlideshow& slideshow, const LevelFilter& level) {
    for (const auto& playlist : BookPlaylistsCache::GetItems()) {
        // Playlists have no featured flag to test. Having featured pictures is what puts one in
        // the banner, provided that its levels are accepted.
        if (!playlist->featuredImageUrls || !level.Accepts(playlist->levels)) continue;
        auto& slide = slideshow.AddItem<LibrarySlideshowBook>();
        // The slide's own id is left unset here, so a playlist's slide can be told from a book's
        // by which of the two ids it carries.
        slide.playlistId = playlist->id;
        slide.feauteredImage = DynamicImage(playlist->featuredImageUrls);
    }
}

// The room that the bell takes, with a number of that many digits beside it.
float GetTopMenuOffset(std::size_t digits) {
    // Zero has to leave here, since digits is unsigned and the subtraction below would wrap around
    // to a huge number.
    if (digits == 0) return Mobile::IsMobile() ? -155 : -148;
    const auto furtherDigits = static_cast<float>(digits - 1);
    // The first digit is part of the base and each further one widens the room. On a phone 7
    // notices give -295, 12 give -330 and 120 give -365; elsewhere the same counts give -207, -237
    // and -267.
    return Mobile::IsMobile() ? -295 - 35 * furtherDigits : -207 - 30 * furtherDigits;
}

}  // namespace

namespace Query {

std::shared_ptr<LibrarySlideshow> LibraryScreenSlideshow() {
    // This stands before the return for phones, so the playlists are brought up to date there too,
    // although no slides are made.
    BookPlaylistsCache::Update();
    auto slideshow = std::make_shared<LibrarySlideshow>();
    if (Mobile::IsMobile()) return slideshow;

    const LevelFilter level;
    AddBookSlides(*slideshow, level);
    AddPlaylistSlides(*slideshow, level);
    // The shuffle has to come before the cut. Books are added first, so cutting alone would keep
    // the same leading books and rarely reach a playlist. Of 8 slides 5 chosen at random remain; 3
    // slides all remain, but in a new order.
    if (!MemoryOptimizer::CanUseHighMemory()) {
        Shuffle(slideshow->items);
        slideshow->items.resize(std::min(slideshow->items.size(), slidesOnLowMemory));
    }
    slideshow->hasSlides = !slideshow->items.empty();
    LogInfo("LibraryScreenSlideshow query run");
    return slideshow;
}
REGISTER_QUERY(LibraryScreenSlideshow, LibrarySlideshowBook);

std::shared_ptr<ScreenModel::LibraryData> LibraryData() {
    auto data = std::make_shared<ScreenModel::LibraryData>();
    data->hasLevelSelector = LibraryHasLevelSelector();
    const auto user = Users::GetActive();
    if (user && Restrictions::IsUserDataAvailable()) {
        const std::size_t count = GetNotifications(user, 0, true)->items.size();  // as its screen lists them
        data->hasNotificationIcon = true;
        data->hasNotificationCount = count > 0;
        // The text stays empty for a count of 0, and its length is what picks the offset below: no
        // text gives the narrow room of a bare bell, while "12" counts as two digits.
        if (count > 0) data->notificationCount = std::to_string(count);
        data->topMenuOffset = GetTopMenuOffset(data->notificationCount.size());
    }
    if (Users::AsChild(user))
        data->dailyGoalProgress = LocalData::statisticsProvider().TodayGoalProgress(user->GetId());
    return data;
}
REGISTER_QUERY(LibraryData);

std::shared_ptr<ScreenModel::Welcome> Welcome() {
    auto welcome = std::make_shared<ScreenModel::Welcome>();
    const auto user = Users::GetActive();
    const std::string hello = TranslationManager::GetTranslation("welcome_header");
    const std::string name = user ? user->GetName() : "";
    welcome->header = hello + (user ? " " + name + " !" : "!");
    // The choice hangs on the name and not on the user, so a user whose name is empty is greeted
    // with the same wording as a guest.
    welcome->greeting = Wording::Fill(name.empty() ? "welcome_anyone" : "welcome_by_name", {hello, name});
    const auto badge =
        Users::AsChild(user) ? LocalData::statisticsProvider().GetStreakBadge(user->GetId()) : nullptr;
    // A badge without pictures does not count as a streak, so isStreak also promises that
    // streakPicture has been set.
    if (badge && badge->iconUrls) {
        welcome->isStreak = true;
        welcome->streakPicture = DynamicImage(badge->iconUrls);
    }
    return welcome;
}
REGISTER_QUERY(Welcome);

}  // namespace Query
