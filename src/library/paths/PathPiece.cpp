#include "library/paths/PathType.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/Presenter.h"
#include "ui/RectTransform.h"

// The piece of a playlist's path that leads to one stone. It is drawn as coming from the left, and turned.
class PathPiece : public Presenter {
public:
    Binding<int> pathType;
    Binding<bool> isRead;
    Binding<bool> isNext;
    bool isLast = false;  // stays behind the items of the list that it stands in
    Ref<SceneObject> piece;
    Ref<SceneObject> line;   // behind
    Ref<SceneObject> arrow;  // to what comes next
    Ref<SceneObject> dots;   // ahead

    void Describe(Fields& f) override {
        Presenter::Describe(f);
        f("pathType", pathType)("isRead", isRead)("isNext", isNext)("isLast", isLast);
        f("piece", piece)("line", line)("arrow", arrow)("dots", dots);
    }
    const PresenterPropertyProperty& GetSourceProperty() const override { return pathType; }

    void UIRefreshDerived() override {
        if (isLast) GetObject().SetAsLastSibling();
        const int type = GetPropertyValue<int>();
        piece->SetActive(type != PathType::none);
        piece->GetRect().SetRotation(PathType::ComesFromAbove(type) ? -90
                                     : PathType::RunsBack(type)     ? 180
                                                                    : 0);

        const bool hasArrow = PathType::HasArrow(type) || GetPropertyValue<bool>(isNext);
        const bool isBehind = GetPropertyValue<bool>(isRead);
        arrow->SetActive(hasArrow);
        line->SetActive(!hasArrow && isBehind);
        dots->SetActive(!hasArrow && !isBehind);
    }
};

REGISTER_COMPONENT(PathPiece);
