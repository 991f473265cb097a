/*
 * Lays out a grid of cells and lets the player mark words on it by dragging from one cell to
 * another. Load reads the data and generates the cells, whose events then drive the selection: a
 * press sets mFirstNode, entering other cells moves mLastNode, and the release compares the pair
 * with the words. Begin has to come before play, as it makes mWords, which runs parallel to
 * mData.words by index. Stop removes the markers and empties mWords again.
 */
#include "games/word_finder/WordFinder.h"

#include <numbers>

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/player/AudioEffect.h"
#include "book_runtime/player/Page.h"
#include "draw/Image.h"
#include "games/common/CoverLayer.h"
#include "games/common/GameData.h"
#include "games/word_finder/ItemWordNode.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/CanvasGroup.h"
#include "ui/LineLayout.h"
#include "ui/RectTransform.h"

REGISTER_COMPONENT(WordFinder);

namespace {

// No finger finds its way among more letters.
constexpr int mostRowsOrColumns = 40;

}  // namespace

void WordFinder::Data::Word::Describe(Fields& fields) {
    fields("start", start)("end", end)("selectioncolor", selectioncolor)("target", target);
}

void WordFinder::Data::Describe(Fields& fields) {
    fields("target", target)("rowcount", rowcount)("colcount", colcount)("selectionsize", selectionsize);
    fields("selectioncolor", selectioncolor)("node_spacing", node_spacing)("words", words);
    fields("wordfoundeffect", wordfoundeffect);
}

// Accepts rows, columns and exact diagonals. In a grid of 8 columns, cells 3 and 21 lie 2 rows and
// 2 columns apart and pass, while 3 and 20 lie 2 rows and 1 column apart and don't.
bool WordFinder::Data::IsLine(int aFirst, int aLast) const {
    const int rows = std::abs(GetRow(aFirst) - GetRow(aLast));
    const int columns = std::abs(GetCol(aFirst) - GetCol(aLast));
    return rows == 0 || columns == 0 || rows == columns;
}

bool WordFinder::Data::CanBeFound(const Word& aWord) const {
    // The range is tested first, so IsLine gets indices inside the grid. In a grid of no cells
    // nothing passes.
    const auto isCell = [this](int index) { return index >= 0 && index < rowcount * colcount; };
    return isCell(aWord.start) && isCell(aWord.end) && aWord.start != aWord.end &&
           IsLine(aWord.start, aWord.end);
}

void WordFinder::Describe(Fields& fields) {
    Game::Describe(fields);
    fields("rowRoot", mRowRoot)("nodeTemplate", mNodePrefab)("selection", mSelection);
}

// Loading

void WordFinder::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    Game::Load(aPage, aData, aTypeId);
    // Data that can't be read gives way to the defaults.
    mData = ReadGameData<Data>(aData).value_or(Data());
    mBackground = aPage->GetLayer(mData.target);
    mEffectWordFound = aPage->GetAudioEffect(mData.wordfoundeffect);
    if (mBackground) Generate();
}

void WordFinder::Generate() {
    if (std::max(mData.rowcount, mData.colcount) > mostRowsOrColumns ||
        std::min(mData.rowcount, mData.colcount) < 0) {
        LogError("word finder: an impossible number of letters");
        mData.rowcount = mData.colcount = 0;
    }
    // Follows the check of the grid's size, so a grid set to zero loses its words too. The words
    // that stay have ends that are valid indices into mNodes.
    std::erase_if(mData.words, [this](const Data::Word& word) { return !mData.CanBeFound(word); });
    CoverLayer(*mRowRoot, *mBackground);
    for (int row = 0; row < mData.rowcount; ++row) GenerateRow(row);
    // The rows were created after the bar, so it has to be moved behind them in the order again.
    mSelection->GetObject().SetAsLastSibling();
}

// The gaps between rows belong half to either one, so that a finger is always on a letter.
void WordFinder::GenerateRow(int aRow) {
    SceneObject& row = SceneObject::Create("Row_" + std::to_string(aRow), mRowRoot.Get());
    auto& layout = row.Add<HorizontalLayout>();
    layout.SetExpandingWidth(true);
    layout.SetExpandingHeight(true);
    layout.SetSpacing(mData.node_spacing);
    const float gap = std::trunc(mData.node_spacing / 2);
    const bool isFirst = aRow == 0;
    const bool isLast = aRow == mData.rowcount - 1;
    // A spacing of 15 gives a gap of 7. Of three rows the first gets it below, the middle one on
    // both sides and the last above, so the grid's outer edges stay flush.
    layout.SetPadding({.top = isFirst ? 0 : gap, .bottom = isLast && !isFirst ? 0 : gap});

    for (int column = 0; column < mData.colcount; ++column) {
        auto* node = SceneObject::Copy(mNodePrefab, &row).Get<ItemWordNode>();
        // The number of cells so far is the index of this one, counted row by row: with 8 columns,
        // row 2 and column 3 give 19. The words' start and end count the same way.
        node->Setup(static_cast<int>(mNodes.size()));
        node->EventPointerDown.Add(this, &WordFinder::OnNodePointerDown);
        node->EventPointerEnter.Add(this, &WordFinder::OnNodePointerEnter);
        node->EventPointerUp.Add(this, &WordFinder::OnNodePointerUp);
        mNodes.emplace_back(node);
    }
}

// Playing

void WordFinder::Begin() {
    if (mBackground) {
        mBackground->GetCanvasGroup().SetInteractable(true);
        mBackground->GetCanvasGroup().SetBlockingPointers(true);
    }
    mWords.assign(mData.words.size(), Word());
    for (const Data::Word& word : mData.words) {
        if (Layer* layer = mPage->GetLayer(word.target)) layer->SetActive(false);
    }
    HideSelection();
}

void WordFinder::OnNodePointerDown(int aIndex) {
    if (!CanSelect() || mIsSelecting) return;
    mIsSelecting = true;
    mFirstNode = mLastNode = aIndex;
}

void WordFinder::OnNodePointerEnter(int aIndex) {
    if (!CanSelect() || !mIsSelecting || aIndex == mFirstNode) return;
    // Remembered even when it is off the line. The bar then stays where it last was straight, and
    // a release there selects nothing.
    mLastNode = aIndex;
    if (mData.IsLine(mFirstNode, aIndex)) DrawSelection(mFirstNode, aIndex, mData.selectioncolor);
}

// The index is that of the cell where the press began, so it is ignored and mLastNode serves as
// the end.
void WordFinder::OnNodePointerUp(int) {
    if (mIsSelecting && CanSelect()) FindSelectedWord();
    HideSelection();
}

void WordFinder::FindSelectedWord() {
    if (mFirstNode == mLastNode || !mData.IsLine(mFirstNode, mLastNode)) return;
    for (int i = 0; i < std::ssize(mWords); ++i) {
        const Data::Word& word = mData.words[static_cast<std::size_t>(i)];
        // The direction counts: a word has to be dragged from its start to its end.
        const bool isSelected = word.start == mFirstNode && word.end == mLastNode;
        if (isSelected && !mWords[static_cast<std::size_t>(i)].mIsFound) return OnWordFound(i);
    }
}

void WordFinder::OnWordFound(int aWord) {
    const Data::Word& data = mData.words[static_cast<std::size_t>(aWord)];
    Word& word = mWords[static_cast<std::size_t>(aWord)];
    // Drawn before GenerateMarker, which copies the bar with its present place and colour. The
    // copy stays when the release hides the bar itself.
    DrawSelection(mFirstNode, mLastNode, data.selectioncolor);
    word = {true, GenerateMarker()};
    if (Layer* layer = mPage->GetLayer(data.target)) layer->SetActive(true);
    PlaySound(mEffectWordFound);
    ++mNumberOfCorrectAttempts;
    AddTouchEvent(aWord, static_cast<int>(mWords.size()), true);
    if (std::all_of(mWords.begin(), mWords.end(), [](const Word& each) { return each.mIsFound; }))
        GameOver(true);
}

void WordFinder::Stop() {
    Game::Stop();
    HideSelection();
    for (const Word& word : mWords) {
        if (word.mMarker) word.mMarker->Destroy();
    }
    mWords.clear();
}

std::shared_ptr<GamePlayResult> WordFinder::GetGamePlayResult() const {
    auto result = std::make_shared<WordFinderResult>(*Game::GetGamePlayResult());
    result->mNumberOfCorrectAttempts = mNumberOfCorrectAttempts;
    // Counted from mWords, so the number is 0 before Begin and after Stop.
    result->mNumberOfElements = static_cast<int>(mWords.size());
    return result;
}

// The bar over the letters

void WordFinder::DrawSelection(int aFirst, int aLast, Color aColor) {
    const auto centreOf = [this](int cell) {
        return mRowRoot->GetRect().ToLocal(
            mNodes.at(static_cast<std::size_t>(cell))->GetRect().GetPosition());
    };
    const Vec2 first = centreOf(aFirst);
    const Vec2 way = centreOf(aLast) - first;
    RectTransform& bar = mSelection->GetRect();
    // The bar is centred midway and reaches half its thickness beyond both centres. For cells 300
    // apart in a row and a selectionsize of 60, it is 360 long and its middle lies 150 from the
    // first.
    bar.SetAnchoredPosition(first + way / 2);
    bar.SetSize({way.Length() + mData.selectionsize, mData.selectionsize});
    bar.SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    mSelection->SetColor(aColor);
    mSelection->GetObject().SetActive(true);
}

void WordFinder::HideSelection() {
    mIsSelecting = false;
    if (mSelection) mSelection->GetObject().SetActive(false);
}

Ref<SceneObject> WordFinder::GenerateMarker() const {
    SceneObject& marker = mSelection->GetObject().Copy(mRowRoot.Get());
    // Puts the marker before the rows, while the live bar keeps its place behind them.
    marker.SetSiblingIndex(0);
    return &marker;
}

// The letters have gone over to the page.
void WordFinder::OnDestroy() {
    Game::OnDestroy();
    if (mRowRoot) mRowRoot->Destroy();
}
