#include "cKivoFactory.h"
#include "lists.h"

// Cells of 40 x 30 in a view of 100 x 100: five rows of renderers, whatever the list.
struct cTouchGridTest : cToolkitTest {
    cTouchGridTest() { Load("scroller", *plainBitmap(10, 20)); }
    ui::Ref<cKivoTouchGrid> Grid(const cKivoRows& rows, cKivoTouchGridOptions options = {}) {
        return screen->AddChildComponent(ui::New<cKivoTouchGrid>(100, 100, 2, RendererClass<rdrNumber>(), rows, std::move(options)));
    }
    static ui::Node& Slider(const ui::Ref<cKivoTouchGrid>& grid) { return *grid->Children()[0]->Children()[1]; }
};

TEST_F(cTouchGridTest, RenderersShowOtherRowsAsItMoves) {
    auto grid = Grid(numbers(41));                      // 21 rows: 630 high
    EXPECT_EQ(grid->VisibleChildren().size(), 10u);
    Drag({90, 90}, {90, 20}, 1);
    EXPECT_EQ(shown(grid->VisibleChildren()), "4 5 6 7 8 9 10 11 12 13");
    EXPECT_EQ(grid->VisibleChildren()[0]->ToStage().ty, -10);
    Drag({90, 90}, {90, -900}, 1);
    EXPECT_EQ(shown(grid->VisibleChildren()), "34 35 36 37 38 39 40") << "none beyond the end";
    EXPECT_EQ(Slider(grid).y, 80);
    grid->SetSortFunction(backwards);
    EXPECT_EQ(shown(grid->VisibleChildren()), "6 5 4 3 2 1 0") << "sorting keeps the place";
    EXPECT_EQ(numberOf(*grid->AllData()->front()), 40) << "it is the owner's own list";
    grid->SetFilterFunction([](auto& row) { return numberOf(row) < 3; });
    EXPECT_EQ(shown(grid->VisibleChildren()), "2 1 0");
    EXPECT_EQ(Slider(grid).y, 0);
    Drag({90, 90}, {90, 20}, 1);
    EXPECT_EQ(grid->VisibleChildren()[0]->ToStage().ty, 0) << "it fits";
    grid->SetFilterFunction(nullptr);
    EXPECT_EQ(shown(grid->VisibleChildren()), "40 39 38 37 36 35 34 33 32 31");
}

TEST_F(cTouchGridTest, ItRunsOnWhenLetGoOf) {
    auto grid = Grid(numbers(4000));
    auto top = [&] { return numberOf(*grid->VisibleChildren()[0]->Data()) / 2 * 30 - grid->VisibleChildren()[0]->ToStage().ty; };
    Drag({90, 300}, {90, 50}, .5);                      // nothing: it began outside
    EXPECT_EQ(top(), 0);
    Drag({90, 99}, {90, -151}, .5);                     // 500 units a second
    EXPECT_EQ(top(), 250);
    app.time.Advance(.29);
    EXPECT_EQ(Slider(grid).alpha, 1);
    app.time.Advance(.25);
    const double resting = top();
    EXPECT_NEAR(resting, 250 + 30 * 5 / 3., 3) << "a third of the speed, over 30 steps";
    EXPECT_NEAR(Slider(grid).alpha, .3, 1e-6);
    app.time.Advance(1);
    EXPECT_EQ(top(), resting);

    Drag({90, 90}, {90, 0}, 0);
    app.time.Advance(.1);
    const double moving = top();
    EXPECT_GT(moving, resting + 90);
    Tap({90, 90});                                      // stops it
    app.time.Advance(.25);
    EXPECT_EQ(top(), moving);
    EXPECT_FALSE(Slider(grid).visible);
    app.stage->Pointer(ui::On::Down, {90, 90});
    app.time.Advance(.3);
    EXPECT_TRUE(Slider(grid).visible && Slider(grid).alpha == 1);
    grid->CleanUp();
    app.stage->Pointer(ui::On::Move, {90, 0});
    app.stage->Pointer(ui::On::Up, {90, 0});
}

TEST_F(cTouchGridTest, ItNeedNotMove) {
    auto still = Grid(numbers(40), {.scrollInertia = false, .showSlider = false, .useMask = false});
    Drag({90, 90}, {90, 80}, 0);
    app.time.Advance(.5);
    EXPECT_EQ(still->VisibleChildren()[0]->ToStage().ty, -10);
    still->DisableScrolling();
    Drag({90, 90}, {90, 80}, 0);
    EXPECT_EQ(still->VisibleChildren()[0]->ToStage().ty, -10);
}
