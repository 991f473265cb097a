#pragma once

#include "draw/Texture.h"
#include "scene/Component.h"

class Image;

// On a screen that is wider than a page's backdrop, goes on with the picture's mirror image to both sides. It
// is blurred, so that no lettering is seen the wrong way round. Stands beside the `Image`.
class MirroredEdges : public Component {
public:
    // Where the picture comes from. Not needed beside an `ImageLayer`.
    void SetResource(std::string aGuid) { mResource = std::move(aGuid); }

protected:
    void OnFrame() override;

private:
    // `aSide` is -1 for the left, 1 for the right. `aGap` is a part of the picture's width.
    void Fill(Ref<Image>& aMirror, float aSide, float aGap);
    void Blur(const std::shared_ptr<Texture>& aPicture);

    std::string mResource;
    Ref<Image> mLeft;
    Ref<Image> mRight;
    std::shared_ptr<Texture> mPicture;  // that the blurred one was made from
    std::shared_ptr<Texture> mBlurred;
};
