#pragma once

#include <string>
#include <vector>

#include "base/Color.h"
#include "book_runtime/game_base/Game.h"
#include "scene/Template.h"

class Image;
class ItemWordNode;
class Layer;

// Words hide in a picture full of letters. The finger slides from the first letter of a word to its last.
class WordFinder : public Game {
public:
    struct Data {
        // Cells are numbered row by row from the top left.
        struct Word {
            int start = 0;
            int end = 0;
            Color selectioncolor;
            std::string target;  // appears when the word is found

            void Describe(Fields& fields);
        };

        std::string target;  // the picture
        int rowcount = 0;
        int colcount = 0;
        float selectionsize = 20;
        Color selectioncolor{0, 1, 0, 1};
        float node_spacing = 5;
        std::vector<Word> words;
        std::string wordfoundeffect;

        void Describe(Fields& fields);

        int GetIndex(int aRow, int aCol) const { return aCol + aRow * colcount; }
        int GetRow(int aIndex) const { return aIndex / colcount; }
        int GetCol(int aIndex) const { return aIndex % colcount; }
        bool IsLine(int aFirst, int aLast) const;  // a row, a column or a diagonal
        bool CanBeFound(const Word& aWord) const;
    };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Stop() override;
    bool IsInteracting() const override { return mIsSelecting; }
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

protected:
    void OnDestroy() override;
    void Begin() override;

private:
    struct Word {
        bool mIsFound = false;
        Ref<SceneObject> mMarker;
    };

    void Generate();
    void GenerateRow(int aRow);

    void OnNodePointerDown(int aIndex);
    void OnNodePointerEnter(int aIndex);
    void OnNodePointerUp(int aIndex);
    bool CanSelect() const { return IsPlaying() && !IsPaused(); }
    void FindSelectedWord();
    void OnWordFound(int aWord);

    void DrawSelection(int aFirst, int aLast, Color aColor);
    void HideSelection();
    Ref<SceneObject> GenerateMarker() const;

    Data mData;
    Ref<Layer> mBackground;
    Ref<SceneObject> mRowRoot;
    Template mNodePrefab;
    std::vector<Ref<ItemWordNode>> mNodes;  // by cell
    std::vector<Word> mWords;
    Ref<AudioEffect> mEffectWordFound;
    bool mIsSelecting = false;
    int mFirstNode = 0;
    int mLastNode = 0;
    Ref<Image> mSelection;
    int mNumberOfCorrectAttempts = 0;  // of all plays of this page
};
