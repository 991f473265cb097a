/*
 * Measures the meshes that the chart graphics build. Both draw with pieces of four vertices, so
 * the tests count lines and read position, width and opacity straight from the vertices.
 */
#include "WidgetTest.h"
#include "ui/Graphic.h"

TEST_F(WidgetTest, ACurveRunsFromEdgeToEdgeInFivePieces) {
    Load("<object name='Curve' size='200 100'><UICurveRenderer/></object>");
    const auto& vertices = Get<Graphic>("Curve").GetMesh().vertices;
    ASSERT_EQ(vertices.size(), 20u);
    // The first two vertices are the two sides of the curve's start: their mean lies on the left
    // edge, and their distance is the line's width of 2.
    EXPECT_LT(((vertices[0].position + vertices[1].position) / 2 - Vec2{-100, 50}).Length(), 0.01);
    EXPECT_LT(((vertices[18].position + vertices[19].position) / 2 - Vec2{100, 30}).Length(), 0.01);
    EXPECT_NEAR((vertices[0].position - vertices[1].position).Length(), 2, 0.01);
}

TEST_F(WidgetTest, AGridHasMainMinorAndImportantLines) {
    // A character for each line by its opacity: '#' main, '-' minor, '!' important.
    const std::pair<std::string, const char*> cases[] = {
        {"lineNumber='10' verticalNumber='2' importantLine='0.25'", "#----#----#---!"},
        {"lineNumber='-1' verticalNumber='1' importantLine='1'", "--"},
        {"lineNumber='0' verticalNumber='-1'", "#"}};
    for (const auto& [fields, expected] : cases) {
        Load("<object name='Grid'><UIGridRenderer alphaMultiplier='0.5' " + fields + "/></object>");
        const auto& vertices = Get<Graphic>("Grid").GetMesh().vertices;
        std::string lines;
        for (std::size_t i = 0; i < vertices.size(); i += 4) {
            lines += vertices[i].color.a == 1 ? '#' : vertices[i].color.a == 0.5f ? '-' : '!';
            EXPECT_LE(std::abs(vertices[i].position.y), 51.5f);
        }
        EXPECT_EQ(lines, expected);
    }
}
