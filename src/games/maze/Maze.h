#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Geometry.h"
#include "book_runtime/game_base/Game.h"
#include "scene/Template.h"

class ItemMazeNode;
class Layer;

// A figure follows the finger along the paths of a maze, from its start to its goal.
class Maze : public Game {
public:
    struct Data {
        std::string targetlayer;  // the picture of the maze
        std::string player;
        std::string restartlayer;
        int rowcount = 0;
        int colcount = 0;
        // Cells are numbered row by row from the top left.
        std::vector<int> passability;  // of each cell; 0: a wall
        int start = 0;
        int end = 0;
        std::string animplayer;  // while the figure is held

        void Describe(Fields& fields);

        int GetIndex(int aRow, int aCol) const { return aCol + aRow * colcount; }
        int GetRow(int aIndex) const { return aIndex / colcount; }
        int GetCol(int aIndex) const { return aIndex % colcount; }

        // Editing: a maze that is all wall, and its cells. The player itself doesn't.
        void Generate(int aRows, int aCols);
        void SetPassability(int aRow, int aCol, int aValue);
        bool GetPassability(int aRow, int aCol) const;

    private:
        bool HasCell(int aRow, int aCol) const;  // logs one that is missing
    };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Reset() override;
    void GameOver(bool aVictory) override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;

    static Vec2 ClosestPointOnLine(Vec2 aPoint, Vec2 aOrigin, Vec2 aEnd);

protected:
    void OnFrame() override;
    void Begin() override { PutOnStart(); }

private:
    void GenerateMaze();
    ItemMazeNode& CreateNode(int aCell) const;
    bool CanMove() const { return IsPlaying() && !IsPaused() && mStartNode != none; }

    void OnPlayerPointerDown(Layer*);
    void OnPlayerPointerUp(Layer*);
    void OnRestartPressed(Layer*);
    void PutOnStart();
    void LetGo();
    void UpdatePlayer();
    Vec2 GetPosition(int aNode) const;

    static constexpr int none = -1;

    Data mData;
    Template mNodePrefab;
    std::vector<Ref<ItemMazeNode>> mNodes;
    int mStartNode = none;  // where the data names a wall
    int mEndNode = none;
    int mCurrentNode = none;  // that the figure reached last
    Ref<Layer> mMazeBackground;
    Ref<Layer> mMazePlayer;
    Ref<Layer> mLayerRestart;
    bool mIsDragging = false;
};
