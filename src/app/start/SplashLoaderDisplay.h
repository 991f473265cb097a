#pragma once

#include "scene/Component.h"

class LoaderManeger;

class SplashLoaderDisplayItem : public Component {
public:
    void SetShown(bool isShown);
};

// One sign for each start-up table that is still loading.
class SplashLoaderDisplay : public Component {
public:
    void Describe(Fields& f) override;

    void CheckTables();

protected:
    void OnEnable() override { CheckTables(); }
    void OnFrame() override { CheckTables(); }

private:
    Ref<LoaderManeger> mLoaderManeger;
    std::vector<Ref<SplashLoaderDisplayItem>> mDisplayItems;  // in the order of the loader's tables
    Ref<SceneObject> mDisplayPanel;
};
