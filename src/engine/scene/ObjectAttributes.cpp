/*
 * Applies the attributes of an element to an object in three passes: those for every shape of
 * device, then those for phones, then those for tablets. Each pass has its own Setter, which
 * parses the text by attribute name. Values without a shape are written to the fields at once,
 * while values for a shape are recorded in the object's AuthoredData. The pass without a shape
 * must come first, since the others depend on whether it set a size.
 */
#include "scene/ObjectAttributes.h"

#include "base/Numbers.h"
#include "base/Words.h"
#include "base/XmlDocument.h"
#include "scene/AuthoredData.h"
#include "scene/NearestName.h"
#include "scene/SceneFile.h"
#include "scene/SceneObject.h"
#include "ui/RectTransform.h"

namespace {

std::vector<float> ParseNumbers(std::string_view text) {
    std::vector<float> numbers;
    for (std::string_view part : SplitWords(text)) {
        const auto number = Numbers::ParseNumber(part);
        if (!number) throw std::runtime_error("not a number: " + std::string(part));
        numbers.push_back(static_cast<float>(*number));
    }
    return numbers;
}

// One number serves for both axes: "2" gives {2, 2}, "2 3" gives {2, 3}.
Vec2 ParseVector(std::string_view text) {
    const auto numbers = ParseNumbers(text);
    if (numbers.empty() || numbers.size() > 2) throw std::runtime_error("not a vector: " + std::string(text));
    return {numbers.front(), numbers.back()};
}

// Sets the fields of one object, for every shape of device or for one.
class Setter {
public:
    Setter(SceneObject& object, std::optional<DeviceShape> shape) : mObject(object), mShape(shape) {}

    void Set(std::string_view name, std::string_view text) {
        if (name == "active") {
            SetField(mObject, name, SceneFile::ParseFlag(text));
        } else if (name == "anchor") {
            SetAnchors(ParseNumbers(text));
        } else if (name == "rotation") {
            SetField(mObject.GetRect(), name, ParseVector(text).x);
        } else if (name == "name" || name == "persistent") {
            // These two are set by calls on the object and not through SetField, so there is no
            // field for which a value per shape could be recorded.
            if (mShape)
                throw std::runtime_error(std::string(name) + " can't differ between phone and tablet");
            if (name == "name") return mObject.SetName(std::string(text));
            // A false flag does nothing; it doesn't take back an earlier true.
            if (SceneFile::ParseFlag(text)) mObject.SetPersistent();
        } else {
            // What remains are the vectors: pivot, position, size and scale. The name is looked up
            // as a field of the rectangle, so the caller must have checked it with IsKnown.
            SetField(mObject.GetRect(), name, ParseVector(text));
        }
    }

    // Without a size of its own, a stretched rectangle is as large as what it is stretched over.
    void CoverAnchors() {
        constexpr float unstretched = 100;
        // Without an anchor in this pass there is nothing to derive a size from.
        if (!mSpan) return;
        // Decided for each axis: anchor "0 0 1 0" spans {1, 0} and gives the size {0, 100}, anchor
        // "0.5 0.5" gives {100, 100}.
        SetField(mObject.GetRect(), "size",
                 Vec2{mSpan->x == 0 ? unstretched : 0, mSpan->y == 0 ? unstretched : 0});
    }

private:
    void SetAnchors(const std::vector<float>& numbers) {
        if (numbers.size() != 2 && numbers.size() != 4)
            throw std::runtime_error("anchor takes 2 or 4 numbers");
        const Vec2 min{numbers[0], numbers[1]};
        // With 2 numbers the index is 0, so both corners are the same point; with 4 it is 2, the
        // start of the second corner.
        const Vec2 max{numbers[numbers.size() - 2], numbers.back()};
        SetField(mObject.GetRect(), "anchorMin", min);
        SetField(mObject.GetRect(), "anchorMax", max);
        mSpan = max - min;
    }

    template <class Owner, class T>
    void SetField(Owner& owner, std::string_view field, T value) {
        // For a shape the object itself stays unchanged: owner, field name and value are kept
        // together until that shape is applied.
        if (mShape) {
            AuthoredData::Of(mObject).shapeValues.push_back(
                {&owner, std::string(field), *mShape, std::make_shared<T>(value), nullptr});
        } else {
            AuthoredData::Forget(mObject, owner, field);
            Fields::TableOf(owner).Find(field)->Set(&owner, value);
        }
    }

    SceneObject& mObject;
    std::optional<DeviceShape> mShape;
    // Set by an anchor, and empty until then. It belongs to one pass, so a phone anchor doesn't
    // affect the size for tablets.
    std::optional<Vec2> mSpan;
};

}  // namespace

const std::vector<std::string>& ObjectAttributes::GetNames() {
    static const std::vector<std::string> names{"name",     "active", "persistent", "anchor",  "pivot",
                                                "position", "size",   "scale",      "rotation"};
    return names;
}

bool ObjectAttributes::IsKnown(std::string_view name) {
    // Works on the local view, so the caller's name keeps its prefix.
    TakeShapePrefix(name);
    return std::ranges::find(GetNames(), name) != GetNames().end();
}

void ObjectAttributes::Set(SceneObject& object, const XmlElement& element, bool isAdjusted) {
    using Shape = std::optional<DeviceShape>;
    const auto attributes = element.GetAttributes();
    // Other elements may carry attributes meant for something else, so unknown ones are passed
    // over there; on <object> they are errors.
    const bool hasParameters = element.GetName() != "object";
    bool isSized = isAdjusted;
    for (const Shape shape : {Shape(), Shape(DeviceShape::Phone), Shape(DeviceShape::Tablet)}) {
        Setter setter(object, shape);
        // A size without a shape, or an adjusted object, counts for every pass. A size for phones
        // counts for phones alone, as only the first pass writes `isSized` back.
        bool isSizedHere = isSized;
        // By value: the prefix is taken off a copy, and the next pass finds it in place again.
        for (auto [name, text] : attributes) {
            if (TakeShapePrefix(name) != shape) continue;
            if (IsKnown(name)) {
                setter.Set(name, text);
                isSizedHere |= name == "size";
            } else if (!hasParameters) {
                FailUnknown("attribute", name, GetNames());
            }
        }
        // Has to wait until all attributes are read, because the size may follow the anchor.
        if (!isSizedHere) setter.CoverAnchors();
        if (!shape) isSized = isSizedHere;
    }
    AuthoredData::TellFieldsSet(object.GetRect());
}
