#pragma once

#include <string>

#include "scene/Component.h"
#include "ui/PointerEvents.h"

class Animator;
class Image;
class Text;
class UnjumbleSentence;
class UnjumbleSentences;

// A word on a tile. It glides to its place on the board, follows the finger while it is dragged, and reports
// how the drop went when it has come to rest. Positions on the screen are pixels.
class UnjumbleWord : public Component, public IBeginDragHandler, public IDragHandler, public IEndDragHandler {
public:
    void Describe(Fields& fields) override;

    void Setup(UnjumbleSentences& aGame, UnjumbleSentence& aSentence, int aWordIndex);
    void Show();
    void PlayEndAnim();

    std::string GetWord() const;
    bool IsFixed() const { return fixedPosition; }
    Vec2 GetSize() const { return originalSize; }
    Vec2 GetSlotCenter() const;  // on the board
    const Ref<Animator>& GetAnimator() const { return animator; }

    // Its place on the board; the tile glides there unless it is to be there at once.
    void SetPlace(Vec2 aPosition, float aHeight, bool isAtOnce);
    // Each covers half of the tile and half of the gap beside it, in whose middle its pivot lies.
    void SetDropZones(float aGap, float aHeight);
    const RectTransform& GetDropZone(bool isLeft) const;

    int currentWordIndex = 0;         // its slot in the present order
    bool inPostion = false;           // as are all words before it
    bool fireDraggedCorrect = false;  // to be reported
    bool fireDraggedIncorrect = false;

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    void SetupText();
    void SetTargetPosition(Vec2 aPosition);
    Vec2 GetSlotPosition() const;  // on the screen
    void MoveTowards();
    void Arrive();
    void InPositionAnim();

    Ref<UnjumbleSentences> unjumble;
    Ref<UnjumbleSentence> unjumbleSentence;
    int wordIndex = 0;  // in the deal
    bool fixedPosition = false;
    Vec2 originalSize;
    Vec2 currentLocalPosition;
    bool isTargeting = false;
    Vec2 targetPosition;
    bool isInteracting = false;
    Vec2 interactOffset;  // from the finger to the tile's upper left corner

    // Of the template; speeds are parts of the way in a second
    Ref<Animator> animator;
    Ref<Image> background;
    Ref<Image> correctBackground;
    Ref<Text> text;
    Ref<SceneObject> dragTargetLeft;
    Ref<SceneObject> dragTargetRight;
    float positioningSpeed = 20;
    float positioningMinimum = 0.2f;
    float alphaSpeed = 5;
};
