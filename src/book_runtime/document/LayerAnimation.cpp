/*
 * Evaluates and edits a layer's animation, which is a list of properties looked up by type.
 * Reading goes from the type to the property and on to its keys; edits go the same way and then
 * bring `length` up to date. `FixColorProperties` converts animations that use the old colour
 * channels or keep opacity inside a colour.
 */
#include "book_runtime/document/LayerAnimation.h"

#include "base/Fields.h"

namespace Xml {

using Property = LayerAnimationProperty;

void LayerAnimation::Describe(Fields& fields) {
    fields("guid", guid)("name", name)("length", length)("properties", properties).Items("property");
}

void LayerAnimation::Copy(const LayerAnimation& source) {
    // The guid is taken over too, so the copy has the same identity as its source.
    guid = source.guid;
    name = source.name;
    length = source.length;
    CopyItems(properties, source.properties);
}

LayerAnimationProperty* LayerAnimation::GetProperty(int type) const {
    // Finds the first property of the type. The list keeps ownership, so the pointer must not
    // outlive the property.
    const auto found = std::find_if(properties.begin(), properties.end(),
                                    [&](auto& property) { return property->type == type; });
    return found == properties.end() ? nullptr : found->get();
}

float LayerAnimation::GetPropertyValue(int type, float time) const {
    const Property* property = GetProperty(type);
    return property ? property->GetValue(time) : 0;
}

Color LayerAnimation::GetPropertyValueColor(int type, float time) const {
    const Property* property = GetProperty(type);
    return property ? property->GetValueColor(time) : Color{1, 1, 1, 1};
}

Color LayerAnimation::GetAnimationColor(int target, Color color, float time) const {
    // Both helpers leave `color` as it is when the property is missing, so the caller's colour
    // shows through.
    const auto takeChannel = [&](int type, float& channel) {
        if (const Property* property = GetProperty(type)) channel = property->GetValue(time);
    };
    const auto takeColor = [&](int type) {
        if (const Property* property = GetProperty(type)) color = property->GetValueColor(time);
    };
    switch (target) {
        case LayerColor:
            // The order decides who wins: `Color` replaces all that the old channels set, and
            // `Opacity` then replaces only the alpha. A colour key with alpha 0.8 and an opacity
            // of 0.5 give 0.5.
            takeChannel(Property::ColorR_DEPRECATED, color.r);
            takeChannel(Property::ColorG_DEPRECATED, color.g);
            takeChannel(Property::ColorB_DEPRECATED, color.b);
            takeChannel(Property::ColorA_DEPRECATED, color.a);
            takeColor(Property::Color);
            takeChannel(Property::Opacity, color.a);
            break;
        case TextBackground:
            takeColor(Property::TextBGColor);
            takeChannel(Property::TextBGOpacity, color.a);
            break;
        case TextHighlight:
            takeColor(Property::HighlightColor);
            takeChannel(Property::HighlightOpacity, color.a);
            break;
    }
    return color;
}

LayerAnimationProperty& LayerAnimation::CreateProperty(int type) {
    // An existing property is returned with its keys, so a type isn't added twice.
    if (Property* found = GetProperty(type)) return *found;
    Property& added = Append(properties);
    added.type = type;
    return added;
}

void LayerAnimation::UpdateProperty(int type, float time, bool overwrite, float value) {
    // Without such a property nothing happens; `CreateProperty` has to come first.
    if (Property* property = GetProperty(type)) {
        property->UpdateOrCreateKey(time, overwrite, value);
        UpdateLength();
    }
}

void LayerAnimation::UpdateProperty(int type, float time, const Color& color, bool overwrite) {
    if (Property* property = GetProperty(type)) {
        property->UpdateOrCreateKey(time, color, overwrite);
        UpdateLength();
    }
}

void LayerAnimation::RemoveProperty(int type) {
    // Searches from the end, so of several with this type the last goes. `std::next(found).base()`
    // turns the reverse iterator into a forward one to the same element.
    const auto found = std::find_if(properties.rbegin(), properties.rend(),
                                    [&](auto& property) { return property->type == type; });
    if (found != properties.rend()) properties.erase(std::next(found).base());
    UpdateLength();
}

void LayerAnimation::UpdateLength() {
    // The length is the time of the latest key over all properties, and 0 without keys.
    length = 0;
    for (const auto& property : properties) {
        for (const auto& key : property->keys) length = std::max(length, key->time);
    }
}

void LayerAnimation::FixColorProperties() {
    // Merging goes first, because it may turn the old alpha channel into `Opacity`. Splitting
    // before that could fill `Opacity` from the colour's alpha, and the old channel would no
    // longer be used for it.
    MergeOldChannels();
    SplitOpacity(Property::Color, Property::Opacity);
    SplitOpacity(Property::TextBGColor, Property::TextBGOpacity);
    SplitOpacity(Property::HighlightColor, Property::HighlightOpacity);
}

void LayerAnimation::MergeOldChannels() {
    constexpr int channels[] = {Property::ColorR_DEPRECATED, Property::ColorG_DEPRECATED,
                                Property::ColorB_DEPRECATED};
    Property* alpha = GetProperty(Property::ColorA_DEPRECATED);
    const bool hasOldChannels = alpha || std::any_of(std::begin(channels), std::end(channels),
                                                     [&](int type) { return HasProperty(type); });
    if (!hasOldChannels) return;

    // An existing `Color` wins, and the old channels are then removed without being read.
    if (!HasProperty(Property::Color)) {
        Property& color = CreateProperty(Property::Color);
        const auto valueAt = [&](int type, float time) {
            // A channel that was never animated counts as 1, its full value.
            return HasProperty(type) ? GetPropertyValue(type, time) : 1;
        };
        for (const int type : channels) {
            const Property* channel = GetProperty(type);
            if (!channel) continue;
            for (const auto& key : channel->keys) {
                // Every red key is taken, but a green or blue one only where the colour has no key
                // within 0.1 yet. Red keys at 0 and 2 with green ones at 2.05 and 3 give colour
                // keys at 0, 2 and 3.
                if (type != channels[0] && color.GetKeyAt(key->time)) continue;
                // The alpha is 1 here, as opacity gets its own property.
                const Color mixed{valueAt(channels[0], key->time), valueAt(channels[1], key->time),
                                  valueAt(channels[2], key->time), 1};
                color.UpdateOrCreateKey(key->time, mixed, true);
            }
        }
    }
    // Renaming keeps the keys of the alpha channel, with their interpolation and weight.
    if (alpha && !HasProperty(Property::Opacity)) alpha->type = Property::Opacity;
    for (const int type : channels) {
        if (HasProperty(type)) RemoveProperty(type);
    }
}

void LayerAnimation::SplitOpacity(int colorType, int opacityType) {
    const Property* color = GetProperty(colorType);
    // An opacity property that exists already is left alone, so a second run doesn't overwrite it.
    if (!color || HasProperty(opacityType)) return;
    Property& opacity = CreateProperty(opacityType);
    // Colour keys less than 0.1 apart share one opacity key: alpha 0.5 at 1 and then 0.8 at 1.05
    // leave a single key at 1 with 0.8.
    for (const auto& key : color->keys) opacity.UpdateOrCreateKey(key->time, true, key->value_color.a);
}

}  // namespace Xml
