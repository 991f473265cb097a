/*
 * Turns a grid of cells into a graph of nodes and moves a figure along it after the finger. Load
 * reads the grid and GenerateMaze makes a node for each open cell, linked to its open neighbours.
 * While the figure is held, OnFrame has UpdatePlayer put it on the nearest way from mCurrentNode
 * and change that node as the figure gets on; reaching mEndNode wins. Nodes are known by their
 * index in mNodes, which differs from the cell number as soon as there is a wall before them.
 */
#include "games/maze/Maze.h"

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/Page.h"
#include "games/common/GameData.h"
#include "games/maze/ItemMazeNode.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(ItemMazeNode);
REGISTER_COMPONENT(Maze);

namespace {

constexpr std::size_t mostMazeCells = 10000;

}  // namespace

// The connections aren't described, since GenerateMaze works them out from the grid.
void ItemMazeNode::Describe(Fields& fields) {
    Component::Describe(fields);
    fields("row", mRow)("col", mCol);
}

void Maze::Data::Describe(Fields& fields) {
    fields("targetlayer", targetlayer)("player", player)("restartlayer", restartlayer);
    fields("rowcount", rowcount)("colcount", colcount)("passability", passability);
    fields("start", start)("end", end)("animplayer", animplayer);
}

// Start and goal are cells 0 and 1, walls like the rest until SetPassability opens them. The sizes
// must not be negative; 3 rows of 4 give 12 cells.
void Maze::Data::Generate(int aRows, int aCols) {
    rowcount = aRows;
    colcount = aCols;
    start = 0;
    end = 1;
    passability.assign(static_cast<std::size_t>(aRows) * static_cast<std::size_t>(aCols), 0);
}

void Maze::Data::SetPassability(int aRow, int aCol, int aValue) {
    if (HasCell(aRow, aCol)) passability[static_cast<std::size_t>(GetIndex(aRow, aCol))] = aValue;
}

// A cell that doesn't exist counts as closed.
bool Maze::Data::GetPassability(int aRow, int aCol) const {
    return HasCell(aRow, aCol) && passability[static_cast<std::size_t>(GetIndex(aRow, aCol))] == 1;
}

bool Maze::Data::HasCell(int aRow, int aCol) const {
    const int index = GetIndex(aRow, aCol);
    const bool isListed = index >= 0 && index < std::ssize(passability);
    if (!isListed) LogError("maze: there is no cell " + std::to_string(aRow) + "," + std::to_string(aCol));
    return isListed;
}

void Maze::Describe(Fields& fields) {
    Game::Describe(fields);
    fields("nodeTemplate", mNodePrefab);
    fields("currentNode", mCurrentNode);
}

// Loading

void Maze::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    Game::Load(aPage, aData, aTypeId);
    // Data that can't be read leaves zero rows and columns, and then no maze is made.
    mData = ReadGameData<Data>(aData).value_or(Data());
    mMazeBackground = aPage->GetLayer(mData.targetlayer);
    mMazePlayer = aPage->GetLayer(mData.player);
    if (mMazePlayer) {
        mMazePlayer->EventPointerDown.Add(this, &Maze::OnPlayerPointerDown);
        mMazePlayer->EventPointerUp.Add(this, &Maze::OnPlayerPointerUp);
    }
    mLayerRestart = aPage->GetLayer(mData.restartlayer);
    if (mLayerRestart) {
        mLayerRestart->SetInteractionType(Layer::InteractType::Press);
        mLayerRestart->SetInteractionLimit(0);
        mLayerRestart->EventPressed.Add(this, &Maze::OnRestartPressed);
    }
    LimitGameList(mData.passability, "cells", mostMazeCells);
    // GetRow and GetCol divide by colcount, so a grid without columns must not get any further.
    if (mMazeBackground && mData.rowcount > 0 && mData.colcount > 0) GenerateMaze();
}

// One pass in cell order is enough: a cell links only to those above and to the left, which
// already have their nodes, and enters the link on both sides. In two columns with the cells 1, 0,
// 1, 1, cell 2 becomes node 1 and links up to node 0, and cell 3 becomes node 2 and links left to
// node 1.
void Maze::GenerateMaze() {
    std::vector<int> nodeOfCell(mData.passability.size(), none);
    // A list shorter than the grid leaves the remaining cells without nodes, like walls.
    for (int cell = 0; cell < std::ssize(mData.passability) && mData.GetRow(cell) < mData.rowcount; ++cell) {
        const auto index = static_cast<std::size_t>(cell);
        if (mData.passability[index] == 0) continue;
        // The index that the node gets when it is added to mNodes further down.
        const int number = static_cast<int>(mNodes.size());
        ItemMazeNode& node = CreateNode(cell);
        const auto connect = [&](int row, int column) {
            // Column -1 would otherwise be the last cell of the row above: with 4 columns, row 1
            // gives -1 + 4 = 3.
            if (row < 0 || column < 0) return;
            const int neighbour = nodeOfCell[static_cast<std::size_t>(mData.GetIndex(row, column))];
            if (neighbour == none) return;
            node.mConnections.push_back(neighbour);
            mNodes[static_cast<std::size_t>(neighbour)]->mConnections.push_back(number);
        };
        connect(node.mRow - 1, node.mCol);
        connect(node.mRow, node.mCol - 1);
        nodeOfCell[index] = number;
        mNodes.emplace_back(&node);
        if (cell == mData.start) mStartNode = number;
        if (cell == mData.end) mEndNode = number;
    }
    // Without a start CanMove stays false. Without a goal the figure can walk, but no node it
    // reaches ends the game.
    if (mStartNode == none || mEndNode == none) LogError("maze: the start or the goal is no path");
}

ItemMazeNode& Maze::CreateNode(int aCell) const {
    auto& node = *SceneObject::Copy(mNodePrefab, &mMazeBackground->GetObject()).Get<ItemMazeNode>();
    node.mRow = mData.GetRow(aCell);
    node.mCol = mData.GetCol(aCell);
    node.GetObject().SetName("Node_[" + std::to_string(node.mRow) + "," + std::to_string(node.mCol) + "]");
    // The centre of the cell as a share of the background. Rows count from the top and anchors
    // from the bottom, hence the 1 - y. In 2 rows of 4, row 0 and column 1 give 1.5 / 4 = 0.375
    // and 1 - 0.5 / 2 = 0.75.
    const Vec2 centre{(static_cast<float>(node.mCol) + 0.5f) / static_cast<float>(mData.colcount),
                      1 - (static_cast<float>(node.mRow) + 0.5f) / static_cast<float>(mData.rowcount)};
    node.GetRect().SetAnchors(centre, centre);
    node.GetRect().SetAnchoredPosition({0, 0});
    return node;
}

// The node must exist: at() throws for none.
Vec2 Maze::GetPosition(int aNode) const {
    return mNodes.at(static_cast<std::size_t>(aNode))->GetRect().GetPosition();
}

// Playing

void Maze::PutOnStart() {
    mCurrentNode = mStartNode;
    if (!mMazePlayer || mStartNode == none) return;
    mMazePlayer->SetPosition(GetPosition(mStartNode));
    mMazePlayer->GetCanvasGroup().SetInteractable(true);
    mMazePlayer->GetCanvasGroup().SetBlockingPointers(true);
}

void Maze::Reset() {
    Game::Reset();
    mIsDragging = false;
}

// The figure is let go first, as a restart can come in the middle of a drag, and it goes back to
// the start in any case.
void Maze::OnRestartPressed(Layer*) {
    LetGo();
    mIsFinished = mVictory = false;
    Play();
    PutOnStart();
}

void Maze::GameOver(bool aVictory) {
    // The whole maze counts as a single task, number 0 of 1.
    AddTouchEvent(0, 1, aVictory);
    Game::GameOver(aVictory);
    // The finger is usually still down when the goal is reached, so the drag has to be ended here.
    LetGo();
}

std::shared_ptr<GamePlayResult> Maze::GetGamePlayResult() const {
    return std::make_shared<MazeResult>(*Game::GetGamePlayResult());
}

// The figure

void Maze::OnPlayerPointerDown(Layer*) {
    if (!CanMove()) return;
    mIsDragging = true;
    mMazePlayer->LoopAnimation(mData.animplayer);
}

// Also during a pause, or the figure would follow a finger that doesn't hold it any more.
void Maze::OnPlayerPointerUp(Layer*) { LetGo(); }

void Maze::LetGo() {
    mIsDragging = false;
    if (mMazePlayer) mMazePlayer->StopAnimation(mData.animplayer, false);
}

void Maze::OnFrame() {
    Game::OnFrame();
    if (mIsDragging && CanMove()) UpdatePlayer();
}

// The figure stays on the ways from the node that it reached last, as near to the finger as it can.
void Maze::UpdatePlayer() {
    const Vec2 pointer = Pointer::GetPosition();
    const Vec2 origin = GetPosition(mCurrentNode);
    float distance = std::numeric_limits<float>::max();
    int next = none;
    Vec2 position;
    for (const int node : mNodes[static_cast<std::size_t>(mCurrentNode)]->mConnections) {
        const Vec2 closest = ClosestPointOnLine(pointer, origin, GetPosition(node));
        // On a tie the first way stays. With the finger behind the node, every way gives the node
        // itself, and the figure waits there.
        if ((pointer - closest).Length() >= distance) continue;
        distance = (pointer - closest).Length();
        next = node;
        position = closest;
    }
    if (next == none) return;
    mMazePlayer->SetPosition(position);
    // The next node takes over a little past the middle. On a way of 100, a figure at 60 has 40
    // left, and 41 < 60 changes the node; at 50, 51 >= 50 doesn't. The extra 1 keeps the two nodes
    // from swapping back and forth around the middle.
    if ((GetPosition(next) - position).Length() + 1 >= (origin - position).Length()) return;
    mCurrentNode = next;
    if (next == mEndNode) GameOver(true);
}

// Projects the point onto the way and clamps it to the ends. For a way from (0, 0) to (100, 0),
// the point (130, 20) lies 130 along and gives (100, 0).
Vec2 Maze::ClosestPointOnLine(Vec2 aPoint, Vec2 aOrigin, Vec2 aEnd) {
    const Vec2 way = aEnd - aOrigin;
    const float length = way.Length();
    // Two nodes in the same place have no direction, and the division below would be by zero.
    if (length < 0.00001f) return aOrigin;
    const Vec2 direction = way / length;
    const Vec2 toPoint = aPoint - aOrigin;
    const float along = toPoint.x * direction.x + toPoint.y * direction.y;
    return aOrigin + direction * std::clamp(along, 0.0f, length);
}
