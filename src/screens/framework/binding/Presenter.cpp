/*
 * Reads the values that a presenter's bindings name. ResolveBindings first gives a binding with
 * only a field name the query and depth of its surrounding context. A read then cuts listIndexes
 * to the binding's depth, asks PresenterSourceManager for the model at that path and takes the
 * field from it. SetItemPath, SetListIndex and ClearListIndexes change listIndexes, so the row has
 * to be set before a value in a list is read.
 */
#include "screens/framework/binding/Presenter.h"

#include <charconv>
#include <cmath>

#include "scene/CallGuarded.h"
#include "scene/ComponentType.h"
#include "screens/framework/binding/BindingContext.h"

namespace {

// NaN and both infinities become 0.
float Finite(float number) { return std::isfinite(number) ? number : 0; }

// Seven digits are all that a float has: 0.53 × 100 shows as 53.
std::string ToShownText(float number) {
    // Seven digits with sign, point and exponent, as in "-1.234567e-38", fit well within 32
    // characters, so the error code isn't looked at. std::to_chars writes no terminator; its end
    // pointer bounds the string.
    char text[32];
    return {text, std::to_chars(text, std::end(text), Finite(number), std::chars_format::general, 7).ptr};
}

// False also when the model's type has no such field.
template <class T>
bool Holds(const UIModel& model, std::string_view field) {
    const ModelType::Property* property = model.GetType().Find(field);
    return property && property->type->type == typeid(T);
}

}  // namespace

void Presenter::Describe(Fields& f) {
    Component::Describe(f);
    f("preventUIRefresh", preventUIRefresh).Operation("UIRefresh", &Presenter::UIRefresh);
}

std::vector<PresenterPropertyProperty*> Presenter::GetBindings() {
    std::vector<PresenterPropertyProperty*> bindings;
    Component& self = *this;
    for (const Field& field : Fields::TableOf(self).GetFields()) {
        // This test is what permits the static_cast below, which checks nothing itself. The
        // pointers lead into this object, so ResolveBindings changes the fields themselves.
        if (dynamic_cast<const BindingFieldType*>(field.type)) {
            bindings.push_back(static_cast<PresenterPropertyProperty*>(field.Find(&self)));
        }
    }
    return bindings;
}

void Presenter::ResolveBindings() {
    for (PresenterPropertyProperty* binding : GetBindings()) {
        // A binding with a query of its own keeps it, so a second run leaves resolved ones as they
        // are.
        if (!binding->queryMethodName.empty() || binding->fieldName.empty()) continue;
        if (const auto* context = BindingContext::Find(GetObject())) {
            binding->queryMethodName = context->queryMethodName;
            binding->listDepth = context->listDepth;
        }
    }
}

void Presenter::UIRefresh() {
    if (!preventUIRefresh) CallGuarded(*this, [&] { UIRefreshDerived(); });
}

bool Presenter::hasQuery(std::string_view query, int depth, bool isExact) const {
    return std::ranges::any_of(GetSources(), [&](const PresenterPropertyProperty* source) {
        // A source at depth 2 matches a depth of 1 when not exact, but not when exact.
        return source->queryMethodName == query &&
               (isExact ? source->listDepth == depth : source->listDepth >= depth);
    });
}

bool Presenter::hasDepth(int depth) const {
    return std::ranges::count(GetSources(), depth, &PresenterPropertyProperty::listDepth) > 0;
}

std::string Presenter::GetPropertyText(const PresenterPropertyProperty& binding) const {
    const auto model = GetModel(binding);
    // The model's own type picks the read. Without a model, or with another type, the value is
    // asked for as a string.
    if (model && Holds<int>(*model, binding.fieldName)) return std::to_string(GetPropertyValue<int>(binding));
    if (model && Holds<float>(*model, binding.fieldName))
        return ToShownText(GetPropertyValue<float>(binding));
    return GetPropertyValue<std::string>(binding);
}

float Presenter::GetPropertyNumber() const {
    const auto model = GetModel(GetSourceProperty());
    // An int is read as an int and then converted; beyond 16,777,216 the float may round it.
    const bool isInt = model && Holds<int>(*model, GetSourceProperty().fieldName);
    return isInt ? static_cast<float>(GetPropertyValue<int>()) : Finite(GetPropertyValue<float>());
}

std::shared_ptr<UIModel> Presenter::GetModel(const PresenterPropertyProperty& binding) const {
    return PresenterSourceManager::GetModel(binding.queryMethodName, GetIndexPath(binding.listDepth));
}

IndexPath Presenter::GetIndexPath(int depth) const {
    // Clamped, since a path can't be longer than the indexes: with {4, 2}, depth 1 gives {4},
    // depth 3 gives {4, 2} and depth -1 gives an empty path.
    return IndexPath(listIndexes)
        .first(std::min(listIndexes.size(), static_cast<std::size_t>(std::max(depth, 0))));
}

bool Presenter::SetItemPath(std::string_view query, IndexPath path) {
    int depth = 0;
    for (const PresenterPropertyProperty* source : GetSources()) {
        // The deepest source of the query decides: with depths 1 and 2, the path {3, 0, 5} leaves
        // {3, 0}.
        if (source->queryMethodName == query) depth = std::max(depth, source->listDepth);
    }
    // No source reads a row of this query; the indexes stay as they were.
    if (depth == 0) return false;
    listIndexes.assign(path.begin(), path.begin() + std::min<std::ptrdiff_t>(depth, std::ssize(path)));
    return true;
}

void Presenter::SetListIndex(int depth, int index, const std::vector<int>* parentIndexes) {
    if (parentIndexes) listIndexes = *parentIndexes;
    const auto place = static_cast<std::size_t>(depth);
    // Levels that were skipped are filled with -1: {3} with depth 2 and index 5 becomes {3, -1,
    // 5}. Indexes deeper than this place stay. The depth must be 0 or more.
    if (listIndexes.size() <= place) listIndexes.resize(place + 1, -1);
    listIndexes[place] = index;
}

std::string Presenter::ToString() const {
    std::string indexes;
    // The whole gives, for example, "{Title}[TextPresenter] Books[3,0]name".
    for (const int index : listIndexes) indexes += (indexes.empty() ? "" : ",") + std::to_string(index);
    const ComponentType* type = ComponentType::Find(*this);
    const PresenterPropertyProperty& source = GetSourceProperty();
    return "{" + GetName() + "}[" + (type ? type->GetName() : "Presenter") + "] " + source.queryMethodName +
           "[" + indexes + "]" + source.fieldName;
}
