/*
 * Makes a drag game of a text with gaps: the data gives pairs of word and gap, and the overrides
 * adapt what DragGame does with a dropped word.
 */
#pragma once

#include "games/common/DragGame.h"

// Words are dragged into the gaps of a text.
class TextCompletion : public DragGame {
public:
    struct Item {
        std::string source;  // the word
        std::string target;  // its gap

        void Describe(Fields& fields);
    };
    struct Data {
        std::vector<Item> items;
        std::string successeffect;
        std::string failedeffect;
        int successaction = 0;

        void Describe(Fields& fields);
    };

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

protected:
    void OnItemDragFailed(Layer*) override { CountFailure(); }
    void PutAway(Layer& aItem) override;
    void Return(Layer& aItem) override;

private:
    // Can exchange the gaps of two words that read alike.
    void OnReleased(Layer* aWord);

    Data mData;
};
