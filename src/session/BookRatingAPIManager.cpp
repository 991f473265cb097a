/*
 * Fetches book ratings from the side service, keeps the last answer and looks up averages and own
 * stars in it. A change of the sign-in state or a rating that was taken starts a new query; its
 * answer replaces the whole list, notes whose stars it tells and raises EventRatingsArrived.
 * Queries and look-ups work through the one Instance: without it a query does nothing, and
 * look-ups give empty text or 0.
 */
#include "session/BookRatingAPIManager.h"

#include <algorithm>

#include "base/ForeignJson.h"
#include "base/FormatError.h"
#include "base/Logging.h"
#include "base/Numbers.h"
#include "data_model/providers/IUserProvider.h"
#include "local_db/LocalData.h"
#include "net/HttpAddress.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "session/Users.h"

REGISTER_COMPONENT(BookRatingAPIManager);

Ref<BookRatingAPIManager> BookRatingAPIManager::Instance;
Event<> BookRatingAPIManager::EventRatingsArrived;

namespace {

std::string GetActiveId() {
    const auto user = Users::GetActive();
    return user ? user->GetId() : "";
}

}  // namespace

void BookRatingAPIManager::OnCreate() {
    // A second component destroys its own object and leaves the first in place, with its list and
    // subscription.
    if (Instance) return GetObject().Destroy();
    Instance = this;
    LocalData::userProvider().InnerStateChanged().Add(this, &BookRatingAPIManager::OnSignInStateChanged);
}

void BookRatingAPIManager::OnSignInStateChanged(UsertableInnerState state) {
    using enum UsertableInnerState;
    // Every state but these three starts a query, so a state added to the enum will do so too.
    if (state != LogintSent && state != TokenUpdateSent && state != TokenArrived) QueryBookRatings();
}

void BookRatingAPIManager::QueryBookRatings() {
    if (!Instance) return;
    const std::string userId = GetActiveId();
    CustomAPI call;
    call.APIUri = CustomAPI::BookRatingUri();
    if (!userId.empty()) call.APIUri += "?userId=" + HttpAddress::Escape(userId);

    // The answer to an earlier one may be that of the user before.
    if (const auto& earlier = Instance->mRequest) earlier->Abort();
    // The id is captured on sending, so the stars are filed under the user they were asked for,
    // even if another is active by the time of the answer.
    const auto onAnswer = [manager = Instance, userId](const std::string& body) {
        if (manager) manager->Take(body, userId);
    };
    Instance->mRequest = call.Send({}, onAnswer, CustomAPI::RequestMethod::GET);
}

void BookRatingAPIManager::Take(const std::string& answer, const std::string& userId) {
    try {
        // If reading throws, neither assignment happens: the old list and its owner stay together,
        // and no event is raised.
        currentBookRatings = ForeignJson::Read<std::vector<CustomAPI::BookRate>>(answer);
        mRatingsOf = userId;
    } catch (const FormatError& error) {
        return LogWarning(std::string("The book ratings can't be read: ") + error.what());
    }
    EventRatingsArrived();
}

void BookRatingAPIManager::SendMyBookRating(const std::string& bookId, int stars,
                                            std::function<void(bool)> answer) {
    const auto user = Users::GetActive();
    // Here answer runs before this method returns, so the caller must be ready for it when
    // calling.
    if (!user || LocalData::IsBookSample(bookId)) return answer(false);

    CustomAPI::BookRating rating(user);
    rating.userId = user->GetId();
    rating.bookId = bookId;
    rating.rating = std::to_string(stars);

    CustomAPI call;
    call.APIUri = CustomAPI::BookRatingUri();
    call.body = Json::Write(rating);
    const auto onAnswer = [answer = std::move(answer)](bool isTaken) {
        // The query has only been started when the caller is told, so GetMyStars may still give
        // the old stars inside answer.
        if (isTaken) QueryBookRatings();
        answer(isTaken);
    };
    call.Send(onAnswer, {}, CustomAPI::RequestMethod::POST);
}

std::string BookRatingAPIManager::GetAverage(const std::string& bookId) {
    if (!Instance) return "";
    const auto& ratings = Instance->currentBookRatings;
    // Takes the first entry of a book, whereas GetMyStars takes the last; this matters only if the
    // list names a book twice.
    const auto first = std::ranges::find(ratings, bookId, &CustomAPI::BookRate::bookId);
    const auto average = first == ratings.end() ? std::nullopt : Numbers::ParseFinite(first->avgRating);
    return average ? Numbers::ToTenths(*average) : "";
}

int BookRatingAPIManager::GetMyStars(const std::string& bookId) {
    // After a change of user the list may still tell the stars of the one before, so it counts
    // only for its owner. Averages need no such check.
    if (!Instance || Instance->mRatingsOf != GetActiveId()) return 0;
    const auto& ratings = Instance->currentBookRatings;
    const auto last =
        std::ranges::find(ratings.rbegin(), ratings.rend(), bookId, &CustomAPI::BookRate::bookId);
    if (last == ratings.rend()) return 0;
    // Keeps the result within 0 to 5: "7" gives 5, and text that is no integer gives 0.
    return static_cast<int>(
        std::clamp<std::int64_t>(Numbers::ParseInteger(last->userRating).value_or(0), 0, 5));
}
