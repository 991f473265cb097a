#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "scene/Component.h"

class ImageStackItem;
class ImageStackPresenter;

// On the viewport of a long list whose items all exist: keeps only the pictures nearest to its middle in
// memory, loads a few at a time, and hands them out in batches. There is one for the whole program; outside
// any canvas it stands for the whole screen.
class ImageStack : public Component {
public:
    static Ref<ImageStack> Instance;

    ~ImageStack() override;
    void Describe(Fields& fields) override;

    int maxThreadCount = 8;  // one load more than this may be under way
    int maxStackItem = 40;

    static std::optional<Vec2> GetCenter();  // on the screen

    static void AddPresenter(ImageStackPresenter& presenter);
    static void RemovePresenter(ImageStackPresenter& presenter);
    // Puts the picture first in the stack, for that presenter.
    static void Load(const std::string& url, ImageStackPresenter& presenter);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    using Items = std::vector<std::shared_ptr<ImageStackItem>>;

    std::shared_ptr<ImageStackItem> FindOrCreate(const std::string& url) const;
    void KeepNearest();
    void StartLoads();
    void HandOut();

    Items mItems;  // the nearest first
    int mFrameCount = 0;
    double mLastHandOut = 0;
};
