/*
 * Declares one draggable letter of the wheel, which passes its place, letter and state to the
 * round. The round sets it up through Init with an index, and afterwards calls Show, Shuffle,
 * Activate and Deactivate as play goes on. State is what IsDragged and IsShuffled answer from, so
 * the round can ask about a letter without keeping flags of its own.
 */
#pragma once

#include <string>

#include "scene/Component.h"
#include "ui/PointerEvents.h"

class Animator;
class AudioEffect;
class CanvasGroup;
class Image;
class Text;
class WordConnect;
class WordConnectRound;

// A letter on the wheel.
class WordConnectCPLetter : public Component,
                            public IBeginDragHandler,
                            public IDragHandler,
                            public IEndDragHandler {
public:
    enum class StateType { idle, active, shuffleIn, shuffleOut, correct };

    void Describe(Fields& fields) override;

    void Init(WordConnect& aGame, WordConnectRound& aRound, int aLetterIndex);
    void Show();
    void Shuffle();  // gives way to the letter that is at its place by now
    void Activate();
    void Deactivate(bool correct);
    void PlaySoundWithPitch(float t);

    char16_t GetLetter() const;
    // The round takes a letter for free while this is false, so it has to hold for the letters
    // already in the chain, not just for the one under the finger.
    bool IsDragged() const { return State == StateType::active; }
    bool IsShuffled() const { return State == StateType::shuffleIn || State == StateType::shuffleOut; }
    Vec2 GetAnchoredPosition() const { return AnchoredPosition; }  // relative to the wheel's centre
    Vec2 GetSize() const { return Size; }

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    void CalculatePosition();
    void ShowLetter();
    std::string GetLetterText() const;
    float AdvanceShuffle(float aDuration);  // answers which part of it has passed
    void ShowShuffled(float aPresence);

    Ref<WordConnect> wordConnect;
    Ref<WordConnectRound> wordConnectRound;
    // An index into the round's GetAllLetters(), whose order changes with a shuffle while the
    // index stays.
    int letterIndex = 0;
    StateType State = StateType::idle;
    Vec2 AnchoredPosition;
    Vec2 Size;
    float shuffleTime = 0;  // in the present half

    // Of the template
    Ref<Animator> animator;
    Ref<CanvasGroup> canvasGroup;
    Ref<Image> background;
    Ref<Image> backgroundActive;
    Ref<Text> letterText;
    Ref<Text> letterActiveText;
    Ref<AudioEffect> soundShowEffect;
    Ref<AudioEffect> soundDragEffect;
    float shuffleInTime = 0.25f;
    float shuffleOutTime = 0.5f;
    float dragPitchMin = 1;
    float dragPitchMax = 1.2f;
};
