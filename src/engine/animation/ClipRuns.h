#pragma once

#include "animation/ClipRun.h"

// The runs of an object's clips, each made when it is first asked for.
class ClipRuns {
public:
    std::shared_ptr<ClipRun> Find(const std::shared_ptr<const Clip>& clip, SceneObject& object) {
        for (const auto& run : mRuns) {
            if (&run->GetClip() == clip.get()) return run;
        }
        return mRuns.emplace_back(std::make_shared<ClipRun>(clip, object));
    }

private:
    std::vector<std::shared_ptr<ClipRun>> mRuns;
};
