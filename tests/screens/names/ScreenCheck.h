#pragma once

#include <set>
#include <string>

#include "scene/SceneObject.h"
#include "screens/framework/NameCheck.h"

class Presenter;
struct PresenterPropertyProperty;

// Finds the names that match nothing, which the program itself passes over. Needs the navigator and the
// built-in texts of a loaded scene.
class ScreenCheck : public NameCheck {
public:
    std::set<std::string> problems;  // each begins with where it is
    std::string place;

    // Of a living object and all below it. Every list gets an item, so that its template is checked too.
    void CheckTree(SceneObject& object);
    // Of objects that are only data: without their bindings, which depend on where a copy will stand.
    void CheckTexts(const SceneObject& object, const std::string& path);

    void TextId(std::string_view id) override;
    void Screen(std::string_view name, int tab = -1) override;
    void Query(std::string_view name) override;

    std::string GetReport() const;  // a line for each problem

private:
    void Report(const std::string& problem) { problems.insert(place + ": " + problem); }
    void CheckFields(const Component& component);
    void CheckPresenter(Presenter& presenter);
    void CheckBinding(const Presenter& presenter, const PresenterPropertyProperty& binding);
    void CheckProperty(const PresenterPropertyProperty& binding);
    void CheckRow(const Presenter& presenter, const std::string& query, int depth);

    std::set<const SceneObject*> mCheckedTemplates;
};
