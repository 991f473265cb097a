/*
 * Writes the values meant for one device shape into their fields and puts back what they displaced
 * when the shape changes. An entry is in place while its `replaced` is set: `PutIn` fills that and
 * `TakeOut` empties it. `Switch`, `Rewrite` and `FollowWindow` lead to `ApplyBelow`, which gathers
 * the objects that have such values and then runs `Apply` on the entries of each.
 */
#include "scene/ShapeValues.h"

#include <ranges>

#include "base/Guard.h"
#include "scene/AuthoredData.h"
#include "scene/FieldPath.h"
#include "scene/ObjectTree.h"
#include "scene/SceneObject.h"

namespace {

// The shape that `FollowWindow` last gave the whole tree. `Switch` clears it after putting a part
// into another shape, so the next `FollowWindow` goes over the tree again.
std::optional<DeviceShape> shapeOfAll;

bool IsPlainData(const FieldType& type) {
    switch (type.GetKind()) {
        case FieldType::Kind::Plain:
            return true;
        case FieldType::Kind::Optional:
            return IsPlainData(static_cast<const OptionalType&>(type).GetInner());
        case FieldType::Kind::List:
            return IsPlainData(static_cast<const ListType&>(type).GetItemType());
        default:
            return false;
    }
}

void PutIn(ShapeValue& entry) {
    FieldPath::Write(*entry.owner, entry.field, [&](const FieldType& type, void* field) {
        // Saved at the first write alone. On a rewrite the field already holds this entry's value
        // or a later one, and saving that would lose the one to go back to.
        if (!entry.replaced) {
            entry.replaced = ShapeValues::CreateSpare(type);
            type.Copy(entry.replaced.get(), field);
        }
        type.Copy(field, entry.value.get());
    });
}

void TakeOut(ShapeValue& entry) {
    const auto replaced = std::move(entry.replaced);
    FieldPath::Write(*entry.owner, entry.field,
                     [&](const FieldType& type, void* field) { type.Copy(field, replaced.get()); });
}

void Apply(std::vector<ShapeValue>& entries, DeviceShape shape, bool isRewritten) {
    std::vector<Ref<Component>> changed;
    const auto change = [&](ShapeValue& entry, void (*write)(ShapeValue&)) {
        if (!entry.owner) return;
        write(entry);
        const auto component = entry.owner.As<Component>();
        if (component && std::ranges::count(changed, component) == 0) changed.push_back(component);
    };
    // Several can change the same field ("size" and "width"), so the last one goes first.
    for (ShapeValue& entry : entries | std::views::reverse) {
        // If one entry turned 10 into 20 and the next 20 into 30, undoing the second gives 20 and
        // then the first 10. Forwards, the field would end at 20.
        if (entry.shape != shape && entry.replaced) change(entry, TakeOut);
    }
    for (ShapeValue& entry : entries) {
        if (entry.shape == shape && (isRewritten || !entry.replaced)) change(entry, PutIn);
    }
    // Told once each and after both passes, so that no component reacts to half of its values. An
    // earlier one may have destroyed a later one, hence the check.
    for (const auto& component : changed) {
        if (component) AuthoredData::TellFieldsSet(*component);
    }
}

void ApplyBelow(SceneObject& root, DeviceShape shape, bool isRewritten) {
    // Gathered first, because components told of their new fields may change the tree while it is
    // walked.
    std::vector<Ref<SceneObject>> objects;
    ObjectTree::ForEach(root, [&](SceneObject& each) {
        const AuthoredData* data = AuthoredData::Find(each);
        if (data && !data->shapeValues.empty()) objects.emplace_back(&each);
    });
    for (const auto& object : objects) {
        if (!object) continue;
        try {
            Apply(AuthoredData::Of(*object).shapeValues, shape, isRewritten);
        } catch (...) {
            LogEscapedError(object->GetPath());
        }
    }
}

}  // namespace

void ShapeValues::Switch(SceneObject& root, DeviceShape shape) {
    if (shape != shapeOfAll) shapeOfAll.reset();
    ApplyBelow(root, shape, false);
}

void ShapeValues::Rewrite(SceneObject& root, DeviceShape shape) { ApplyBelow(root, shape, true); }

void ShapeValues::FollowWindow() {
    const DeviceShape shape = GetDeviceShape();
    if (std::exchange(shapeOfAll, shape) != shape) ApplyBelow(ObjectTree::GetTop(), shape, false);
}

std::shared_ptr<void> ShapeValues::CreateSpare(const FieldType& type) {
    const FieldType::Spare spare = IsPlainData(type) ? type.Create() : FieldType::Spare();
    if (!spare.field)
        throw std::runtime_error("no " + type.GetName() + " can differ between phone and tablet");
    return {spare.field, spare.destroy};
}
