#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "base/Fields.h"
#include "base/XmlDocument.h"
#include "scene/SceneFile.h"

class Component;

// Builds the objects of one file.
class SceneBuilder {
public:
    explicit SceneBuilder(std::string file) : mFile(std::move(file)) {}

    SceneFile::Content Build(const XmlElement& root);

private:
    // Names may stand before what they name, so they are looked up when all objects are there.
    struct Lookup {
        SceneObject* object = nullptr;
        int line = 0;
        std::function<void()> resolve;
    };

    // Runs `build`; what is wrong is written down, and false says that the object must go.
    bool Try(int line, const std::function<void()>& build);

    void BuildChild(const XmlElement& element, SceneObject* parent);
    std::unique_ptr<SceneObject> BuildObject(const XmlElement& element);
    void Fill(SceneObject& object, const XmlElement& element, bool isFromTemplate);
    void FillChild(SceneObject& object, const XmlElement& child, bool isFromTemplate);
    void SetObjectAttribute(SceneObject& object, std::string_view name, std::string_view value);
    SceneObject* FindTemplatePart(const SceneObject& object, std::string_view name) const;
    Component& FindOrAdd(SceneObject& object, std::string_view type, bool isFromTemplate);

    // Fields of a component, or of a record inside one.
    void FillRecord(SceneObject& object, const FieldTable& table, void* record, const XmlElement& element);
    void FillField(SceneObject& object, const FieldType& type, void* field, const XmlElement& element);
    void SetField(SceneObject& object, const FieldTable& table, void* record, std::string_view name,
                  std::string_view text, int line);
    void SetText(SceneObject& object, const FieldType& type, void* field, std::string_view text, int line);
    void SetReference(SceneObject& object, const ReferenceType& type, void* field, std::string_view text);
    void AddHandlers(Component& component, const std::string& event, std::string_view text);

    SceneObject& FindNamed(const SceneObject& from, std::string_view name) const;

    std::string mFile;
    std::vector<std::unique_ptr<SceneObject>> mRoots;
    std::vector<Lookup> mLookups;
    // What this file itself has put into templates, and the components that it has adjusted there.
    std::unordered_set<Ref<SceneObject>> mAdded;
    std::unordered_set<Ref<Component>> mAdjusted;
    std::vector<std::string> mProblems;
};
