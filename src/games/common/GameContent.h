#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Color.h"
#include "draw/Sprite.h"
#include "media/AudioClip.h"
#include "text/Font.h"

class AudioEffect;
class DynamicResourceHandler;
class Fields;
class Image;

// What games make of the pictures, sounds and fonts that their data names.

// All of the texture; the borders count for every type but 0.
std::shared_ptr<Sprite> LoadTextureToSprite(std::shared_ptr<Texture> aTexture, int aType = 0,
                                            float aBorderX = 0, float aBorderY = 0);
// Without a clip, the sound keeps that of its template.
void LoadClipToEffect(std::shared_ptr<AudioClip> aClip, AudioEffect* aEffect);
// The default font when the book has none by that id.
std::shared_ptr<Font> FindGameFont(std::string_view aId);

bool IsLight(Color aColor);

// A picture in the look of a game: the data gives its colour, and its resource in place of the template's own
// picture.
struct GamePicture {
    Color color;
    std::string resource;
    float borderX = 0;  // that keeps its size when the picture is stretched: left and right, in pixels
    float borderY = 0;  // below and above
    int type = 0;       // 1: stretched but for the borders, above: repeated, else as in the template
    std::shared_ptr<Sprite> sprite;

    // For the name "clueBg": the members "clueBgColor" and "clueBgImgRes" ...
    void Describe(Fields& fields, const std::string& aName);
    // ... and "clueBgImgBorderX", "clueBgImgBorderY" and "clueBgImgType" too.
    void DescribeWithBorders(Fields& fields, const std::string& aName);

    void Load(const DynamicResourceHandler& aResources);
    // A light text gets a dark ground and a dark one a light ground, unless the book has drawn the ground.
    void SuitText(Color aTextColor);
    void ShowSprite(Image* aTarget) const;  // the colour stays
    void Show(Image* aTarget) const;
};
