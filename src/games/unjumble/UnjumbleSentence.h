#pragma once

#include "games/unjumble/UnjumbleLine.h"
#include "games/unjumble/UnjumbleSentences.h"

class UnjumbleMarker;
class UnjumbleWord;

// The board of one sentence: lays its words out in underlined lines, decides which are in place, and applies
// drops.
class UnjumbleSentence : public BoardRound {
public:
    void Describe(Fields& fields) override;

    void Init(UnjumbleSentences& aGame, UnjumbleSentences::Data::Sentence aSentence,
              const Template& aWordTemplate);
    void Show(bool isFirst) override;
    void FitRoom() override { SetupWords(true); }

    const UnjumbleSentences::Data::Sentence& GetSentence() const { return sentence; }

    // Called by the word that is dragged ...
    void ProcessDrag(const UnjumbleWord& aWord);
    void ProcessDragEnd(UnjumbleWord& aWord);
    // ... and by words that have come to rest with something to report.
    void DraggedCorrect(const UnjumbleWord& aWord);
    void DraggedIncorrect(const UnjumbleWord& aWord);

protected:
    void OnFrame() override;

private:
    struct DropPlace {
        const UnjumbleWord* word = nullptr;
        bool isLeft = false;
    };

    SentenceLayout LayOut(const std::vector<float>& aWidths, float aHeight);
    std::vector<UnjumbleWord*> GetOrderedWords() const;
    void SetupWords(bool reposition);
    void SetupLines(const std::vector<SentenceLayout::Line>& aPlaces);
    DropPlace ProcessWordDrag(const UnjumbleWord& aWord) const;
    bool IsSolved() const;

    Routine ShowWords(std::vector<Ref<UnjumbleWord>> aWords, bool isFirst);
    Routine ShowLines();
    void ShowAnimation(const Template& aAnimation, Vec2 aPosition);
    void DraggedAllCorrect();
    Routine Hide();
    bool HasNotHidedWord() const;

    Ref<UnjumbleSentences> unjumble;
    UnjumbleSentences::Data::Sentence sentence;
    std::vector<Ref<UnjumbleWord>> unjumbleWords;
    std::vector<UnjumbleLine> lines;

    // Of the template
    Ref<UnjumbleMarker> marker;
    Template linePrefab;
    Template dragCorrectAnimPrefab;
    Template dragIncorrectAnimPrefab;
    Template draggedAllCorrectAnimPrefab;
};
