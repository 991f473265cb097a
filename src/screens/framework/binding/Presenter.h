#pragma once

#include <functional>

#include "scene/Component.h"
#include "screens/framework/binding/Binding.h"
#include "screens/framework/queries/PresenterSourceManager.h"

class ListPresenter;
class PresenterScreen;
class PresenterTab;

// Shows a value of a query's model in a widget of its object, whenever its screen refreshes. A kind describes
// its `Binding` fields, names the main one in `GetSourceProperty` and does its work in `UIRefreshDerived`.
class Presenter : public Component {
public:
    std::vector<int> listIndexes;  // the row of each enclosing list; -1 where that isn't set
    bool preventUIRefresh = false;
    std::function<void()> StateChangeCallback;  // that its query may call
    Ref<ListPresenter> parentPresenter;
    Ref<PresenterScreen> screen;
    Ref<PresenterTab> Tab;

    void Describe(Fields& f) override;

    // The main binding. The screen runs its query.
    virtual const PresenterPropertyProperty& GetSourceProperty() const = 0;
    // The same for kinds that have several of equal rank.
    virtual std::vector<const PresenterPropertyProperty*> GetSources() const {
        return {&GetSourceProperty()};
    }
    // All that it reads; the described ones unless overridden.
    virtual std::vector<PresenterPropertyProperty*> GetBindings();

    // The steps of a load, in their order.
    virtual void ResolveBindings();  // gives those that name only a property their query and depth
    virtual void AddStateChangedAction() {}
    virtual void BeforeUIRefresh() {}  // the lists are built, and no presenter is refreshed yet
    virtual void UIRefreshDerived() {}
    virtual void OnScreenDisplayed(PresenterScreen&) {}
    // Whether its value goes into something that people change: a field, a toggle, a slider.
    virtual bool FillsInput() const { return false; }

    // Unless that is prevented. An error is logged, so that one wrong binding doesn't cost the screen.
    void UIRefresh();

    // At exactly that depth when `isExact`, else at that one or deeper.
    bool hasQuery(std::string_view query, int depth, bool isExact) const;
    bool hasDepth(int depth) const;

    template <class T>
    T GetPropertyValue() const {
        return GetPropertyValue<T>(GetSourceProperty());
    }
    // A further binding reads as its default while the main one names no property.
    template <class T>
    T GetPropertyValue(const PresenterPropertyProperty& binding) const {
        const auto model = GetSourceProperty().fieldName.empty() ? nullptr : GetModel(binding);
        return model ? model->GetPropertyValue<T>(binding.fieldName) : PropertyDefault<T>();
    }
    // The bound number or text as people read it.
    std::string GetPropertyText(const PresenterPropertyProperty& binding) const;
    // The bound int or float; 0 for what is endless or not a number.
    float GetPropertyNumber() const;
    std::shared_ptr<UIModel> GetModel(const PresenterPropertyProperty& binding) const;

    // Takes as much of a list item's path as its own bindings to that query need. False when it has none.
    bool SetItemPath(std::string_view query, IndexPath path);
    void SetListIndex(int depth, int index, const std::vector<int>* parentIndexes = nullptr);
    void ClearListIndexes() { listIndexes.clear(); }

    std::string ToString() const;

protected:
    IndexPath GetIndexPath(int depth) const;
};
