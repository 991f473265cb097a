/*
 * Gives scripts three commands: one lists the screens and tabs in the scene, one opens a screen
 * with query parameters, and one runs a query and prints the resulting model as JSON. The
 * constants at the end tie each name and usage text to its handler. Opening and querying first
 * make sure that the app has been entered, while listing looks at the scene as it stands.
 */
#include <ostream>
#include <stdexcept>

#include "app/driver/StartCommand.h"
#include "base/Json.h"
#include "driver/Command.h"
#include "driver/Driver.h"
#include "scene/NearestName.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterNavigator.h"
#include "screens/framework/queries/PresenterSourceManager.h"
#include "screens/framework/queries/QueryType.h"

namespace {

// An existing navigator means that the app was entered before, so later calls return at once and
// leave the current screen alone.
void EnterApp() {
    if (PresenterNavigator::Instance) return;
    Command::Find("scene")->Run({"app"});
    WaitForFirstScreen();  // else it would open over the screen that the script asks for
}

// Only the first separator counts, so a value may contain more of them: "a=b=c" split at "=" gives
// "a" and "b=c". The form is only used for the message when no separator is found.
std::pair<std::string, std::string> Split(const std::string& word, char separator, const std::string& form) {
    const std::size_t place = word.find(separator);
    if (place == std::string::npos) throw std::invalid_argument("expected " + form + ", not " + word);
    return {word.substr(0, place), word.substr(place + 1)};
}

void OpenScreen(const Command::Words& words) {
    EnterApp();
    CheckKnown("screen", words[0], PresenterNavigator::Instance->GetScreenNames());
    const auto params = std::make_shared<QueryParamList>();
    int tab = -1;
    for (const std::string& word : std::span(words).subspan(1)) {
        if (word.empty()) continue;
        // A whole number in any place after the name is the tab, and the last one wins. Without
        // one the tab stays -1.
        if (const auto number = Value(word).ToInteger()) {
            tab = static_cast<int>(*number);
            continue;
        }
        // The equals sign goes first, so that dots in the value survive: "Books.size=1.5" becomes
        // "Books.size" and "1.5", and only then is the target cut into "Books" and "size".
        const auto [target, value] = Split(word, '=', "Query.parameter=VALUE");
        const auto [query, name] = Split(target, '.', "Query.parameter");
        CheckKnown("query", query, Query::GetQueries());
        params->AddParam(query, name, value);
    }
    PresenterNavigator::OpenScreen(words[0], params, tab);
    Driver::RunFrames(2);
}

// Declared ahead because the two overloads call each other: a value may hold a model, and a model
// holds values.
JsonText ToJson(const UIModel& model);

JsonText ToJson(const Value& value) {
    if (const auto model = value.ToShared<UIModel>()) return ToJson(*model);
    if (const Value::List* list = value.ToList()) {
        std::vector<JsonText> items;
        for (const Value& item : *list) items.push_back(ToJson(item));
        return {Json::Write(items)};
    }
    if (value.IsFlag()) return {Json::Write(*value.ToFlag())};
    // JSON has no way to write infinity or NaN, so those become a default JsonText. Finite numbers
    // are written as their own text, without quotes.
    if (value.IsNumber()) return std::isfinite(*value.ToNumber()) ? JsonText{*value.ToText()} : JsonText();
    return {Json::Write(value.ToText())};
}

JsonText ToJson(const UIModel& model) {
    OrderedMap<std::string, JsonText> members;
    for (const ModelType::Property& property : model.GetType().GetProperties()) {
        members[std::string(property.name)] = ToJson(property.type->show(property.Find(model)));
    }
    // The items share one object with the properties, so they would replace a property that is
    // itself named "list". A model without items gets no such member from here.
    if (!model.items.empty()) members["list"] = ToJson(Value::List(model.items.begin(), model.items.end()));
    return {Json::Write(members)};
}

void RunQuery(const Command::Words& words) {
    EnterApp();
    CheckKnown("query", words[0], Query::GetQueries());
    const auto params = std::make_shared<QueryParams>();
    for (const std::string& word : std::span(words).subspan(1)) {
        if (word.empty()) continue;
        const auto [name, value] = Split(word, '=', "parameter=VALUE");
        params->Set(name, value);
    }
    PresenterSourceManager::RunQuery(words[0], params);
    Driver::Output() << ToJson(Value(PresenterSourceManager::GetModel(words[0]))).text << "\n";
}

void ListScreens(const Command::Words&) {
    const auto print = [](const std::string& name, bool isShown) {
        Driver::Output() << (isShown ? "shown " : "hidden ") << name << "\n";
    };
    for (const SceneObject* root : Scene::GetRoots()) {
        for (const PresenterScreen* each : root->GetAllBelow<PresenterScreen>()) {
            // A screen may be switched on itself and still be hidden by a parent, so the whole
            // tree above it decides. Its tabs depend on this too: the active tab of a hidden
            // screen is printed as hidden.
            const bool isShown = each->GetObject().IsActiveInTree();
            print(each->GetName(), isShown);
            for (const auto& tab : each->presenterTabs) {
                print(each->GetName() + "/" + tab->GetName(), isShown && tab->index == each->GetActiveTab());
            }
        }
    }
}

const Command screens("screens", "", ListScreens);
const Command screen("screen", "NAME [TAB] [Query.parameter=VALUE...]", OpenScreen);
const Command query("query", "NAME [parameter=VALUE...]", RunQuery);

}  // namespace
