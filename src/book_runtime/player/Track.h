#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Event.h"
#include "book_runtime/document/TrackRecord.h"

class AudioEffect;
class Layer;
class Page;

// One timeline of a page: while the page's time is inside one of its keys, its layer or sound is switched on.
class Track : public Subscriber {
public:
    using Callback = Event<std::string>;

    Track(Page* aPage, std::shared_ptr<Xml::Track> aData);

    const std::string& GetGuid() const { return mGuid; }
    const std::shared_ptr<Xml::Track>& GetData() const { return mData; }
    Xml::TrackType GetType() const { return static_cast<Xml::TrackType>(mData->type); }
    Xml::Track::Key* GetKey(std::string_view aGuid) const { return Xml::FindByGuid(mData->keys, aGuid); }

    void LoadTarget();
    bool HasTarget() const;

    void SetTime(float aTime, bool aJump);
    void Reset();
    void OnPlay() { Reset(); }

    Callback EventActivate;
    Callback EventUpdate;
    Callback EventDeactivate;
    Callback EventTargetLoaded;

private:
    void Activate();
    void Update(bool aJump);
    void Deactivate();
    void ShowAnimationOutsideKeys();
    const Xml::Track::Key& GetActiveKey() const { return *mData->keys[static_cast<std::size_t>(mActiveKey)]; }

    Ref<Page> mPage;
    std::shared_ptr<Xml::Track> mData;
    std::string mGuid;
    Ref<Layer> mTargetLayer;
    Ref<AudioEffect> mTargetEffect;
    bool mIsActive = false;
    int mActiveKey = -1;  // that holds the present time
    int mLastKey = -1;    // passed last
    float mTrackTime = 0;
};
