#include "library/paths/PathType.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/Presenter.h"

// A book on a playlist's path: pale until it is reached, and with Bo on top of it while it is the next.
class BookPlaylistsItem : public Presenter {
public:
    Binding<bool> hasReadSign;
    Binding<bool> isNext;
    Binding<int> pathType;
    Ref<SceneObject> veil;
    Ref<SceneObject> bo;

    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("hasReadSign", hasReadSign)("isNext", isNext)("pathType", pathType)("veil", veil)("bo", bo);
    }
    const PresenterPropertyProperty& GetSourceProperty() const override { return hasReadSign; }

    void UIRefreshDerived() override {
        const bool isNextBook = GetPropertyValue<bool>(isNext);
        if (veil) veil->SetActive(!isNextBook && !GetPropertyValue<bool>(hasReadSign));
        // He would sit on the arrow that comes from above.
        if (bo) bo->SetActive(isNextBook && !PathType::ComesFromAbove(GetPropertyValue<int>(pathType)));
    }
};

REGISTER_COMPONENT(BookPlaylistsItem);
