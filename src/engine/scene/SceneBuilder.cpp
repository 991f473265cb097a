#include "scene/SceneBuilder.h"

#include "base/Numbers.h"
#include "base/Words.h"
#include "scene/ComponentType.h"
#include "scene/NearestName.h"
#include "scene/ObjectTree.h"
#include "scene/Scene.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

// An error with a line of its own, inside the element being built.
struct LineError : std::runtime_error {
    LineError(int atLine, const std::string& text) : std::runtime_error(text), line(atLine) {}
    int line;
};

std::vector<float> ParseNumbers(std::string_view text) {
    std::vector<float> numbers;
    for (std::string_view part : SplitWords(text)) {
        const auto number = Numbers::ParseNumber(part);
        if (!number) throw std::runtime_error("not a number: " + std::string(part));
        numbers.push_back(static_cast<float>(*number));
    }
    return numbers;
}

Vec2 ParseVector(std::string_view text) {
    const auto numbers = ParseNumbers(text);
    if (numbers.empty() || numbers.size() > 2) throw std::runtime_error("not a vector: " + std::string(text));
    return {numbers.front(), numbers.back()};
}

struct ElementReader {
    SceneFile::Registration::Reader read;
    SceneFile::Registration::Reader check;
};

std::map<std::string, ElementReader, std::less<>>& GetReaders() {
    static std::map<std::string, ElementReader, std::less<>> readers;
    return readers;
}

// Without a size of its own, a stretched rectangle is as large as what it is stretched over.
void CoverAnchors(RectTransform& rect) {
    const Vec2 span = rect.GetAnchorMax() - rect.GetAnchorMin();
    const Vec2 size = rect.GetSizeDelta();
    rect.SetSizeDelta({span.x == 0 ? size.x : 0, span.y == 0 ? size.y : 0});
}

const Field* FindOperation(const FieldTable& table, std::string_view name) {
    const Field* field = table.Find(name);
    return field && field->IsOperation() ? field : nullptr;
}

Component* FindComponent(const SceneObject& object, std::string_view type) {
    for (Component* component : object.GetComponents()) {
        const ComponentType* found = ComponentType::Find(*component);
        if (found && found->GetName() == type) return component;
    }
    return nullptr;
}

}  // namespace

SceneFile::Registration::Registration(std::string element, Reader read, Reader check) {
    GetReaders()[std::move(element)] = {std::move(read), std::move(check)};
}

SceneFile::Content SceneBuilder::Build(const XmlElement& root) {
    if (root.GetName() == "scene") {
        for (const XmlElement& element : root.GetChildren()) BuildChild(element, nullptr);
    } else {
        BuildChild(root, nullptr);
    }

    std::set<SceneObject*> broken;
    for (const Lookup& lookup : mLookups) {
        if (!Try(lookup.line, lookup.resolve)) broken.insert(lookup.object);
    }
    std::vector<SceneObject*> outermost;  // the others go with them
    std::copy_if(broken.begin(), broken.end(), std::back_inserter(outermost), [&](const SceneObject* object) {
        return std::none_of(broken.begin(), broken.end(),
                            [&](auto* other) { return other != object && object->IsBelow(*other); });
    });
    for (SceneObject* object : outermost) {
        if (object->GetParent()) {
            ObjectTree::Detach(*object);
        } else {
            std::erase_if(mRoots, [&](auto& each) { return each.get() == object; });
        }
    }
    return {std::move(mRoots), std::move(mProblems)};
}

bool SceneBuilder::Try(int line, const std::function<void()>& build) {
    try {
        build();
        return true;
    } catch (const LineError& error) {
        mProblems.push_back(mFile + ":" + std::to_string(error.line) + ": " + error.what());
    } catch (const std::exception& error) {
        mProblems.push_back(mFile + ":" + std::to_string(line) + ": " + error.what());
    }
    return false;
}

void SceneBuilder::BuildChild(const XmlElement& element, SceneObject* parent) {
    const auto lookupCount = mLookups.size();
    const bool isBuilt = Try(element.GetLine(), [&] {
        auto object = BuildObject(element);
        mAdded.insert(object.get());
        if (parent) {
            ObjectTree::Attach(std::move(object), parent);
        } else {
            mRoots.push_back(std::move(object));
        }
    });
    if (!isBuilt) mLookups.resize(lookupCount);
}

std::unique_ptr<SceneObject> SceneBuilder::BuildObject(const XmlElement& element) {
    if (element.GetName() == "use") {
        const auto name = element.GetAttribute("template");
        const Template source = Template::Find(name);
        if (!source) throw std::runtime_error("template " + std::string(name) + " can't be read");
        auto object = ObjectTree::CopyDetached(*source);
        Fill(*object, element, true);
        return object;
    }
    if (element.GetName() != "object") FailUnknown("element", element.GetName(), {"object", "use"});
    auto object = ObjectTree::CreateDetached("");
    Fill(*object, element, false);
    return object;
}

void SceneBuilder::Fill(SceneObject& object, const XmlElement& element, bool isFromTemplate) {
    for (const auto& [name, value] : element.GetAttributes()) {
        if (name != "template") SetObjectAttribute(object, name, value);
    }
    if (!isFromTemplate && element.GetAttribute("size").empty()) CoverAnchors(object.GetRect());
    for (const XmlElement& child : element.GetChildren()) {
        try {
            FillChild(object, child, isFromTemplate);
        } catch (const LineError&) {
            throw;
        } catch (const std::exception& error) {
            throw LineError(child.GetLine(), error.what());
        }
    }
}

void SceneBuilder::FillChild(SceneObject& object, const XmlElement& child, bool isFromTemplate) {
    const auto name = child.GetName();
    const auto reader = GetReaders().find(name);
    if (reader != GetReaders().end()) {
        reader->second.read(object, child);
        if (const auto& check = reader->second.check) {
            mLookups.push_back({&object, child.GetLine(), [&object, child, check] { check(object, child); }});
        }
        return;
    }
    if (std::isupper(static_cast<unsigned char>(name[0]))) {
        Component& component = FindOrAdd(object, name, isFromTemplate);
        FillRecord(object, Fields::TableOf(component), &component, child);
        return component.OnFieldsSet();
    }
    const bool canAdjust = isFromTemplate && name == "object";
    if (SceneObject* part = canAdjust ? FindTemplatePart(object, child.GetAttribute("name")) : nullptr) {
        return Fill(*part, child, true);
    }
    BuildChild(child, &object);
}

SceneObject* SceneBuilder::FindTemplatePart(const SceneObject& object, std::string_view name) const {
    if (name.empty()) return nullptr;
    for (SceneObject* child : object.GetChildren()) {
        if (mAdded.contains(child)) continue;
        if (child->GetName() == name) return child;
        if (SceneObject* part = FindTemplatePart(*child, name)) return part;
    }
    return nullptr;
}

void SceneBuilder::SetObjectAttribute(SceneObject& object, std::string_view name, std::string_view value) {
    RectTransform& rect = object.GetRect();
    if (name == "name") {
        object.SetName(std::string(value));
    } else if (name == "active") {
        object.SetActive(SceneFile::ParseFlag(value));
    } else if (name == "persistent") {
        if (SceneFile::ParseFlag(value)) object.SetPersistent();
    } else if (name == "anchor") {
        const auto numbers = ParseNumbers(value);
        if (numbers.size() == 2) {
            rect.SetAnchors({numbers[0], numbers[1]}, {numbers[0], numbers[1]});
        } else if (numbers.size() == 4) {
            rect.SetAnchors({numbers[0], numbers[1]}, {numbers[2], numbers[3]});
        } else {
            throw std::runtime_error("anchor takes 2 or 4 numbers");
        }
    } else if (name == "pivot") {
        rect.SetPivot(ParseVector(value));
    } else if (name == "position") {
        rect.SetAnchoredPosition(ParseVector(value));
    } else if (name == "size") {
        rect.SetSizeDelta(ParseVector(value));
    } else if (name == "scale") {
        rect.SetScale(ParseVector(value));
    } else if (name == "rotation") {
        rect.SetRotation(ParseVector(value).x);
    } else {
        FailUnknown(
            "attribute", name,
            {"name", "active", "persistent", "anchor", "pivot", "position", "size", "scale", "rotation"});
    }
}

Component& SceneBuilder::FindOrAdd(SceneObject& object, std::string_view type, bool isFromTemplate) {
    for (Component* component : object.GetComponents()) {
        const ComponentType* known = ComponentType::Find(*component);
        const bool isAdjusted = isFromTemplate || component == &object.GetRect();
        if (isAdjusted && known && known->GetName() == type && mAdjusted.insert(component).second)
            return *component;
    }
    if (!ComponentType::Find(type)) {
        std::vector<std::string> known;
        for (const ComponentType* each : ComponentType::GetAll()) known.push_back(each->GetName());
        FailUnknown("component", type, known);
    }
    Component& added = object.Add(type);
    mAdjusted.insert(&added);
    return added;
}

void SceneBuilder::FillRecord(SceneObject& object, const FieldTable& table, void* record,
                              const XmlElement& element) {
    for (const auto& [name, value] : element.GetAttributes()) {
        SetField(object, table, record, name, value, element.GetLine());
    }
    for (const XmlElement& child : element.GetChildren()) {
        const Field* field = table.Find(child.GetName());
        if (!field || !field->IsSettable()) FailUnknown("field", child.GetName(), table.GetNames(false));
        field->Write(record, [&](void* place) {
            FillField(object, *field->type, place, child);
            return true;
        });
    }
}

void SceneBuilder::FillField(SceneObject& object, const FieldType& type, void* field,
                             const XmlElement& element) {
    switch (type.GetKind()) {
        case FieldType::Kind::Record:
            return FillRecord(object, static_cast<const RecordType&>(type).GetTable(field), field, element);
        case FieldType::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            return FillField(object, optional.GetInner(), optional.Emplace(field), element);
        }
        case FieldType::Kind::List: {
            const auto& list = static_cast<const ListType&>(type);
            const auto items = element.GetChildren();
            list.Clear(field);
            for (std::size_t i = 0; i < items.size(); ++i) list.Append(field);
            for (std::size_t i = 0; i < items.size(); ++i) {
                FillField(object, list.GetItemType(), const_cast<void*>(list.GetItem(field, i)), items[i]);
            }
            return;
        }
        default: {
            const auto text =
                element.HasAttribute("value") ? element.GetAttribute("value") : element.GetText();
            return SetText(object, type, field, text, element.GetLine());
        }
    }
}

void SceneBuilder::SetField(SceneObject& object, const FieldTable& table, void* record, std::string_view name,
                            std::string_view text, int line) {
    const auto dot = name.find('.');
    const Field* field = table.Find(name.substr(0, dot));
    if (!field || !field->IsSettable()) FailUnknown("field", name.substr(0, dot), table.GetNames(false));
    if (field->type->GetKind() == FieldType::Kind::Handlers) {
        auto* component = static_cast<Component*>(record);
        mLookups.push_back({&object, line, [this, component, event = field->name, text] {
                                AddHandlers(*component, event, text);
                            }});
        return;
    }
    field->Write(record, [&](void* place) {
        const FieldType* type = field->type;
        if (dot == std::string_view::npos) {
            SetText(object, *type, place, text, line);
            return true;
        }
        while (type->GetKind() == FieldType::Kind::Optional) {
            const auto& optional = static_cast<const OptionalType&>(*type);
            const void* inner = optional.Find(place);
            place = inner ? const_cast<void*>(inner) : optional.Emplace(place);
            type = &optional.GetInner();
        }
        if (type->GetKind() != FieldType::Kind::Record)
            throw std::runtime_error(field->name + " has no members");
        SetField(object, static_cast<const RecordType&>(*type).GetTable(place), place, name.substr(dot + 1),
                 text, line);
        return true;
    });
}

void SceneBuilder::SetText(SceneObject& object, const FieldType& type, void* field, std::string_view text,
                           int line) {
    switch (type.GetKind()) {
        case FieldType::Kind::Plain:
            if (!static_cast<const PlainType&>(type).Set(field, Value(text))) {
                throw LineError(line, "not a " + type.GetName() + ": " + std::string(text));
            }
            return;
        case FieldType::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            return SetText(object, optional.GetInner(), optional.Emplace(field), text, line);
        }
        case FieldType::Kind::List: {
            const auto& list = static_cast<const ListType&>(type);
            const auto parts = SplitList(text, ';');
            list.Clear(field);
            for (std::size_t i = 0; i < parts.size(); ++i) list.Append(field);
            for (std::size_t i = 0; i < parts.size(); ++i) {
                SetText(object, list.GetItemType(), const_cast<void*>(list.GetItem(field, i)), parts[i],
                        line);
            }
            return;
        }
        case FieldType::Kind::Reference: {
            const auto& reference = static_cast<const ReferenceType&>(type);
            mLookups.push_back({&object, line, [=, this, &object, &reference] {
                                    SetReference(object, reference, field, text);
                                }});
            return;
        }
        default:
            throw LineError(line, "a " + type.GetName() + " can't be written as text: " + std::string(text));
    }
}

void SceneBuilder::SetReference(SceneObject& object, const ReferenceType& type, void* field,
                                std::string_view text) {
    const auto colon = text.find(':');
    SceneObject& target = FindNamed(object, text.substr(0, colon));
    if (colon == std::string_view::npos && type.Set(field, &target)) return;
    for (Component* component : target.GetComponents()) {
        const ComponentType* known = ComponentType::Find(*component);
        const bool isMeant =
            colon == std::string_view::npos || (known && known->GetName() == text.substr(colon + 1));
        if (isMeant && type.Set(field, component)) return;
    }
    throw std::runtime_error(std::string(text) + " has no component of the type that is needed");
}

void SceneBuilder::AddHandlers(Component& component, const std::string& event, std::string_view text) {
    for (std::string_view part : SplitList(text, ';')) {
        SceneHandler handler{&component, event, nullptr, "", {}};
        if (const auto bracket = part.find('('); bracket != std::string_view::npos && part.ends_with(')')) {
            handler.argument = TrimBlanks(part.substr(bracket + 1, part.size() - bracket - 2));
            part = TrimBlanks(part.substr(0, bracket));
        }
        const auto dot = part.rfind('.');
        if (dot == std::string_view::npos)
            throw std::runtime_error("not Object.Operation: " + std::string(part));
        handler.operation = part.substr(dot + 1);
        const auto name = part.substr(0, dot);
        const auto colon = name.find(':');
        SceneObject& object = FindNamed(component.GetObject(), name.substr(0, colon));

        std::vector<std::string> known;
        if (colon == std::string_view::npos) {
            known = Fields::TableOf(object).GetNames(true);
            if (FindOperation(Fields::TableOf(object), handler.operation)) handler.target = &object;
        }
        for (Component* each : object.GetComponents()) {
            if (handler.target) break;
            if (colon != std::string_view::npos && each != FindComponent(object, name.substr(colon + 1)))
                continue;
            for (auto& operation : Fields::TableOf(*each).GetNames(true)) known.push_back(operation);
            if (each->HasOperation(handler.operation)) handler.target = each;
        }
        if (!handler.target) FailUnknown("operation", handler.operation, known);
        component.GetObject().AddHandler(std::move(handler));
    }
}

SceneObject& SceneBuilder::FindNamed(const SceneObject& from, std::string_view name) const {
    if (SceneObject* found = from.FindNear(name)) return *found;
    std::vector<SceneObject*> others;
    for (const auto& root : mRoots) others.push_back(root.get());
    for (SceneObject* root : Scene::GetRoots()) {
        if (root->IsPersistent()) others.push_back(root);
    }
    std::vector<std::string> known;
    for (SceneObject* root : others) {
        if (SceneObject* found = root->FindNear(name)) return *found;
    }
    for (SceneObject* root : others) {
        ObjectTree::ForEach(*root, [&](SceneObject& each) { known.push_back(each.GetName()); });
    }
    FailUnknown("object", name, known);
}
