#pragma once

#include <memory>
#include <unordered_map>

class FieldTable;
class FieldType;
class SceneObject;
class Subscriber;
struct AuthoredData;

// Builds the copy of a subtree: same names, components and described fields. References to something inside
// the original point to its counterpart in the copy.
class ObjectCopier {
public:
    static std::unique_ptr<SceneObject> Copy(const SceneObject& source);

private:
    std::unique_ptr<SceneObject> CopyTree(const SceneObject& source);
    void Redirect(SceneObject& copy) const;
    void Redirect(AuthoredData& data) const;
    void RedirectFields(const FieldTable& table, void* record) const;
    void RedirectField(const FieldType& type, void* field) const;
    Subscriber* FindCopy(Subscriber* original) const;

    std::unordered_map<const Subscriber*, Subscriber*> mCopies;
};
