#pragma once

#include "games/common/DragGame.h"

// Pictures are sorted into two groups, where they line up.
class DragAndGroup : public DragGame {
public:
    struct Item {
        std::string source;
        int target = 0;      // 0: the first group
        std::string toshow;  // appears when the item is placed

        void Describe(Fields& fields);
    };
    struct Data {
        std::string group1;
        std::string group2;
        int layout = 0;     // 0: placed items stand in a row, else in a column
        int alignment = 0;  // an `Align`
        float spacing = 5;
        std::string successeffect;
        std::string failedeffect;
        bool hidelayer = false;  // placed items disappear
        bool onebyone = false;   // the next item appears when the last one is placed
        std::vector<Item> items;

        void Describe(Fields& fields);
    };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Stop() override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

protected:
    void OnDestroy() override;
    void Begin() override;
    void OnItemDragSuccess(Layer* aItem) override;
    void PutAway(Layer& aItem) override;
    void Return(Layer& aItem) override;

private:
    void SetUpLayout(SceneObject& aGroup) const;

    std::optional<Data> mData;
    Ref<Layer> mTarget1;
    Ref<Layer> mTarget2;
    Ref<SceneObject> mGroup1;  // the lines of placed items
    Ref<SceneObject> mGroup2;
};
