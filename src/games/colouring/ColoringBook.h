#pragma once

#include <vector>

#include "base/Color.h"
#include "book_runtime/game_base/Game.h"
#include "draw/Sprite.h"

class ImageLayer;
class Texture;

// Pictures of the page to paint: with a brush that follows the finger, by filling a whole one, and with an
// eraser that brings back what was drawn there. Its tools stand on a `ColoringBookOverlay`.
class ColoringBook : public Game {
public:
    enum class Mode { Paint, Fill, Erase };
    struct Data {
        std::vector<std::string> layers;
        std::vector<Color> colors;

        void Describe(Fields& fields);
    };

    void Describe(Fields& fields) override;

    void Load(Page* aPage, const std::string& aData, const std::string& aTypeId) override;
    void Stop() override;
    void Pause() override;
    void GameOver(bool aVictory) override;
    std::shared_ptr<GamePlayResult> GetGamePlayResult() const override;
    bool IsInteracting() const override { return mIsPainting; }

    // Tools
    Mode GetPaintMode() const { return mMode; }
    void SetPaintMode(Mode aMode) { mMode = aMode; }
    const std::vector<Color>& GetColors() const { return mColors; }
    Color GetColor(int aIndex) const;  // white when there is none
    Color GetCurrentColor() const { return mCurrentColor; }
    void SetColor(int aIndex) { mCurrentColor = GetColor(aIndex); }
    void SetColor(Color aColor) { mCurrentColor = aColor; }
    int GetBrushCount() const { return static_cast<int>(mBrushes.size()); }
    int GetBrushIndex() const { return mBrushIndex; }
    void SetBrush(int aIndex);  // the nearest that there is

    // A stroke, by positions on the screen
    void StartPainting(Vec2 aScreenPosition);
    void ContinuePainting(Vec2 aScreenPosition);
    void EndPainting();

    void ResetTextures();  // everything as it was drawn
    void TakeScreenshot();
    static inline Event<> EventScreenshotWanted;  // whoever shows the book takes it
    // From the lower left corner of a rectangle, in its own units.
    static Vec2 GetPositionOnTexture(const RectTransform& aRect, Vec2 aScreenPosition);

protected:
    void OnPageLoaded() override;
    void OnFrame() override;

private:
    ImageLayer* FindLayer(Vec2 aScreenPosition) const;
    static Vec2 FindPixel(const ImageLayer& aLayer, Vec2 aScreenPosition);
    static bool CanPaintLayer(const ImageLayer& aLayer, Vec2 aScreenPosition);
    void Paint(Vec2 aPixel);
    void PaintLine(Vec2 aStart, Vec2 aEnd);
    void Fill();
    const Texture* GetBrush() const;

    std::vector<Ref<ImageLayer>> mLayers;
    std::vector<Color> mColors;
    bool mIsPainting = false;
    Ref<ImageLayer> mPaintedLayer;
    Vec2 mLastPosition;  // of the stroke, in pixels of the picture
    Mode mMode = Mode::Paint;
    std::vector<std::shared_ptr<Sprite>> mBrushes;
    int mBrushIndex = 0;
    Color mCurrentColor;
};

template <>
struct EnumNames<ColoringBook::Mode> {
    static constexpr std::array names{"Paint", "Fill", "Erase"};
};
