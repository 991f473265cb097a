#include "base/Clock.h"
#include "local_db/LocalData.h"
#include "scene/ComponentType.h"
#include "scene/SceneObject.h"
#include "screens/framework/navigation/PresenterScreen.h"
#include "ui/Pointer.h"

namespace {

// On the root of a screen: what the server sends while the screen is shown appears on it without a touch, and
// so does a new day. That waits until no more tables arrive, and while somebody touches, scrolls or moves the
// mouse.
class FollowsLocalData : public Component {
public:
    void Describe(Fields& f) override {
        Component::Describe(f);
        f("onNews", mOnNews).Operation("OnPresenterScreenLoaded", &FollowsLocalData::OnLoaded);
    }

private:
    static constexpr double quietTime = 0.5;  // seconds, for both

    void OnLoaded() {
        mShownRevision = mLatestRevision = LocalData::GetRevision();
        mShownDay = Clock::GetNow().GetDate();
    }

    void OnFrame() override {
        const int revision = LocalData::GetRevision();
        const bool isArriving = std::exchange(mLatestRevision, revision) != revision;
        if (IsPointerBusy() || isArriving) mBusyUntil = Clock::GetTime() + quietTime;
        const DateTime day = Clock::GetNow().GetDate();
        const bool isNewDay = day != mShownDay;
        if ((mShownRevision == mLatestRevision && !isNewDay) || Clock::GetTime() < mBusyUntil) return;
        mShownRevision = mLatestRevision;
        mShownDay = day;
        auto* screen = GetObject().Get<PresenterScreen>();
        isNewDay ? screen->Renew({}) : screen->ShowNews();
        mOnNews(screen);
    }

    bool IsPointerBusy() {
        const Vec2 position = Pointer::GetPosition();
        return std::exchange(mPointer, position) != position || Pointer::IsDown() || Pointer::IsScrolledNow();
    }

    Event<PresenterScreen*> mOnNews;
    int mLatestRevision = 0;
    int mShownRevision = 0;
    DateTime mShownDay;
    double mBusyUntil = 0;
    Vec2 mPointer;
};

REGISTER_COMPONENT(FollowsLocalData);

}  // namespace
