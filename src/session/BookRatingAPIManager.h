#pragma once

#include <functional>
#include <string>
#include <vector>

#include "api/side/CustomAPI.h"
#include "base/Event.h"
#include "scene/Component.h"

enum class UsertableInnerState;

// The stars that books were given. They live on the side service; its last answer is kept in memory only.
class BookRatingAPIManager : public Component {
public:
    static Ref<BookRatingAPIManager> Instance;
    static Event<> EventRatingsArrived;

    std::vector<CustomAPI::BookRate> currentBookRatings;

    // Asks for the averages, and the active user's own stars. After a failure the last answer stays.
    static void QueryBookRatings();
    // Answers once, whether the service took it. Guests send nothing, and sample books are not rated.
    static void SendMyBookRating(const std::string& bookId, int stars, std::function<void(bool)> answer);

    static std::string GetAverage(const std::string& bookId);  // "4.5"; empty without one
    static int GetMyStars(const std::string& bookId);          // 0 without any

protected:
    void OnCreate() override;

private:
    void OnSignInStateChanged(UsertableInnerState state);
    void Take(const std::string& answer, const std::string& userId);

    std::shared_ptr<HttpExchange> mRequest;
    std::string mRatingsOf;  // whose stars the last answer tells; empty for a guest
};
