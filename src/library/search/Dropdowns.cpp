// Lists of the search that close at a touch beside them, for layouts that have no cover to take that touch.

#include <algorithm>

#include "library/levels/LevelChooser.h"
#include "library/search/Search.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/forms/SubmitController.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"

namespace {

// Goes by the names of the objects under the pointer, so the object that counts as inside must
// bear exactly this name and be among the hits itself.
bool IsTouchedBeside(std::string_view name) {
    if (!Pointer::IsPressedNow()) return false;
    const auto hits = Pointer::FindHits(Pointer::GetPosition());
    // `none_of` is true for an empty list. Without the first test, a press that hits nothing at
    // all would count as one beside the list.
    return !hits.empty() &&
           std::ranges::none_of(hits, [&](const SceneObject* hit) { return hit->GetName() == name; });
}

// Beside the `SearchLevels`.
class LevelSelectorCloser : public Component {
    void OnFrame() override {
        auto* levels = GetObject().Get<SearchLevels>();
        if (levels && IsTouchedBeside("LevelSelectorDropdown")) levels->SelectorClose();
    }
};

// A button that unfolds the topics. Its parent is as large as the open list, and shrinks to the button while
// that is closed.
class SearchTopicDropdown : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("dropdownPanel", mPanel)("downArrow", mDownArrow)("upArrow", mUpArrow)("submit", mSubmit);
        f.Operation("ToggleDropdown", &SearchTopicDropdown::ToggleDropdown);
        f.Operation("CloseDropdown", &SearchTopicDropdown::CloseDropdown);
        f.Operation("OnSelectSubmit", &SearchTopicDropdown::OnSelectSubmit);
    }

private:
    void OnEnable() override {
        // The topic already in force counts as submitted, so closing the list on it submits
        // nothing.
        mLastSubmitted = Search::GetCriteria().topic;
        // Read only once, and before `CloseDropdown`, which shrinks the parent. At a later
        // enabling the parent may have the closed size, and the open one would be lost.
        if (!mOpenSize) mOpenSize = GetObject().GetParent()->GetRect().GetSizeDelta();
        CloseDropdown();
    }

    void OnFrame() override {
        if (IsTouchedBeside("TopicSelectorCustomDropdown")) CloseDropdown();
    }

    // Without a panel this comes out as closed.
    void ToggleDropdown() { Show(mPanel && !mPanel->IsActive()); }
    void CloseDropdown() { Show(false); }

    void OnSelectSubmit() {
        CloseDropdown();
        const std::string topic = Search::GetCriteria().topic;
        // `exchange` stores the new topic and returns the old one. Going from "a" to "b" submits;
        // choosing "b" again only closes the list.
        if (std::exchange(mLastSubmitted, topic) != topic && mSubmit) mSubmit->Submit();
    }

    // Panel, arrows, size and place among the siblings change together here, so they can't
    // disagree. Calling it again with the same state does no harm, which `OnFrame` relies on when
    // it closes a closed list.
    void Show(bool isOpen) {
        constexpr std::size_t inFront = 10;
        if (mPanel) mPanel->SetActive(isOpen);
        if (mUpArrow) mUpArrow->SetActive(isOpen);
        if (mDownArrow) mDownArrow->SetActive(!isOpen);
        SceneObject& parent = *GetObject().GetParent();
        // Closed, the parent takes the size of this button, so that it doesn't cover what lies
        // around it.
        parent.GetRect().SetSizeDelta(isOpen && mOpenSize ? *mOpenSize : GetRect().GetSizeDelta());
        parent.SetSiblingIndex(isOpen ? inFront : 0);
    }

    Ref<SceneObject> mPanel;
    Ref<SceneObject> mDownArrow;
    Ref<SceneObject> mUpArrow;
    Ref<SubmitController> mSubmit;
    std::string mLastSubmitted;
    // Empty until the component is first enabled.
    std::optional<Vec2> mOpenSize;
};

REGISTER_COMPONENT(LevelSelectorCloser);
REGISTER_COMPONENT(SearchTopicDropdown);

}  // namespace
