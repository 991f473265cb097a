/*
 * Shows tutorial films in place of the stills on a paged tour. The fixture writes a few films into
 * a folder of its own and builds the tour around them; the test then turns pages, changes the
 * language and the device, and compares the names of what is visible. A film takes time to appear,
 * so time has to run before each look at the result.
 */
#include "ui_kit/tutorial/DynamicVideoSource.h"

#include "WidgetTest.h"
#include "data_model/providers/IAppSettingsDatabase.h"
#include "draw/RawImage.h"
#include "local_db/LocalData.h"
#include "scene/Member.h"
#include "ui/ScrollSnap.h"

namespace {

// Three pages; the film of the second is missing, and phones have one for the first only.
class DynamicVideoSourceTest : public WidgetTest {
protected:
    DynamicVideoSourceTest() {
        // This comes before the films are written, as FindAsset below resolves their paths against
        // it.
        Folders::SetAssets(testing::TempDir() + "tutorial");
        for (const std::string film : {"cn/tour/1", "cn/tour/3", "cn/mobile/tour/1", "en/tour/1"}) {
            Files::Write(Folders::FindAsset("app-tutorial-videos/" + film + ".mp4"),
                         *Files::Read("tests/engine/media/brightening.mp4"));
        }
        std::string pages;
        for (const std::string page : {"1", "2", "3"}) {
            // The A stills are switched off on phones and the B stills on tablets, so each device
            // shows its own set.
            pages += "<object><object name='A" + page + "' phone.active='false'/><object name='B" + page +
                     "' tablet.active='false'/></object>";
        }
        Load(R"(<object name='Tour'>
            <object name='Pages'><ScrollSnap content='Content' onPanelChanged='Film.ClearVideoOutputs'/>
                <object name='Content'>)" +
             pages + R"(</object></object>
            <object name='Spinner'/><object name='Tablet'><RawImage/></object><object name='Phone'><RawImage/></object>
            <object name='Film'><VideoPlayer isLooping='true'/>
                <DynamicVideoSource folder='tour' scrollSnap='Pages' spinner='Spinner' tabletImages='Tablet'
                                    mobileImages='Phone' placeholders='A1; B1; A2; B2; A3; B3'/></object>
        </object>)");
    }

    std::string GetShown() const {
        std::string names;
        for (const std::string name : {"Spinner", "A1", "A2", "A3", "B1", "B2", "Tablet", "Phone"}) {
            // The film's surfaces stay active and are judged by whether their image is enabled;
            // the other objects by being active. B3 isn't in the list and doesn't show up in the
            // results.
            const auto* image = Find(name).Get<RawImage>();
            if (image ? image->IsEnabled() : Find(name).IsActive()) names += name + " ";
        }
        return names;
    }
};

}  // namespace

TEST_F(DynamicVideoSourceTest, ShowsTheFilmOfThePageInViewInPlaceOfItsStills) {
    EXPECT_EQ(GetShown(), "Spinner A2 A3 ");
    Run(1);
    EXPECT_EQ(GetShown(), "A2 A3 Tablet ");
    Get<ScrollSnap>("Pages").GoToPanel(1);
    Run(2);
    // There is no film for the second page, so its still remains, and neither spinner nor film is
    // left over.
    EXPECT_EQ(GetShown(), "A2 A3 ");
    Get<ScrollSnap>("Pages").GoToPanel(2);
    Run(2);
    EXPECT_EQ(GetShown(), "A1 A2 Tablet ");

    auto& language = LocalData::settingsDatabase().Settings().language;
    // Chinese comes last because the phone's film, needed at the end, exists in that language
    // only.
    for (const auto spoken : {Translations::Lang::en, Translations::Lang::cn}) {
        language = spoken;
        // Hiding and showing the tour makes the source choose its clip by the new language. It
        // also returns the pages from the third to the first, as checked below.
        Find("Tour").SetActive(false);
        Find("Tour").SetActive(true);
        EXPECT_EQ(Member::FindField(Find("Film"), "currentVideoClip").Get().ToText(),
                  "app-tutorial-videos/" + std::string(Translations::GetName(spoken)) + "/tour/1.mp4");
    }
    EXPECT_EQ(Get<ScrollSnap>("Pages").GetTargetPanel(), 0);
    Device::Get().SetScreen({2400, 1080});
    Get<DynamicVideoSource>("Film").OnMobileRefresh();
    Run(1);
    EXPECT_EQ(GetShown(), "B2 Phone ");
}
