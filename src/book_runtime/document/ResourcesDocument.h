#pragma once

#include <string>

#include "base/Guid.h"
#include "book_runtime/document/ListOf.h"
#include "book_runtime/document/Variable.h"

class Fields;

enum class ResourceType { Image, Video, AudioClip, Font, ArabicText };

// The document that a book folder holds as "resources.xml": every media file of the book.
namespace Xml {

struct Resource {
    std::string guid = CreateGuid();
    int type = 0;
    std::string name;
    std::string path;  // from the book folder
    float size = 0;    // megabytes
    VariableList settings;

    void Describe(Fields& fields);

    ResourceType GetType() const { return static_cast<ResourceType>(type); }

    virtual ~Resource() = default;
    virtual bool HasVariable(VariableType kind) const { return FindVariable(settings, kind) != nullptr; }
    virtual bool HasVariable(std::string_view variable) const {
        return FindVariable(settings, variable) != nullptr;
    }
    virtual Variable* GetVariable(VariableType kind, bool isCreated);
    Variable* GetVariable(std::string_view variable) const { return FindVariable(settings, variable); }

    // Reads as the default of `T` when absent, and sets only what is there.
    template <class T>
    T GetVariableValue(VariableType kind) {
        Variable* found = GetVariable(kind, false);
        return found ? found->Get<T>() : Variable().Get<T>();
    }
    template <class T>
    void SetVariableValue(VariableType kind, const T& value) {
        if (Variable* found = GetVariable(kind, false)) found->Set<T>(value);
    }
};

struct Resources {
    ListOf<Resource> list;

    void Describe(Fields& fields);
};

}  // namespace Xml
