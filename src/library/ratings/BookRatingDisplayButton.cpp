#include "library/ratings/StarRow.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/Presenter.h"
#include "session/BookRatingAPIManager.h"
#include "session/Users.h"

// The average rating of a book in whole and half stars. Guests don't see it.
class BookRatingDisplayButton : public Presenter {
public:
    Binding<std::string> rating;
    Ref<SceneObject> number;  // hidden for a book that nobody has rated

    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("rating", rating)("number", number).Value("stars", &BookRatingDisplayButton::GetStars);
    }
    const PresenterPropertyProperty& GetSourceProperty() const override { return rating; }

    float GetStars() const { return StarRow::Round(GetPropertyValue<std::string>()); }

    void UIRefreshDerived() override {
        GetObject().SetActive(Users::GetActive() != nullptr);
        StarRow::Show(GetObject(), GetStars());
        if (number) number->SetActive(GetStars() > 0);
    }

protected:
    void OnCreate() override {
        BookRatingAPIManager::EventRatingsArrived.Add(this, &BookRatingDisplayButton::OnRatingsArrived);
    }

private:
    // They may come after the screen has opened, and do after each rating. The rest of the screen is left
    // alone.
    void OnRatingsArrived() {
        if (!IsRunning()) return;
        PresenterSourceManager::RunQuery("BookDetails");
        for (Presenter* presenter : GetObject().GetAllBelow<Presenter>()) presenter->UIRefresh();
    }
};

REGISTER_COMPONENT(BookRatingDisplayButton);
