/*
 * Writes an XML element into the described fields of one component. `Fill` starts with the
 * component as a record, and `FillRecord` and `FillField` call each other down nested records,
 * optionals and lists, while `SetText` converts the text at the ends. The dotted path grows along
 * the way, since links, handlers and shape values are recorded under it in the object's authored
 * data. References and handlers are not resolved here but left open. Once the whole element is in,
 * the component is told, a single time.
 */
#include "scene/ComponentFiller.h"

#include "base/Words.h"
#include "base/XmlDocument.h"
#include "scene/AuthoredData.h"
#include "scene/FieldPath.h"
#include "scene/LineError.h"
#include "scene/SceneObject.h"
#include "scene/ShapeValues.h"

namespace {

// An empty path and "items" give "items"; "items" and "0" give "items.0".
std::string Join(const std::string& path, std::string_view step) {
    return path.empty() ? std::string(step) : path + "." + std::string(step);
}

// Replaces the whole list: it is cleared even when no items follow. Each item is appended first
// and then filled in place, under its index as the path's last step.
template <class Fill>
void FillList(const FieldType& type, void* field, const std::string& path, std::size_t size,
              const Fill& fill) {
    const auto& list = static_cast<const ListType&>(type);
    list.Clear(field);
    for (std::size_t i = 0; i < size; ++i) {
        fill(list.GetItemType(), list.Append(field), Join(path, std::to_string(i)), i);
    }
}

}  // namespace

void ComponentFiller::Fill(const XmlElement& element) {
    FillRecord(Fields::TableOf(mComponent), &mComponent, "", element);
    AuthoredData::TellFieldsSet(mComponent);
}

void ComponentFiller::FillRecord(const FieldTable& table, void* record, const std::string& path,
                                 const XmlElement& element) {
    // Goes over the attributes twice, with the children in between. Values for one shape of device
    // must come last, since `Forget` in the earlier passes would drop those already recorded for
    // the same field.
    const auto attributes = element.GetAttributes();
    mLine = element.GetLine();
    for (auto [name, text] : attributes) {
        if (TakeShapePrefix(name)) continue;
        const std::string inner = Join(path, name);
        FieldPath::Write(table, record, name, [&, value = text](const FieldType& type, void* field) {
            // Has to come before the new text, which may record a link under this very path that
            // would be erased again.
            Forget(type, inner);
            SetText(type, field, inner, value);
        });
    }
    for (const XmlElement& child : element.GetChildren()) {
        const std::string inner = Join(path, child.GetName());
        RunAtLine(child.GetLine(), [&] {
            FieldPath::Write(table, record, child.GetName(), [&](const FieldType& type, void* field) {
                Forget(type, inner);
                FillField(type, field, inner, child);
            });
        });
    }
    for (auto [name, text] : attributes) {
        const auto shape = TakeShapePrefix(name);
        if (!shape) continue;
        const std::string inner = Join(path, name);
        // The field itself is left alone; only its type is needed, to build a separate value.
        FieldPath::Write(table, record, name, [&, value = text](const FieldType& type, void*) {
            AddShapeValue(type, inner, *shape, value);
        });
    }
}

void ComponentFiller::FillField(const FieldType& type, void* field, const std::string& path,
                                const XmlElement& element) {
    switch (type.GetKind()) {
        case FieldType::Kind::Record:
            return FillRecord(static_cast<const RecordType&>(type).GetTable(field), field, path, element);
        case FieldType::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            // The value inside has no step of its own in the path, so an optional "size" is still
            // "size".
            return FillField(optional.GetInner(), optional.Emplace(field), path, element);
        }
        case FieldType::Kind::List: {
            const auto items = element.GetChildren();
            return FillList(
                type, field, path, items.size(), [&](auto& itemType, void* item, auto inner, auto i) {
                    RunAtLine(items[i].GetLine(), [&] { FillField(itemType, item, inner, items[i]); });
                });
        }
        default:
            // Kept for `CreateLink`, which stores it with each reference or handler found in the
            // text.
            mLine = element.GetLine();
            // A `value` attribute wins over the element's text, even when it is empty.
            return SetText(type, field, path,
                           element.HasAttribute("value") ? element.GetAttribute("value") : element.GetText());
    }
}

void ComponentFiller::SetText(const FieldType& type, void* field, const std::string& path,
                              std::string_view text) {
    switch (type.GetKind()) {
        case FieldType::Kind::Plain:
            // A text that the type doesn't accept ends in an error that names the type.
            if (static_cast<const PlainType&>(type).Set(field, Value(text))) return;
            throw std::runtime_error("not a " + type.GetName() + ": " + std::string(text));
        case FieldType::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            return SetText(optional.GetInner(), optional.Emplace(field), path, text);
        }
        case FieldType::Kind::List: {
            // "1;2" becomes two items, the first with the path's step "0", the second with "1".
            const auto parts = SplitList(text, ';');
            return FillList(type, field, path, parts.size(),
                            [&](auto& itemType, void* item, auto inner, auto i) {
                                SetText(itemType, item, inner, parts[i]);
                            });
        }
        case FieldType::Kind::Reference:
            // Cleared even when a name follows, so that the old target doesn't remain while the
            // new one is still open. An empty text thus means no target.
            static_cast<const ReferenceType&>(type).Set(field, nullptr);
            if (!text.empty())
                AuthoredData::Of(mComponent.GetObject()).openReferences.push_back(CreateLink(path, text));
            return;
        case FieldType::Kind::Handlers:
            // Each call becomes a handler of its own under the same path, open and without target,
            // operation or argument; for now these are only in the link's text.
            for (const std::string_view call : SplitList(text, ';')) {
                AuthoredData::Of(mComponent.GetObject())
                    .handlers.push_back({CreateLink(path, call), {}, {}, {}, true});
            }
            return;
        default:
            throw std::runtime_error("a " + type.GetName() +
                                     " can't be written as text: " + std::string(text));
    }
}

void ComponentFiller::AddShapeValue(const FieldType& type, const std::string& path, DeviceShape shape,
                                    std::string_view text) {
    // The text is converted into a value outside the component, which keeps what it holds. If the
    // conversion throws, no shape value is recorded.
    const auto value = ShapeValues::CreateSpare(type);
    SetText(type, value.get(), path, text);
    // The last member is null because this value has not taken the place of another yet.
    AuthoredData::Of(mComponent.GetObject())
        .shapeValues.push_back({&mComponent, path, shape, value, nullptr});
}

// Handlers add to those of the template, and a record is adjusted member by member.
void ComponentFiller::Forget(const FieldType& type, const std::string& path) const {
    if (type.GetKind() == FieldType::Kind::Handlers || type.GetKind() == FieldType::Kind::Record) return;
    // For a list this also drops what was recorded for its items, such as "items.0", since they
    // are about to be replaced.
    AuthoredData::Forget(mComponent.GetObject(), mComponent, path);
}

// Copies the text, so the link can outlive the document, and takes the line from `mLine`, which
// must be set by then.
Link ComponentFiller::CreateLink(const std::string& path, std::string_view text) const {
    return {&mComponent, path, std::string(text), mFile, mLine};
}
