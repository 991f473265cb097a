#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "scene/DeviceShape.h"

class Component;
class FieldTable;
class FieldType;
class XmlElement;
struct Link;

// Sets the fields of one component from its element. Names of other objects are only noted: they may stand
// before what they name.
class ComponentFiller {
public:
    ComponentFiller(Component& component, std::shared_ptr<const std::string> file)
        : mComponent(component), mFile(std::move(file)) {}

    void Fill(const XmlElement& element);

private:
    // `path` is the `FieldPath` of what is being filled.
    void FillRecord(const FieldTable& table, void* record, const std::string& path,
                    const XmlElement& element);
    void FillField(const FieldType& type, void* field, const std::string& path, const XmlElement& element);
    void SetText(const FieldType& type, void* field, const std::string& path, std::string_view text);
    void AddShapeValue(const FieldType& type, const std::string& path, DeviceShape shape,
                       std::string_view text);
    void Forget(const FieldType& type, const std::string& path) const;
    Link CreateLink(const std::string& path, std::string_view text) const;

    Component& mComponent;
    std::shared_ptr<const std::string> mFile;
    int mLine = 0;
};
