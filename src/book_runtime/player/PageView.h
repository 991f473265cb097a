#pragma once

#include <string>

#include "scene/Component.h"

class AnimationPlayer;
class Page;

// One of the two slots between which pages turn. It owns the page that it holds.
class PageView : public Component {
public:
    using PageEvent = Event<>;

    void Describe(Fields& fields) override;

    void TurnIn(bool aForward, Page* aPage);
    void TurnOut(bool aForward);
    void EndTurn();  // what glides is there at once
    void SetPage(Page* aPage);
    void ResetPage();
    // Takes the loaded page from where it loaded out of sight.
    void ShowPage();
    bool HasPage() const { return mCurrentPage != nullptr; }
    bool IsTurning() const;
    bool IsLoaded() const;  // nothing moves, and no page is loading
    PageEvent Loaded;       // once per turn, when the page has come into sight

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void PlayClip(const std::string& aClip);

    std::string mInAnimationClipLeft = "inLeft";
    std::string mInAnimationClipRight = "inRight";
    std::string mOutAnimationClipLeft = "outLeft";
    std::string mOutAnimationClipRight = "outRight";
    Ref<AnimationPlayer> mAnimation;
    Ref<Page> mCurrentPage;
    bool mLoadedEventSent = false;
};
