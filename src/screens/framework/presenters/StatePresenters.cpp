/*
 * Two presenters that act on the scene instead of a widget. ConditionalParentPresenter puts its
 * object under the parent chosen by a bool, both when AddStateChangedAction is called and on each
 * refresh. StatePresenter hooks OnStateChanged to its query's change callback and passes the news
 * on to the whole screen.
 */
#include "base/Logging.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/binding/BoundPresenter.h"
#include "screens/framework/navigation/PresenterScreen.h"

// Presenters that change more than a widget: the tree, the screen's refresh.
namespace {

// Moves its object below one of two parents.
class ConditionalParentPresenter : public BoundPresenter<bool> {
public:
    ConditionalParentPresenter() : BoundPresenter("visibilitySource") {}
    void Describe(Fields& f) override {
        BoundPresenter::Describe(f);
        f("trueConditionParent", mTrueParent)("falseConditionParent", mFalseParent);
        f("trueConditionOrder", mTrueOrder)("falseConditionOrder", mFalseOrder);
        f("inverseValue", mIsInverse);
    }
    void AddStateChangedAction() override { SetParent(); }
    void UIRefreshDerived() override { SetParent(); }

private:
    // Unequal means inverted when mIsInverse is set: true gives false and false gives true.
    bool GetCompoundValue() const { return GetPropertyValue<bool>() != mIsInverse; }

    void SetParent() {
        // True without a true parent falls back to the false parent and its order.
        const bool isTrue = GetCompoundValue() && mTrueParent;
        const Ref<SceneObject>& parent = isTrue ? mTrueParent : mFalseParent;
        const int order = isTrue ? mTrueOrder : mFalseOrder;
        if (!parent) return;
        if (parent != GetObject().GetParent()) GetObject().SetParent(*parent, false);
        // After the move, since the index counts among the new parent's children; -1 leaves the
        // place alone.
        if (order >= 0) GetObject().SetSiblingIndex(static_cast<std::size_t>(order));
    }

    Ref<SceneObject> mTrueParent;
    Ref<SceneObject> mFalseParent;
    int mTrueOrder = -1;
    int mFalseOrder = -1;
    bool mIsInverse = false;
};
REGISTER_COMPONENT(ConditionalParentPresenter);

// Refreshes its screen when its query, or an event of the scene, tells of a change.
class StatePresenter : public BoundPresenter<> {
public:
    StatePresenter() : BoundPresenter("stateChangedField") {}
    void Describe(Fields& f) override {
        BoundPresenter::Describe(f);
        f("beforeRefresh", mBeforeRefresh);
        f.Operation("OnStateChanged", &StatePresenter::OnStateChanged);
    }
    void AddStateChangedAction() override {
        StateChangeCallback = [this] { OnStateChanged(); };
    }

private:
    void OnStateChanged() {
        // Listeners go first, so that what they change is there for the refresh.
        mBeforeRefresh();
        LogInfo("State Changed");
        if (screen) screen->UIRefresh();
    }

    Event<> mBeforeRefresh;
};
REGISTER_COMPONENT(StatePresenter);

}  // namespace
