/*
 * Pages a carousel by its arrow and by dragging, and reads back the scroll position from 0 to 1
 * and which arrows are active. The content is as wide as its books, so their number decides how
 * far one page moves.
 */
#include "ui_kit/scrolling/Carousel.h"

#include "WidgetTest.h"

namespace {

class CarouselTest : public WidgetTest {
protected:
    // Six books of 200 to a page.
    Carousel& Open(int books) {
        Load(
            "<object name='Row' size='1200 300'><Carousel slideLeftButton='Left' slideRightButton='Right' "
            "scrollRect='View' isCommonUseCase='true' carouselsBooksCount='" +
            std::to_string(books) +
            "'/>"
            "<object name='View' size='1200 300'><Image/><ScrollRectEx content='Line' isVertical='false'/>"
            "<object name='Line' anchor='0 0.5' pivot='0 0.5' size='" +
            std::to_string(books * 200) +
            " 300'/></object>"
            "<object name='Left'/><object name='Right'/></object>");
        RunFrames(1);
        return Get<Carousel>("Row");
    }
    float GetPosition() const { return Get<ScrollView>("View").GetHorizontalPosition(); }
    std::string GetArrows() const {
        return std::string(Find("Left").IsActive() ? "<" : "") + (Find("Right").IsActive() ? ">" : "");
    }
};

TEST_F(CarouselTest, APageTakesHalfASecondHoweverManyThereAre) {
    // The step is one divided by the pages after the first: 13 books make three pages and steps of
    // 1/2, 246 make 41 and steps of 1/40. Whatever the step, half of it is done after a quarter of
    // a second.
    for (const auto& [books, step, arrows] :
         {std::tuple{12, 1.0f, "<"}, {13, 0.5f, "<>"}, {246, 0.025f, "<>"}}) {
        Carousel& carousel = Open(books);
        EXPECT_EQ(GetArrows(), ">");
        carousel.OnRightSliderClicked();
        Run(0.25f);
        EXPECT_NEAR(GetPosition() / step, 0.5f, 0.1f) << books;
        Run(0.5f);
        EXPECT_NEAR(GetPosition(), step, 0.0001f) << books;
        EXPECT_EQ(GetArrows(), arrows);
    }
    Open(6);
    EXPECT_EQ(GetArrows(), "");
}

TEST_F(CarouselTest, ADragEndsThePaging) {
    Carousel& carousel = Open(24);
    Press(middle);
    carousel.OnRightSliderClicked();
    Move(middle + Vec2{-60, 0});
    Move(middle + Vec2{-70, 0});
    Run(1);
    // Four pages make a step of 1/3, so less than 0.2 shows that the paging stopped when the held
    // pointer moved.
    EXPECT_LT(GetPosition(), 0.2f);
    Release();
}

}  // namespace
