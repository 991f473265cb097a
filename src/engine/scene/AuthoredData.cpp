/*
 * Creates an object's authored data on first use and removes what was recorded for a field. `Find`
 * gives null for an object that never had any.
 */
#include "scene/AuthoredData.h"

#include "scene/SceneObject.h"

AuthoredData& AuthoredData::Of(SceneObject& object) {
    if (!object.mAuthored) object.mAuthored = std::make_unique<AuthoredData>();
    return *object.mAuthored;
}

AuthoredData* AuthoredData::Find(const SceneObject& object) { return object.mAuthored.get(); }

void AuthoredData::Forget(const SceneObject& object, const Subscriber& owner, std::string_view field) {
    AuthoredData* data = Find(object);
    if (!data) return;
    // The field or a part of it: "color" matches "color" and "color.r", but not "colors".
    const auto isMeant = [&](const Subscriber* other, std::string_view path) {
        return other == &owner && path.starts_with(field) &&
               (path.size() == field.size() || path[field.size()] == '.');
    };
    const auto isLinkMeant = [&](const Link& link) { return isMeant(link.source.Get(), link.field); };
    std::erase_if(data->openReferences, isLinkMeant);
    std::erase_if(data->handlers, isLinkMeant);
    std::erase_if(data->shapeValues, [&](auto& each) { return isMeant(each.owner.Get(), each.field); });
}

// `Component` befriends this struct, which lets other code reach the protected hook.
void AuthoredData::TellFieldsSet(Component& component) { component.OnFieldsSet(); }
