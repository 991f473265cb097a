/*
 * Holds what a document says about one layer of a page: its place, look, actions, named variables,
 * highlight times and animations. Enum-like members such as `type` are plain ints, so a number
 * outside the known ones survives reading. Variables are reached by name through helpers that
 * mostly add what is missing, so their references stay good while the list grows. Plain assignment
 * of a `Layer` shares its list items with the source; `Copy` gives it items of its own.
 */
#pragma once

#include <string>
#include <vector>

#include "base/Geometry.h"
#include "base/Guid.h"
#include "book_runtime/document/LayerAnimation.h"
#include "book_runtime/document/ListOf.h"
#include "book_runtime/document/Variable.h"

class Fields;

namespace Xml {

// The numbers follow from the order, from OnClick = 0 to OnCardFlip = 13. Add new ones at the end,
// or those behind them shift.
enum class LayerEventType {
    OnClick,
    OnHoldStart,
    OnHoldEnd,
    OnDragStart,
    OnDragEnd,
    OnDragFailed,
    OnDragSuccess,
    OnCardFlippedToBack,
    OnCardFlippedToFront,
    OnActivate,
    OnDeactivate,
    OnAnimationStart,
    OnAnimationEnd,
    OnCardFlip,
};

// Numbered by order as well: Activate is 0 and ShowNextPage 17.
enum class LayerActionType {
    Activate,
    Deactivate,
    PlayAnimation,
    StopAnimation,
    PlayAudio,
    StopAudio,
    MoveToFront,
    MoveToIndex,
    MoveToBack,
    FlipCard,
    JumpToPage,
    ShowGameInfo,
    ToggleGameHelp,
    PlayVideo,
    StopVideo,
    SetVideoTime,
    LoopAnimation,
    ShowNextPage,
};

struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    Vec2 GetXY() const { return {x, y}; }
    bool operator==(const Vector3&) const = default;
    void Describe(Fields& fields);
};

// What is to be done when something happens to a layer.
struct LayerAction {
    std::string guid = CreateGuid();
    int eventtype = 0;
    std::string eventcondition;  // for animation events the guid of the animation
    int actiontype = 0;
    std::string target;  // guid of a layer or sound of the page
    std::string value;

    void Describe(Fields& fields);
    // Takes over the guid too, so the copy has the same one as its source.
    void Copy(const LayerAction& source) { *this = source; }
};

// From `time` of the page on, the characters from `start` up to `end` are highlighted.
struct TextHighlight {
    float time = 0;
    int start = 0;
    int end = 0;

    void Describe(Fields& fields);
    void Copy(const TextHighlight& source) { *this = source; }
};

struct Layer {
    std::string guid = CreateGuid();
    int type = 0;
    bool startactive = true;
    std::string name;
    std::vector<std::string> resources;
    int index = 0;
    Vector3 position;
    float rotation = 0;
    Vec2 pivot{0.5f, 0.5f};
    Vector3 scale{1, 1, 1};
    Vec2 size{100, 100};
    int interacttype = 0;
    int interactlimit = 0;
    std::string target;
    ListOf<LayerAction> actions;
    VariableList variables;
    ListOf<TextHighlight> texttimers;
    ListOf<LayerAnimation> animations;

    void Describe(Fields& fields);
    void Copy(const Layer& source);
    std::vector<std::string> GetAnimationNames() const;

    // The one lookup here that leaves the list as it was.
    bool HasVariable(std::string_view variable) const { return FindVariable(variables, variable) != nullptr; }
    Variable& GetVariable(std::string_view variable) { return FindOrAddVariable(variables, variable); }
    // Appends without looking for the name first. If it is there already, later lookups still find
    // the earlier one.
    Variable& CreateVariable(std::string_view variable) { return Append(variables, variable, ""); }
    void SetVariable(std::string_view variable, std::string_view text) { GetVariable(variable).value = text; }
    // Text must go to the overload above. Without the constraint a literal such as "abc" would
    // match this one better, as a char array, for which `Set` has no definition. An int 2 comes
    // here and is stored as "2".
    template <class T>
    requires(!std::is_convertible_v<const T&, std::string_view>) void SetVariable(std::string_view variable,
                                                                                  const T& value) {
        GetVariable(variable).template Set<T>(value);
    }
    // Reading a missing variable adds it with an empty value, so this can't be const; a missing
    // bool reads as false.
    template <class T>
    T GetVariable(std::string_view variable) {
        // Without a type argument the call means the plain overload, since `T` can't be deduced
        // from the name.
        return GetVariable(variable).template Get<T>();
    }
};

}  // namespace Xml
