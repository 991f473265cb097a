#pragma once

#include "games/word_connect/WordConnect.h"
#include "ui/PointerEvents.h"

class Button;
class Text;
class UIWordConnectLineRenderer;
class WordConnectAPLetter;
class WordConnectCP;
class WordConnectCPLetter;

// One word to connect: the clue, the wheel of letters, the slots of the answer, and the controls that shuffle
// the wheel, look closer at the clue and give the word up.
class WordConnectRound : public BoardRound {
public:
    void Describe(Fields& fields) override;

    void Init(WordConnect& aGame, WordConnect::Data::Round aRound);
    void Show(bool isFirst) override;

    const std::u16string& GetAllLetters() { return round.GetAllLetters(); }
    float GetRadius() const { return cpRadius; }
    float GetLetterSize();  // the diameter of the wheel's letters: the more there are, the smaller

    // Told by the wheel's letters. A chain begins with the letter that is dragged first, which gets all its
    // moves.
    void OnBeginDrag(const PointerEvent& event, WordConnectCPLetter& aLetter);
    void OnDrag(const PointerEvent& event, const WordConnectCPLetter& aLetter);
    void OnEndDrag();

    // Controls, named by the scene file
    void OnShuffle();
    void OnClueZoom();
    void OnClueZoomClose();
    void OnSkip();

private:
    void InitClue();
    void InitLetters();

    Routine ShowBoard(bool isFirst);
    Routine ShowConnectPanelLetters(float fullTime);
    Routine ShowAnswerPanelLetters(float fullTime);

    void AddToChain(WordConnectCPLetter& aLetter);
    void UpdateLine(std::optional<Vec2> aFreeEnd);
    float GetPitchT() const;
    bool IsCorrectResult() const;
    void ResetLettersAndLines(bool correctResult);

    void DraggedAllCorrect();
    Routine Hide(bool correct);
    void OnSolution();
    void StartHideAnimations();
    bool HasNotHidedAll() const;
    bool CanControl() const { return !isHiding && !wordConnect->IsPaused(); }

    Ref<WordConnect> wordConnect;
    WordConnect::Data::Round round;
    std::vector<Ref<WordConnectCPLetter>> cPLetters;
    std::vector<Ref<WordConnectAPLetter>> aPLetters;
    std::vector<Ref<WordConnectCPLetter>> currentCPLettersActive;  // the chain
    bool isHiding = false;                                         // solved or given up

    // Of the template. The wheel's letters and the line have their origin in the panel's centre.
    Ref<WordConnectCP> connectPanel;
    Ref<SceneObject> lettersHolder;
    Ref<SceneObject> aPLettersHolder;
    Ref<UIWordConnectLineRenderer> line;
    Ref<SceneObject> clueHolder;
    Ref<Image> clueBackground;
    Ref<SceneObject> clueTextHolder;
    Ref<Text> clueText;
    Ref<SceneObject> clueImageHolder;
    Ref<Image> clueImage;
    Ref<SceneObject> clueZoomedHolder;
    Ref<Image> clueZoomedImage;
    Ref<Button> skipHolder;
    Ref<Animator> animator;
    Ref<Animator> cluePanelAnimator;
    Ref<Animator> clueZoomedImageAnimator;
    Ref<Animator> skipAnimator;
    Template cPLetterPrefab;
    Template aPLetterPrefab;
    Template correctResultPrefab;
    float cpRadius = 420;
    float minLetterSize = 140;  // on a wheel of 12
    float maxLetterSize = 180;  // on a wheel of 3 or fewer
};
