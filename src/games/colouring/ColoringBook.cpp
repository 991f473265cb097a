/*
 * Turns finger movements into paint on the page's image layers. OnFrame reads the pointer and
 * drives a stroke: StartPainting finds the layer and provides its untouched clone,
 * ContinuePainting adds stamps, EndPainting forgets the layer. In between, mIsPainting,
 * mPaintedLayer and mLastPosition carry the stroke. Screen positions are converted to picture
 * pixels by FindPixel before Brush gets them.
 */
#include "games/colouring/ColoringBook.h"

#include "book_runtime/game_base/GamePlayResult.h"
#include "book_runtime/layers/ImageLayer.h"
#include "book_runtime/player/Page.h"
#include "games/colouring/Brush.h"
#include "games/colouring/ColoringBookOverlay.h"
#include "games/common/GameData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "ui/Pointer.h"
#include "ui/RectTransform.h"
#include "ui/Selectable.h"

REGISTER_COMPONENT(ColoringBook);

void ColoringBook::Data::Describe(Fields& fields) { fields("layers", layers)("colors", colors); }

void ColoringBook::Describe(Fields& fields) {
    Game::Describe(fields);
    fields("mode", mMode)("brushes", mBrushes)("color", mCurrentColor);
    fields.Value("brushIndex", &ColoringBook::GetBrushIndex)
        .Value("isPainting", &ColoringBook::IsInteracting);
}

// Loading

void ColoringBook::Load(Page* aPage, const std::string& aData, const std::string& aTypeId) {
    Reset();
    Game::Load(aPage, aData, aTypeId);
    // Data that can't be read counts as empty: no layers and no colours, so nothing can be
    // painted.
    const Data data = ReadGameData<Data>(aData).value_or(Data());
    mColors = data.colors;
    LimitGameList(mColors, "colours");
    mLayers.clear();
    for (const std::string& guid : data.layers) {
        // Ids that lead to another kind of layer give null in the cast and are skipped.
        if (auto* layer = dynamic_cast<ImageLayer*>(aPage->GetLayer(guid))) mLayers.emplace_back(layer);
    }
}

void ColoringBook::OnPageLoaded() {
    for (const auto& layer : mLayers) Texture::ReadAhead(*this, layer->Texture());
}

// Tools

Color ColoringBook::GetColor(int aIndex) const {
    return aIndex >= 0 && aIndex < std::ssize(mColors) ? mColors[static_cast<std::size_t>(aIndex)] : Color();
}

// With three brushes, 5 becomes 2 and -1 becomes 0. Without brushes the result is -1, which
// GetBrush answers with null.
void ColoringBook::SetBrush(int aIndex) { mBrushIndex = std::min(std::max(aIndex, 0), GetBrushCount() - 1); }

const Texture* ColoringBook::GetBrush() const {
    if (mBrushIndex < 0 || mBrushIndex >= GetBrushCount()) return nullptr;
    const auto& sprite = mBrushes[static_cast<std::size_t>(mBrushIndex)];
    return sprite ? sprite->ReadTexture().get() : nullptr;
}

// Playing

void ColoringBook::OnFrame() {
    PollLoading();
    if (!IsPlaying() || IsPaused()) return;
    // A second finger keeps a stroke from beginning and holds a running one without ending it.
    // Once one finger is left, the stroke goes on from its last position.
    const bool isAlone = Pointer::GetFingerCount() == 1;
    if (!mIsPainting) {
        if (Pointer::IsPressedNow() && isAlone) StartPainting(Pointer::GetPosition());
    } else if (!Pointer::IsDown() || Pointer::IsReleasedNow()) {
        EndPainting();
    } else if (isAlone) {
        ContinuePainting(Pointer::GetPosition());
    }
}

void ColoringBook::Pause() {
    Game::Pause();
    // The finger may still be down on resuming; without this the old stroke would go on. Now it
    // takes a new press.
    EndPainting();
}

void ColoringBook::Stop() {
    EndPainting();
    Game::Stop();
    for (const auto& layer : mLayers) {
        if (layer) layer->ResetTexture(true);
    }
}

void ColoringBook::GameOver(bool aVictory) {
    AddTouchEvent(0, 1, aVictory);
    Game::GameOver(aVictory);
}

std::shared_ptr<GamePlayResult> ColoringBook::GetGamePlayResult() const {
    return std::make_shared<ColoringBookResult>(*Game::GetGamePlayResult());
}

// Choosing a picture

void ColoringBook::StartPainting(Vec2 aScreenPosition) {
    // Also guards calls from outside OnFrame, so a second start can't swap the layer in the middle
    // of a stroke.
    if (mIsPainting || !IsPlaying()) return;
    mPaintedLayer = FindLayer(aScreenPosition);
    if (!mPaintedLayer) return;
    // One touch that hits a paintable layer is enough for mVictory, however little gets painted.
    mIsPainting = mVictory = true;
    // Has to come before Fill and Paint, which both read the clone as the untouched source.
    mPaintedLayer->GenerateTextureClone();
    // Fill ends the stroke itself, so moving the finger on does nothing until the next press.
    if (mMode == Mode::Fill) return Fill();
    mLastPosition = FindPixel(*mPaintedLayer, aScreenPosition);
    Paint(mLastPosition);
}

void ColoringBook::EndPainting() {
    mIsPainting = false;
    mPaintedLayer = nullptr;
}

// The topmost one that isn't transparent there. Buttons above the page keep their touches.
ImageLayer* ColoringBook::FindLayer(Vec2 aScreenPosition) const {
    const auto hits = Pointer::FindHits(aScreenPosition);
    // Each hit is checked, not just the first, so a tool blocks painting wherever it lies among
    // them.
    const bool isOnTool = std::any_of(hits.begin(), hits.end(), [](const SceneObject* hit) {
        return hit->GetAbove<ColoringBookOverlay>() || hit->GetAbove<Selectable>();
    });
    if (isOnTool) return nullptr;
    for (const SceneObject* hit : hits) {
        auto* layer = hit->Get<ImageLayer>();
        // Other image layers of the page can be hit too, but those missing from the game's data
        // aren't painted.
        const bool isOurs = layer && std::find(mLayers.begin(), mLayers.end(), layer) != mLayers.end();
        if (isOurs && CanPaintLayer(*layer, aScreenPosition)) return layer;
    }
    return nullptr;
}

bool ColoringBook::CanPaintLayer(const ImageLayer& aLayer, Vec2 aScreenPosition) {
    if (!aLayer.Texture()) return false;
    const Vec2 pixel = FindPixel(aLayer, aScreenPosition);
    // Where this layer is transparent, the search goes on to the next hit, so a picture can be
    // painted through the gaps of one above it.
    return aLayer.Texture()->GetPixel(static_cast<int>(pixel.x), static_cast<int>(pixel.y)).a > 0;
}

Vec2 ColoringBook::GetPositionOnTexture(const RectTransform& aRect, Vec2 aScreenPosition) {
    // Local positions count from the pivot: with a width of 200 and a pivot of 0.5, the left edge
    // is at -100 and becomes 0.
    return aRect.ToLocal(aScreenPosition) + aRect.GetSize() * aRect.GetPivot();
}

// Pictures can be finer than they are shown.
Vec2 ColoringBook::FindPixel(const ImageLayer& aLayer, Vec2 aScreenPosition) {
    const Vec2 size = aLayer.GetSize();
    // Avoids dividing by zero below and gives a position outside the picture.
    if (size.x <= 0 || size.y <= 0) return {-1, -1};
    // A picture 400 pixels wide and shown at 200 has a factor of 2, so 50 from the left is pixel
    // 100.
    return GetPositionOnTexture(aLayer.GetRect(), aScreenPosition) *
           (aLayer.Texture()->GetRect().Size() / size);
}

// Paint

void ColoringBook::ContinuePainting(Vec2 aScreenPosition) {
    const Texture* brush = GetBrush();
    if (!mIsPainting || !mPaintedLayer || !brush) return;
    const Vec2 position = FindPixel(*mPaintedLayer, aScreenPosition);
    const float distance = (position - mLastPosition).Length();
    // mLastPosition stays put here, so slow movements add up until they make a whole pixel.
    if (distance < 1 || !std::isfinite(distance)) return;  // a picture can shrink to nothing under the finger
    // Up to half a brush width, neighbouring stamps overlap and one is enough. With a brush 32
    // wide, a jump of more than 16 pixels would leave gaps and is drawn as a line.
    if (distance > static_cast<float>(brush->GetWidth()) * 0.5f) {
        PaintLine(mLastPosition, position);
    } else {
        Paint(position);
    }
    mLastPosition = position;
}

void ColoringBook::Paint(Vec2 aPixel) {
    const Texture* brush = GetBrush();
    if (!brush) return;
    // The default colour is white, and white times the untouched copy gives back what was drawn.
    // The eraser is therefore an ordinary stamp.
    const Color color = mMode == Mode::Erase ? Color() : mCurrentColor;
    Brush::Stamp(*brush, aPixel, color, *mPaintedLayer->TextureClone(), *mPaintedLayer->Texture());
}

void ColoringBook::PaintLine(Vec2 aStart, Vec2 aEnd) {
    const float distance = (aEnd - aStart).Length();
    const float step = static_cast<float>(GetBrush()->GetWidth()) * 0.5f;
    if (step < 1) return;
    // The distance isn't zero: ContinuePainting has turned away anything below one pixel.
    const Vec2 direction = (aEnd - aStart) / distance;
    // The start was stamped by the previous call. With a step of 16 and a distance of 40, stamps
    // fall at 16 and 32, then at the end.
    for (float way = step; way < distance; way += step) Paint(aStart + direction * way);
    Paint(aEnd);
}

void ColoringBook::Fill() {
    Brush::Fill(mCurrentColor, *mPaintedLayer->TextureClone(), *mPaintedLayer->Texture());
    EndPainting();
}

void ColoringBook::ResetTextures() {
    for (const auto& layer : mLayers) {
        if (layer) layer->ResetTexture(false);
    }
}

// The event is static and names no book, so its listeners hear the request of whichever one is
// asked.
void ColoringBook::TakeScreenshot() { EventScreenshotWanted(); }
