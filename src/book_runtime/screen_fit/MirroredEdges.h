#pragma once

#include <array>
#include <vector>

#include "draw/Texture.h"
#include "ui/Graphic.h"

struct DrawnGraphic;

// Where a page's scenery ends before the screen does, goes on with its mirror image to both sides, whatever
// the scenery is made of. It is blurred, so that no lettering is seen the wrong way round. Fills the screen
// below the object that it continues.
class MirroredEdges : public Graphic {
public:
    void Describe(Fields& fields) override;

    Rect GetBounds() override;
    void BeforeDrawing() override;

protected:
    void FillMesh(Mesh& mesh) override;

private:
    std::vector<DrawnGraphic> FindScenery() const;
    void Mirror(const std::vector<DrawnGraphic>& graphics);
    float FindExactEnd(const std::vector<DrawnGraphic>& graphics, bool isLeft, int end) const;

    Ref<SceneObject> mSource;
    std::vector<std::uint8_t> mScenery;  // in few pixels, as far as the screen reaches
    int mPageEnd = 0;                    // and the page, in columns from the middle
    std::shared_ptr<Texture> mPicture;   // filled where it is shown
    std::array<float, 2> mStarts{};      // of the mirror images to the left and right, in such columns
};
