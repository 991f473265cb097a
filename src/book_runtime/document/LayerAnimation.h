/*
 * Defines an animation in three levels: a `LayerAnimation` holds properties, and a property holds
 * the keys that give its value at certain times. A key carries both a number and a colour, and the
 * property's type tells which one is read. Values between keys are computed on request and not
 * stored. Adding or changing a key through `LayerAnimation` also updates the length; doing it on
 * the property itself raises only the property's event.
 */
#pragma once

#include <string>
#include <string_view>

#include "base/Color.h"
#include "base/Event.h"
#include "base/Guid.h"
#include "book_runtime/document/ListOf.h"

class Fields;

namespace Xml {

// Opaque white by default. It exists beside `Color` to have a `Describe` of its own.
struct SerializableColor {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    SerializableColor() = default;
    explicit SerializableColor(const Color& color) : r(color.r), g(color.g), b(color.b), a(color.a) {}
    Color GetColor() const { return {r, g, b, a}; }
    void Describe(Fields& fields);
};

struct LayerAnimationKey {
    // Described as a plain number, so the order counts: a new kind belongs at the end.
    enum Interpolation { Linear, EaseInOut, EaseIn, EaseOut, BounceIn, BounceOut, ElasticIn, ElasticOut };

    std::string guid = CreateGuid();
    float time = 0;
    float value = 0;
    SerializableColor value_color;
    int interpolation = Linear;  // shapes the segment that ends at this key
    float weight = 0;            // of the bounces in that segment

    void Describe(Fields& fields);
    void Copy(const LayerAnimationKey& source) { *this = source; }
};

// What one property of a layer does over the time of an animation.
struct LayerAnimationProperty {
    // The numbers are what `type` holds when it is described, so existing ones must keep their
    // meaning.
    enum Type {
        PositionX = 0,
        PositionY = 1,
        Rotation = 2,
        PivotX = 3,
        PivotY = 4,
        ScaleX = 5,
        ScaleY = 6,
        SizeX = 7,
        SizeY = 8,
        ColorR_DEPRECATED = 9,
        ColorG_DEPRECATED = 10,
        ColorB_DEPRECATED = 11,
        ColorA_DEPRECATED = 12,
        // Hides the struct of the same name inside this type, which is why the struct is written
        // `::Color` here.
        Color = 100,
        TextBGColor = 101,
        HighlightColor = 102,
        Opacity = 103,
        HighlightOpacity = 104,
        TextBGOpacity = 105,
    };

    std::string guid = CreateGuid();
    int type = PositionX;
    bool relative = false;
    ListOf<LayerAnimationKey> keys;
    // Raised by `UpdateOrCreateKey` and `DeleteKey`, but not by `ClearKey` or `ClearKeysAt`.
    // `Copy` leaves it alone, so the listeners stay with their own property.
    Event<> EventKeysChanged;

    void Describe(Fields& fields);
    void Copy(const LayerAnimationProperty& source);

    int GetType() const { return type; }
    int GetKeyCount() const { return static_cast<int>(keys.size()); }
    float GetValue(float time) const;
    ::Color GetValueColor(float time) const;
    static float Interpolate(int interpolation, float weight, float start, float end, float u);

    // These three return null when no key fits. The key belongs to `keys`, so the pointer is good
    // only until that key is removed.
    LayerAnimationKey* GetPreviousKey(float time) const;
    LayerAnimationKey* GetNextKey(float time) const;
    LayerAnimationKey* GetKeyAt(float time) const;

    // The two overloads take their last arguments in opposite order: the flag stands before a
    // number but after a colour.
    void UpdateOrCreateKey(float time, bool overwrite, float value);
    void UpdateOrCreateKey(float time, const ::Color& color, bool overwrite);
    void ClearKey(const LayerAnimationKey* key);
    void ClearKeysAt(float time);
    void DeleteKey(std::string_view guid);

private:
    LayerAnimationKey& FindOrAddKey(float time);
};

struct LayerAnimation {
    enum ColorTarget { LayerColor, TextBackground, TextHighlight };

    std::string guid = CreateGuid();
    std::string name;
    // Kept up to date by the methods that change keys or remove properties here; after a direct
    // change to a property's keys, call `UpdateLength`.
    float length = 0;
    ListOf<LayerAnimationProperty> properties;

    virtual ~LayerAnimation() = default;
    void Describe(Fields& fields);
    void Copy(const LayerAnimation& source);

    bool HasProperty(int type) const { return GetProperty(type) != nullptr; }
    LayerAnimationProperty* GetProperty(int type) const;
    float GetPropertyValue(int type, float time) const;       // 0 without such a property
    Color GetPropertyValueColor(int type, float time) const;  // white without such a property
    // What the colour and opacity properties for `target` make of `color`.
    virtual Color GetAnimationColor(int target, Color color, float time) const;

    LayerAnimationProperty& CreateProperty(int type);
    void UpdateProperty(int type, float time, bool overwrite, float value);
    void UpdateProperty(int type, float time, const Color& color, bool overwrite);
    void RemoveProperty(int type);
    void UpdateLength();
    // Turns the four old channels into colour and opacity properties.
    void FixColorProperties();

private:
    void MergeOldChannels();
    void SplitOpacity(int colorType, int opacityType);
};

}  // namespace Xml
