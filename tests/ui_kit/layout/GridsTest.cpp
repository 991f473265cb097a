/*
 * Checks how grids, playlists and shape-dependent components arrange or restore themselves when
 * their items, their parent or the screen shape changes. The tests load a small scene through the
 * fixture, change something, run frames where the result needs them, and read it back by object
 * name. The expected numbers follow from the attributes in the scene text, so the two have to be
 * changed together.
 */
#include "LayoutKitTest.h"
#include "draw/Image.h"
#include "ui/GridLayout.h"
#include "ui/LineLayout.h"
#include "ui/ScrollSnap.h"

using GridsTest = LayoutKitTest;

TEST_F(GridsTest, OneColumnOnlyWhenAllItemsFit) {
    // Three items count, as the inactive one and the one that ignores the layout are left out. At
    // 100 each they take 3 * 100 + 2 * 10 + 2 * 20 = 360. That exact height still gives two
    // columns, so a single column needs at least a little room to spare.
    for (const auto& [height, columns] : {std::pair{360, 2}, {361, 1}}) {
        Load("<object name='Grid' size='500 " + std::to_string(height) + R"('>
            <GridLayout spacing="10" padding="20" constraint="FixedColumns" constraintCount="5"/>
            <GridLayoutController layout="Grid"/>
            <object/><object/><object/><object active="false"/><object><LayoutElement ignoresLayout="true"/></object>
        </object>)");
        EXPECT_EQ(Get<GridLayout>("Grid").GetConstraintCount(), columns);
    }
}

TEST_F(GridsTest, APlaylistWindsAndFillsItsParent) {
    Load(R"(<object size="300 700"><object name="Path" size="300 0">
        <GridLayoutForPlaylist constraint="FixedColumns" constraintCount="3"/><SizeFitter verticalFit="Preferred"/>
        <object/><object/><object/><object/><object/><object/><object/>
    </object></object>)");
    std::string cells;
    for (const SceneObject* item : Find("Path").GetChildren()) {
        // Rows go down while y grows upwards, hence the minus; the cast then leaves whole cells.
        const Vec2 at = item->GetRect().GetAnchoredPosition() / 100;
        cells += std::to_string(static_cast<int>(at.x)) + std::to_string(static_cast<int>(-at.y)) + " ";
    }
    // Column, then row: the middle row runs backwards, so the fourth item (21) lies right below
    // the third (20).
    EXPECT_EQ(cells, "00 10 20 21 11 01 02 ");
    // Three rows of 100 would need only 300, so the height comes from the parent and has to follow
    // it to 800.
    EXPECT_EQ(Find("Path").GetRect().GetHeight(), 700);
    Find("Path").GetParent()->GetRect().SetHeight(800);
    RunFrames(1);
    EXPECT_EQ(Find("Path").GetRect().GetHeight(), 800);
}

TEST_F(GridsTest, AShortPlaylistIsLowAgainAfterALongOne) {
    Load(
        R"(<object name="Way" size="300 0"><VerticalLayout/><SizeFitter verticalFit="Preferred"/><object name="Path">
        <GridLayoutForPlaylist constraint="FixedColumns" constraintCount="1"/><object/><object name="Last"/>
    </object></object>)");
    RunFrames(2);
    EXPECT_EQ(Find("Way").GetRect().GetHeight(), 200);
    // The parent fits its content while the playlist fills its parent, so each could keep the
    // other at the old 200. One remaining item has to bring both down.
    Find("Last").SetActive(false);
    RunFrames(2);
    EXPECT_EQ(Find("Way").GetRect().GetHeight(), 100);
}

TEST_F(GridsTest, TheGroupOfTheNewestShapeIsLeft) {
    Load("<object name='Cards'><ResponsiveLayoutController grid.cellSize='40 50' row.spacing='7'/></object>");
    RunFrames(1);
    EXPECT_EQ(Get<GridLayout>("Cards").GetCellSize(), (Vec2{40, 50}));

    Resize(phone);
    Resize(tablet);
    Resize(phone);
    RunFrames(1);
    // Held until the end of the test, to see whether this very component outlives the changes made
    // while its object is hidden.
    const Ref<HorizontalLayout> row = &Get<HorizontalLayout>("Cards");
    EXPECT_EQ(row->GetSpacing(), 7);

    Find("Cards").SetActive(false);
    Resize(tablet);
    Resize(phone);
    Find("Cards").SetActive(true);
    RunFrames(2);
    EXPECT_TRUE(row);
}

TEST_F(GridsTest, LibraryContentComesBackAsItWasHidden) {
    Load("<object name='Content' position='0 300'><LibraryContentManager/></object>");
    Find("Content").SetActive(false);
    // Moved while hidden: showing the object must bring back the 300 it had before, and without a
    // frame being run.
    Find("Content").GetRect().SetAnchoredPosition({});
    Find("Content").SetActive(true);
    EXPECT_EQ(GetPosition("Content").y, 300);
}

TEST_F(GridsTest, ListenersAdaptToANewShape) {
    Load(R"(<object name="Levels"><Image/><LevelSelectorLayout imPPUMMobile="2"/></object>
        <object name="Tour"><ScrollSnap content="Pages"/><RebuildScrollSnap thisSlideshow="Tour"/>
          <object name="Pages"><object/><object/></object>
        </object>)");
    // Away from the first panel, or the 0 expected below would hold even without a rebuild.
    Get<ScrollSnap>("Tour").SetTargetPanel(1);
    Resize(phone);
    RunFrames(1);
    EXPECT_EQ(Get<Image>("Levels").GetPixelsPerUnitFactor(), 2);
    EXPECT_EQ(Get<ScrollSnap>("Tour").GetTargetPanel(), 0);
}
