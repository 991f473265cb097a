#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "base/Ref.h"
#include "base/XmlDocument.h"
#include "scene/Links.h"
#include "scene/SceneFile.h"
#include "scene/TemplateParameters.h"

class Component;
class SceneSource;

// Builds the objects of one file.
class SceneBuilder {
public:
    SceneBuilder(const std::string& file, SceneSource& source);

    // Builds a scene's objects without linking them, which depends on what persists when the scene begins.
    void BuildAhead();
    SceneFile::Content BuildScene();
    // A template or a screen. Throws for an argument that it doesn't declare.
    SceneFile::Content BuildPart(XmlDocument& document, const TemplateParameters::Arguments& arguments);

private:
    // Of elements that other modules read; run when all objects are there.
    struct Check {
        Ref<SceneObject> object;
        int line = 0;
        std::function<void()> run;
    };

    // Runs `build`; what is wrong is written down, and false says that the object must go.
    bool Try(int line, const std::function<void()>& build);
    SceneFile::Content Finish(Links::Unknown unknown);

    void IncludeScene(std::string_view name);
    void BuildChild(const XmlElement& element, SceneObject* parent);
    std::unique_ptr<SceneObject> BuildObject(const XmlElement& element);
    std::unique_ptr<SceneObject> Use(const XmlElement& element);
    std::unique_ptr<SceneObject> Include(const XmlElement& element);
    std::unique_ptr<SceneObject> BuildOther(const std::string& file, XmlDocument& document,
                                            const XmlElement& element);

    void Fill(SceneObject& object, const XmlElement& element, bool isAdjusted);
    void FillChild(SceneObject& object, const XmlElement& child, bool isAdjusted);
    SceneObject* FindTemplatePart(const SceneObject& object, std::string_view name) const;
    Component& FindOrAdd(SceneObject& object, std::string_view type, bool isAdjusted);

    std::shared_ptr<const std::string> mFile;
    SceneSource& mSource;
    std::unique_ptr<XmlDocument> mScene;
    std::vector<std::unique_ptr<SceneObject>> mRoots;
    std::vector<Check> mChecks;
    // What this file itself has put into templates, and the components that it has adjusted there.
    std::unordered_set<Ref<SceneObject>> mAdded;
    std::unordered_set<Ref<Component>> mAdjusted;
    std::vector<std::string> mProblems;
};
