/*
 * Duplicates a subtree in two phases. The first builds objects and components, copies their
 * settable fields and records in a map which original became which copy. The second walks the
 * finished copy and uses that map to turn references to originals into references to their
 * counterparts. They can't be merged, since a reference may point to something further on in the
 * tree that has no copy yet.
 */
#include "scene/ObjectCopier.h"

#include "scene/AuthoredData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

// Fields with a place in memory are copied directly, the others through their Read and Write.
// References copied here still point into the original until Redirect has run.
void CopyFields(const Component& from, Component& to) {
    for (const Field& field : Fields::TableOf(from).GetFields()) {
        if (!field.IsSettable()) continue;
        if (void* place = field.Find(&to)) {
            field.type->Copy(place, field.Find(&from));
        } else {
            field.Write(&to, [&](void* value) {
                field.Read(&from, [&](const void* original) { field.type->Copy(value, original); });
                return true;
            });
        }
    }
}

}  // namespace

std::unique_ptr<SceneObject> ObjectCopier::Copy(const SceneObject& source) {
    // Made anew for each copy, so the map holds the pairs of this one subtree.
    ObjectCopier copier;
    auto copy = copier.CopyTree(source);
    copier.Redirect(*copy);
    return copy;
}

std::unique_ptr<SceneObject> ObjectCopier::CopyTree(const SceneObject& source) {
    std::unique_ptr<SceneObject> copy(new SceneObject(source.mName));
    copy->mIsActive = source.mIsActive;
    // A plain copy of the record: its links, handlers and shape values name the originals until
    // they are redirected.
    if (source.mAuthored) copy->mAuthored = std::make_unique<AuthoredData>(*source.mAuthored);
    mCopies[&source] = copy.get();
    for (const auto& component : source.mComponents) {
        // A new object already has its rectangle, which is just filled in. Other components are
        // built from their registered type.
        Component* counterpart = copy->mRect;
        if (component.get() != source.mRect) {
            const ComponentType* type = ComponentType::Find(*component);
            // Throwing here is no leak: the half-built copy is owned by unique_ptrs all the way
            // up.
            if (!type)
                throw std::logic_error("a component that is not registered can't be copied: " +
                                       component->GetPath());
            counterpart = &copy->AddBuilt(type->Create());
        }
        CopyFields(*component, *counterpart);
        mCopies[component.get()] = counterpart;
    }
    for (const auto& child : source.mChildren) {
        auto copiedChild = CopyTree(*child);
        // Linked by hand and not through ObjectTree::Attach: the copy is still detached, so the
        // living tree hasn't changed.
        copiedChild->mParent = copy.get();
        copy->mChildren.push_back(std::move(copiedChild));
    }
    return copy;
}

void ObjectCopier::Redirect(SceneObject& copy) const {
    for (const auto& component : copy.mComponents) {
        RedirectFields(Fields::TableOf(*component), component.get());
        // Comes after the component's own references are redirected. Those of later components and
        // of children may still point to the originals at this time.
        component->OnFieldsSet();
    }
    if (copy.mAuthored) Redirect(*copy.mAuthored);
    for (const auto& child : copy.mChildren) Redirect(*child);
}

void ObjectCopier::Redirect(AuthoredData& data) const {
    const auto redirect = [&](Link& link) {
        // The cast holds because a component is mapped to a component, and what isn't mapped comes
        // back unchanged.
        link.source = static_cast<Component*>(FindCopy(link.source.Get()));
    };
    for (Link& reference : data.openReferences) redirect(reference);
    for (SceneHandler& handler : data.handlers) {
        redirect(handler);
        handler.target = FindCopy(handler.target.Get());
        // Arguments that aren't objects have nothing to redirect and stay as copied.
        if (Subscriber* object = handler.argument.ToObject()) handler.argument = FindCopy(object);
    }
    for (ShapeValue& value : data.shapeValues) value.owner = FindCopy(value.owner.Get());
}

void ObjectCopier::RedirectFields(const FieldTable& table, void* record) const {
    for (const Field& field : table.GetFields()) {
        if (!field.IsSettable() || field.type->GetKind() == FieldType::Kind::Plain) continue;
        if (void* place = field.Find(record)) RedirectField(*field.type, place);
    }
}

// Descends until it meets references. A list of records goes through List, then Record for each
// item, then RedirectFields, and arrives at the Reference inside.
void ObjectCopier::RedirectField(const FieldType& type, void* field) const {
    switch (type.GetKind()) {
        case FieldType::Kind::Reference: {
            const auto& reference = static_cast<const ReferenceType&>(type);
            reference.Set(field, FindCopy(reference.Get(field)));
            break;
        }
        case FieldType::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            // An empty optional holds nothing to redirect.
            if (auto* inner = optional.Find(field))
                RedirectField(optional.GetInner(), const_cast<void*>(inner));
            break;
        }
        case FieldType::Kind::List: {
            const auto& list = static_cast<const ListType&>(type);
            // Saves walking the items of a list that can't contain references.
            if (list.GetItemType().GetKind() == FieldType::Kind::Plain) break;
            for (std::size_t i = 0; i < list.GetSize(field); ++i) {
                RedirectField(list.GetItemType(), const_cast<void*>(list.GetItem(field, i)));
            }
            break;
        }
        case FieldType::Kind::Record:
            RedirectFields(static_cast<const RecordType&>(type).GetTable(field), field);
            break;
        default:
            break;
    }
}

// What isn't in the map lies outside the copied subtree and is returned as it is, so the copy
// shares it with the original. Null isn't in the map either and stays null.
Subscriber* ObjectCopier::FindCopy(Subscriber* original) const {
    const auto copy = mCopies.find(original);
    return copy == mCopies.end() ? original : copy->second;
}
