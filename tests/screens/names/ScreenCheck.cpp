/*
 * Walks scene objects and records each query, property, screen, tab or text they name that doesn't
 * exist. CheckTree takes living objects and passes their components to the name holder, presenter
 * and field checks, while CheckTexts asks only the name holders of objects that are data. Problems
 * are filed under the current place, so it has to be set before a check runs. They gather in a
 * set, which merges repeats and sorts the report by place.
 */
#include "ScreenCheck.h"

#include "api/side/Translations.h"
#include "base/Words.h"
#include "scene/ComponentType.h"
#include "scene/NearestName.h"
#include "screens/framework/binding/ListPresenter.h"
#include "screens/framework/forms/ParamSource.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/QueryType.h"
#include "screens/layout/TabHandler.h"

namespace {

std::string Join(const std::vector<std::string>& words, const char* separator) {
    std::string text;
    for (const std::string& word : words) text += (text.empty() ? "" : separator) + word;
    return text;
}

// Goes by the registered type name, so every type that begins with "Visibility" counts, the
// compound one included. A component without a registered type doesn't count.
bool SwitchesItsObject(const Component* component) {
    const ComponentType* type = ComponentType::Find(*component);
    return type && type->GetName().starts_with("Visibility");
}

// Knows a recycling list by its having a maxItems field, not by its class.
bool RecyclesItems(const Component& list) { return Fields::TableOf(list).Find("maxItems") != nullptr; }

}  // namespace

void ScreenCheck::CheckTree(SceneObject& object) {
    place = object.GetPath();
    if (std::ranges::count_if(object.GetComponents(), SwitchesItsObject) > 1) {
        Report(
            "two visibility presenters switch this object; use one VisibilityCompoundPresenter, or a "
            "wrapper");
    }
    for (Component* component : object.GetComponents()) {
        // Set anew for each component, since the checks of the one before may have moved it.
        place = component->GetPath();
        if (const auto* holder = dynamic_cast<const INameHolder*>(component)) holder->TellNames(*this);
        if (auto* presenter = dynamic_cast<Presenter*>(component)) CheckPresenter(*presenter);
        CheckFields(*component);
    }
    // Children come last, because a list among the components may just have been given an item,
    // and that has to be walked too.
    for (SceneObject* child : object.GetChildren()) CheckTree(*child);
}

void ScreenCheck::CheckTexts(const SceneObject& object, const std::string& path) {
    for (const Component* component : object.GetAllBelow<Component>()) {
        place = path + " > " + component->GetPath();
        if (const auto* holder = dynamic_cast<const INameHolder*>(component)) holder->TellNames(*this);
    }
}

void ScreenCheck::CheckFields(const Component& component) {
    for (const Field& field : Fields::TableOf(component).GetFields()) {
        const void* member = field.Find(&component);
        // Null means that there is nothing of this field to look at in the component.
        if (!member) continue;
        place = component.GetPath();
        // Each type has one descriptor, so comparing addresses tells the type, and only then is
        // the cast below valid.
        if (field.type == &FieldTypeOf<PresenterParamProperty>()) {
            Query(static_cast<const PresenterParamProperty*>(member)->queryMethodName);
        } else if (field.type == &FieldTypeOf<Template>() && field.name != "listItemTemplate") {
            const Template& source = *static_cast<const Template*>(member);
            // Insert reports true only the first time, so a template shared by several components
            // is checked once, under the first that holds it.
            if (source && mCheckedTemplates.insert(&*source).second) CheckTexts(*source, component.GetPath());
        }
    }
}

void ScreenCheck::CheckPresenter(Presenter& presenter) {
    // Has to come first, as the checks below read the query name and depth of each binding.
    presenter.ResolveBindings();
    // Remembered to see below whether this presenter itself added a problem.
    const std::size_t before = problems.size();
    for (const PresenterPropertyProperty* binding : presenter.GetBindings())
        CheckBinding(presenter, *binding);

    auto* list = dynamic_cast<ListPresenter*>(&presenter);
    if (!list) return;
    if (list->field.queryMethodName.empty()) Report("the list names no query, and nothing around it does");
    if (!list->listItemTemplate) Report("the list has no listItemTemplate");
    // A list at depth 2 reads from a row at depth 1 and must stand in an item of such a list. At
    // depth 1 this passes 0, which asks for no row.
    CheckRow(*list, list->field.queryMethodName, list->field.listDepth - 1);
    if (list->parentPresenter && RecyclesItems(*list->parentPresenter)) {
        Report("a list can't stand in an item that is recycled; make the outer list a plain ListPresenter");
    }
    // A list with a new problem gets no item, so its template isn't walked on a faulty base. One
    // that has items already gets no second set.
    if (problems.size() == before && list->childPresenters.empty()) list->AddItem();
}

void ScreenCheck::CheckBinding(const Presenter& presenter, const PresenterPropertyProperty& binding) {
    const std::string& name = binding.queryMethodName;
    // With neither query nor field the binding is simply unused. A field without a query is a
    // mistake.
    if (name.empty()) {
        if (binding.fieldName.empty()) return;
        return Report(binding.ToString() + " names no query, and stands in no list item or BindingContext");
    }
    const QueryType* query = QueryType::Find(name);
    // Query looks the name up again, fails the same way and reports it with a suggestion.
    if (!query) return Query(name);
    if (query->GetModels(binding.listDepth).empty()) {
        return Report(binding.ToString() + ": REGISTER_QUERY(" + name + ", …) names no rows at depth " +
                      std::to_string(binding.listDepth));
    }
    // A binding that lists no accepted types isn't held to a property or a row.
    if (binding.acceptedTypes.empty()) return;
    CheckProperty(binding);
    CheckRow(presenter, name, binding.listDepth);
}

void ScreenCheck::CheckProperty(const PresenterPropertyProperty& binding) {
    if (binding.fieldName.empty()) return Report(binding.ToString() + " names no property");
    std::vector<std::string> models, known, accepted;
    for (const std::type_info* type : binding.acceptedTypes) accepted.push_back(PropertyType::GetName(*type));
    // A depth can have several models. The property needs to be in just one of them, but wherever
    // it is found its type must be accepted.
    for (const ModelType* model : QueryType::Find(binding.queryMethodName)->GetModels(binding.listDepth)) {
        models.push_back(model->GetName());
        // A model that derives from another model's UIModelOf tells the other's type, which shows
        // only on an instance.
        if (&model->Create()->GetType() != model) {
            Report(model->GetName() + " must derive from UIModelOf<" + model->GetName() + ", …>");
        }
        for (const ModelType::Property& property : model->GetProperties()) {
            known.emplace_back(property.name);
            const std::string type = PropertyType::GetName(property.type->type);
            if (property.name == binding.fieldName && std::ranges::count(accepted, type) == 0) {
                Report(binding.ToString() + " is " + type + ", but the presenter takes " +
                       Join(accepted, " or "));
            }
        }
    }
    // `known` pools the properties of all the models, so a hit in any of them is enough.
    if (std::ranges::count(known, binding.fieldName) > 0) return;
    const std::string suggestion = SuggestName(binding.fieldName, known);
    Report(binding.ToString() + ": " + Join(models, " or ") + " has no such property" +
           (suggestion.empty() ? "; it has " + Join(known, ", ") : suggestion));
}

void ScreenCheck::CheckRow(const Presenter& presenter, const std::string& query, int depth) {
    if (depth <= 0) return;
    // Climbs from the presenter's own object to the root, so the matching item may lie several
    // lists further out.
    for (const SceneObject* object = &presenter.GetObject(); object; object = object->GetParent()) {
        const auto* item = object->Get<ListItemPresenter>();
        if (item && item->hasQuery(query, depth, false)) return;
    }
    Report("reads a row of " + query + "[" + std::to_string(depth) +
           "], but stands in no item of such a list");
}

void ScreenCheck::TextId(std::string_view id) {
    const std::string key(TrimBlanks(id));
    // Also true for empty text and for ones like "12:30", which need no translation. The letter is
    // unsigned because std::isalpha can't take the negative values that bytes beyond ASCII may
    // have.
    const bool isPunctuation =
        std::ranges::none_of(key, [](unsigned char letter) { return std::isalpha(letter); });
    if (isPunctuation || Translations::translations().contains(key)) return;
    std::vector<std::string> known;
    for (const auto& entry : Translations::translations()) known.push_back(entry.first);
    Report("no file in assets/translations has the text id \"" + key + "\"" + SuggestName(key, known));
}

void ScreenCheck::Screen(std::string_view name, int tab) {
    if (name.empty()) return;
    const PresenterScreen* screen = PresenterNavigator::GetPresenterScreen(name);
    if (!screen) {
        return Report("there is no screen " + std::string(name) +
                      SuggestName(name, PresenterNavigator::Instance->GetScreenNames()));
    }
    const std::size_t panels = screen->tabHandler ? screen->tabHandler->mTabs.size() : 0;
    // The larger of the two counts holds, and never less than 1, so that `tabs - 1` can't wrap.
    // With 2 presenter tabs and 3 panels, tab 2 passes and tab 3 is reported.
    const std::size_t tabs = std::max({screen->presenterTabs.size(), panels, std::size_t{1}});
    // -1 is allowed and stands for no particular tab. A plain >= would turn it into a huge
    // unsigned number and reject it.
    if (tab < -1 || std::cmp_greater_equal(tab, tabs)) {
        Report(std::string(name) + " has no tab " + std::to_string(tab) + "; its last is " +
               std::to_string(tabs - 1));
    }
}

void ScreenCheck::Query(std::string_view name) {
    if (name.empty() || QueryType::Find(name)) return;
    // Before "::" the name Query means the class, since lookup there passes over this method.
    Report("no query is registered as " + std::string(name) + SuggestName(name, Query::GetQueries()));
}

std::string ScreenCheck::GetReport() const {
    std::string report;
    for (const std::string& problem : problems) report += problem + "\n";
    return report;
}
