#include <algorithm>

#include "data_model/providers/IConfigDataProvider.h"
#include "library/promotions/PromoCondition.h"
#include "library/promotions/PromoEntity.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "screens/framework/QueryParamList.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryConstants.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/framework/translation/TranslationManager.h"
#include "screens/models/library/PopupPromo.h"
#include "session/Restrictions.h"
#include "session/Users.h"

namespace {

// The server's dates are in UTC unless they name an offset.
DateTime AsUtc(const DateTime& date) { return date.zone == DateTime::Zone::Local ? date.ToUtc() : date; }

bool IsCurrent(const PromoEntity& promo) {
    const DateTime now = Query::GetNow();
    return AsUtc(promo.start) <= now && now <= AsUtc(promo.end);
}

PromoList promos;
std::string promosText;  // as the configuration has them
// Of this run, not only the last: until a new language's promotions arrive, there are none, or those of weeks
// ago.
std::vector<PromoList> earlierPromos;

// Who has seen one of them doesn't see it again.
void KeepSeen(const PromoList& earlier) {
    for (std::size_t place = 0; place < promos.size(); ++place) {
        PromoEntity& promo = *promos[place];
        for (std::size_t before = 0; before < earlier.size(); ++before) {
            const PromoEntity& known = *earlier[before];
            // Another language brings another title to the same place.
            const bool isTranslated = place == before && promo.buttonLink == known.buttonLink;
            if (promo.start == known.start && (promo.title == known.title || isTranslated))
                promo.checkedForUsers.insert(known.checkedForUsers.begin(), known.checkedForUsers.end());
        }
    }
}

// Answers whether there are others.
bool ReadPromos() {
    const std::string text = LocalData::configDataTable().GetString("promo").value_or("");
    if (std::exchange(promosText, text) == text) return false;
    earlierPromos.push_back(std::exchange(promos, ReadPromoList(text).value_or(PromoList())));
    for (const PromoList& earlier : earlierPromos) KeepSeen(earlier);
    return true;
}

// Opens the first promotion that is due over a screen. Each user sees each of them once in a run.
class LibraryPromoCheck : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f.Operation("CheckPromo", &LibraryPromoCheck::CheckPromo);
        f.Operation("CheckNewPromos", &LibraryPromoCheck::CheckNewPromos);
    }

private:
    void CheckPromo(PresenterScreen* screen) {
        mIsWaiting = false;
        ReadPromos();
        if (!Restrictions::IsPromoAvailable()) return;
        const auto user = Users::GetActive();
        const std::string userId = user ? user->GetId() : "NotRegistered";
        for (const auto& promo : promos) {
            const auto place =
                screen ? std::ranges::find(promo->checkOn, screen->GetName()) : promo->checkOn.begin();
            if (screen && place == promo->checkOn.end()) continue;
            if (promo->checkedForUsers.contains(userId) || !IsCurrent(*promo) ||
                !ParseCondition(promo->condition))
                continue;

            promo->checkedForUsers.insert(userId);
            promo->currentCheck = static_cast<std::size_t>(place - promo->checkOn.begin());
            return PresenterNavigator::OpenScreen(
                "LibraryPopupPromo", QueryParamList::Of("PopupPromo", {{"promoToDisplay", promo}}));
        }
    }

    // Those that arrive while the screen is shown. They close no other window, but wait for its end.
    void CheckNewPromos(PresenterScreen* screen) {
        if (ReadPromos()) mIsWaiting = true;
        if (!mIsWaiting || !IsRunning()) return;
        if (PresenterNavigator::IsActiveScreen(*screen)) return CheckPromo(screen);
        CancelCalls("CheckNewPromos");
        CallLater("CheckNewPromos", 0.5f, Value(screen));
    }

    bool mIsWaiting = false;
};

REGISTER_COMPONENT(LibraryPromoCheck);

// That of the screen, else the first; `fallback` in place of an empty one.
std::string Choose(const std::vector<std::string>& texts, std::size_t screen, const std::string& fallback) {
    if (texts.empty()) return fallback;
    const std::string& text = texts[screen < texts.size() ? screen : 0];
    return text.empty() ? fallback : text;
}

}  // namespace

namespace Query {

std::shared_ptr<ScreenModel::PopupPromo> PopupPromo(const QueryParams& params) {
    auto model = std::make_shared<ScreenModel::PopupPromo>();
    const auto promo = params.GetShared<PromoEntity>("promoToDisplay");
    if (!promo) return model;
    model->title = promo->title;
    model->description = promo->description;
    model->image.url = promo->imageUrl;
    model->hasImage = !promo->imageUrl.empty();
    model->buttonText =
        Choose(promo->buttonText, promo->currentCheck, TranslationManager::GetTranslation("close"));
    model->buttonLink = Choose(promo->buttonLink, promo->currentCheck, "app://close");
    return model;
}
REGISTER_QUERY(PopupPromo);

}  // namespace Query
