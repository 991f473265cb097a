#pragma once

#include "games/common/DragGame.h"

// Pictures are dragged to their places, each to its own.
class DragAndDrop : public DragGame {
public:
    struct Item {
        std::string source;
        std::string target;
        std::string toshow;  // appears when the item is placed

        void Describe(Fields& fields);
    };
    struct Data {
        std::vector<Item> items;
        std::string lastlayer;  // ends the play at once when it is placed
        bool usecounter = true;
        std::string successeffect;
        std::string failedeffect;
        int successaction = 0;

        void Describe(Fields& fields);
    };

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;

    bool HasScore() const override { return mData && mData->usecounter; }
    std::optional<Score> GetScore() const override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

protected:
    void PutAway(Layer& aItem) override;
    bool IsComplete(const Layer& aLastItem) const override;

    int GetDataItemCount() const { return mData ? static_cast<int>(mData->items.size()) : 0; }

private:
    std::optional<Data> mData;
    Ref<Layer> mLayerLast;
};
