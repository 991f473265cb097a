#include "assessments/placement/AudioStem.h"

#include "base/Background.h"
#include "media/AudioSource.h"
#include "scene/FrameLoop.h"
#include "scene/SceneObject.h"
#include "scene/Template.h"
#include "session/DemoTest.h"
#include "ui/Button.h"

namespace {

class AudioStemTest : public DemoTest {
protected:
    ~AudioStemTest() override { object.Destroy(); }

    void Load(const std::string& sound) {
        object.Get<AudioStem>()->Load(address + "files/voices/the-other-sock/" + sound);
    }

    void Settle() {
        RunFrames();
        Background::Wait();
        FrameLoop::RunFrame(0);
    }

    bool IsShown(const char* name) const { return object.FindBelow(name)->IsActiveInTree(); }
    void Tap(const char* name) const { object.FindBelow(name)->Get<Button>()->Click(); }

    SceneObject& object = SceneObject::Copy(Template::Find("tests/AudioStem"), nullptr);
    AudioSource& source = *object.Get<AudioSource>();
};

TEST_F(AudioStemTest, PlaysThreeTimesForEachQuestion) {
    for (const char* sound : {"wind.ogg", "hop.ogg"}) {
        Load(sound);
        Settle();
        for (int play = 1; play <= 4; ++play) {
            Tap("Listen");
            EXPECT_EQ(source.IsPlaying(), play <= 3) << sound << play;
            source.Stop();
        }
        FrameLoop::RunFrame(0);
    }
}

TEST_F(AudioStemTest, NeverOffersTheSoundOfTheQuestionBefore) {
    SetRules(R"([{"call": "GET files/voices/the-other-sock/hop.ogg", "status": 500}])");
    Load("wind.ogg");
    Load("hop.ogg");
    Settle();
    EXPECT_TRUE(IsShown("Silent"));
    EXPECT_FALSE(source.GetClip());

    Tap("Again");
    Settle();
    EXPECT_TRUE(IsShown("Listen"));
}

}  // namespace
