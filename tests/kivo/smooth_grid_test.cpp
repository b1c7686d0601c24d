/*
 * Checks grids that scroll by distance rather than by page and hold renderers only for the rows
 * near the view. Grid builds one with three rows of two columns in view and records each reported
 * scroll in scrolled, while Top works the current offset out from the first visible cell. The
 * tests move the list by thumb, by finger, by Scroll and by ScrollToData, then compare the offset
 * with the rows shown. A horizontal strip and a stepping scrollbar are driven in the same way.
 */
#include "cKivoFactory.h"
#include "lists.h"

// Cells of 40 x 30, of which three rows are in view; a thumb 20 high on a bar of 90.
struct cSmoothGridTest : cToolkitTest {
    std::vector<double> scrolled;
    cSmoothGridTest() {
        Load("scroller", *plainBitmap(10, 20));
        for (const char* part : {"_top", "_center", "_bottom"}) Load(std::string("slider_bar_frame") + part, *plainBitmap(6, 8));
    }
    ui::Ref<cKivoSmoothGrid> Grid(const cKivoRows& rows, cKivoSmoothGridOptions options) {
        options.scrollCB = [this](double delta) { scrolled.push_back(delta); };
        return screen->AddChildComponent(ui::New<cKivoSmoothGrid>(RendererClass<rdrNumber>(), rows, 3, 2, std::move(options)));
    }
    // Integer division turns the number into its row of two: 9 / 2 * 30 = 120. Less the cell's
    // place on the stage, that is the offset. It holds only while the rows are numbered from 0 in
    // order without holes, and the grid is at the top of the stage.
    static double Top(const ui::Ref<cKivoSmoothGrid>& grid) {           // how far it has moved
        auto& first = grid->VisibleChildren()[0];
        return numberOf(*first->Data()) / 2 * 30 - first->ToStage().ty;
    }
};

TEST_F(cSmoothGridTest, TheBarMovesIt) {
    auto grid = Grid(numbers(23), {.useScrollBar = true});              // 12 rows: 360 high, so 270 are out of view
    EXPECT_EQ(size(*grid), (ui::Point{81, 90}));
    // Three rows in view and one to spare, since a list that stops between rows shows parts of
    // four.
    EXPECT_EQ(grid->VisibleChildren().size(), 8u);
    const double thumbX = 81 + 2;
    app.stage->Pointer(ui::On::Down, {thumbX, 5});
    // The thumb can travel 90 - 20 = 70, so a move of 35 is half of it, and half of 270 is 135.
    // The view from 135 to 225 touches rows 4 to 7, which hold 8 to 15.
    app.stage->Pointer(ui::On::Move, {500, 40});                        // half way
    EXPECT_EQ(Top(grid), 135);
    EXPECT_EQ(shown(grid->VisibleChildren()), "8 9 10 11 12 13 14 15");
    app.stage->Pointer(ui::On::Move, {500, 400});
    EXPECT_EQ(shown(grid->VisibleChildren()), "18 19 20 21 22");
    app.stage->Pointer(ui::On::Up, {500, 400});
    // After the release the pointer no longer moves the thumb, so neither the offset nor scrolled
    // changes.
    app.stage->Pointer(ui::On::Move, {500, 5});
    EXPECT_EQ(Top(grid), 270);
    // The callback gets the pointer's own movement, 40 - 5 and 400 - 40, even where the list has
    // already stopped at its end.
    EXPECT_EQ(scrolled, (std::vector<double>{35, 360}));
    grid->ScrollToData(grid->AllData()->at(9));
    EXPECT_EQ(Top(grid), 120);
    // Rows are found by identity: a new object with the same number is not the one in the list.
    grid->ScrollToData(std::make_shared<rNumber>(9));
    EXPECT_EQ(Top(grid), 120) << "it is not in the list";

    grid->DisableScrolling();
    // At an offset of 120 the thumb lies from about 31 to 51, so this drag does start on it and
    // fails only because scrolling is disabled.
    Drag({thumbX, 35}, {thumbX, 60}, 1);
    EXPECT_EQ(Top(grid), 120);
    grid->SetFilterFunction([](auto& row) { return numberOf(row) < 6; });
    EXPECT_EQ(shown(grid->VisibleChildren()), "0 1 2 3 4 5");
    grid->Scroll(30);
    EXPECT_EQ(Top(grid), 0) << "it fits, and has no bar";
    grid->SetFilterFunction(nullptr);
    grid->SetNewData(numbers(40));
    // DisableScrolling stops the pointer but not Scroll. Forty rows make 600, so the offset ends
    // at 510 and row 17 comes first, with 34.
    grid->Scroll(1000);
    EXPECT_EQ(shown(grid->VisibleChildren()), "34 35 36 37 38 39");
}

// Thumb and bar are both 20 high, so there is no travel to turn into an offset.
TEST_F(cSmoothGridTest, AThumbAsLongAsItsBarStaysAtTheTop) {
    auto grid = Grid(numbers(9), {.heightOverride = 20, .useScrollBar = true});
    grid->Scroll(10);
    EXPECT_EQ(Top(grid), 0);
}

TEST_F(cSmoothGridTest, WithoutABarItFollowsTheFinger) {
    int overs = 0;
    auto grid = Grid(numbers(400), {.mouseOverRendererCB = [&](auto&) { ++overs; }});
    app.stage->Pointer(ui::On::Down, {5, 85}, true);
    EXPECT_EQ(overs, 1);
    // Three moves of 20, each .05 s apart, set both the offset of 60 and the speed the list has
    // when it is let go.
    for (double y : {65, 45, 25}) {
        app.stage->Pointer(ui::On::Move, {5, y}, true);
        app.time.Advance(.05);
    }
    EXPECT_EQ(Top(grid), 60);
    EXPECT_EQ(overs, 1) << "not while it is dragged";
    app.stage->Pointer(ui::On::Up, {5, 25}, true);                      // 400 units a second
    app.time.Advance(2);
    // The list glides on after the release: 400 * .025 * 10 = 100 more, from 60 to 160.
    EXPECT_NEAR(Top(grid), 60 + 400 * .025 * 10, 3);
    grid->DisableScrolling();
    Drag({5, 85}, {5, 5}, .1);
    app.time.Advance(1);
    EXPECT_NEAR(Top(grid), 160, 3);
}

TEST_F(cSmoothGridTest, WithABarItFollowsTheFingerToo) {
    auto grid = Grid(numbers(23), {.useScrollBar = true});
    // The same drag over the cells is tried with both pointers: a mouse leaves the list alone, a
    // finger moves it by 85 - 25 = 60.
    for (const bool isFinger : {false, true}) {
        app.stage->Pointer(ui::On::Down, {5, 85}, isFinger);
        app.stage->Pointer(ui::On::Move, {5, 25}, isFinger);
        app.time.Advance(.6);
        app.stage->Pointer(ui::On::Up, {5, 25}, isFinger);
        EXPECT_NEAR(Top(grid), isFinger ? 60 : 0, 1);
    }
    // An offset of 60 puts the thumb at 60 / 270 * 70, about 15.6, so 20 is on it. Pulling it up
    // by 20 takes it past the top, where it stops.
    app.stage->Pointer(ui::On::Down, {83, 20});         // the thumb has gone along
    app.stage->Pointer(ui::On::Move, {83, 0});
    EXPECT_NEAR(Top(grid), 0, 1);
}

TEST_F(cSmoothGridTest, CallbacksNameTheRowThatIsThereNow) {
    int row = -1, place = -1;
    auto grid = Grid(numbers(40), {.mouseClickRendererCB = [&](cComponentData& cell) {
        row = cell.As<rNumber>()->Number, place = cell.GridIndex;
    }, .useScrollBar = true});
    grid->Scroll(1000);
    // At the end the offset is 510, so a tap at 85 falls on 595, which is row 19 and its first
    // cell, 38. The renderer there has served other rows before, so its index has to be renewed
    // along with its data.
    Tap({5, 85});
    EXPECT_EQ(row, 38);
    EXPECT_EQ(place, 38);
}

// One of its cells closes the list.
class rdrLast : public rdrNumber {
public:
    using rdrNumber::rdrNumber;
    static inline cKivoSmoothGrid* List = nullptr;
    void UpdateData(const cKivoRow& row) override {
        rdrNumber::UpdateData(row);
        if (!List) return;
        // List is cleared before the call, so an update that comes during or after CleanUp does
        // not close the grid again.
        std::exchange(List, nullptr)->CleanUp();
    }
};

TEST_F(cSmoothGridTest, MayCloseWhileItShowsItsRows) {
    auto grid = screen->AddChildComponent(ui::New<cKivoSmoothGrid>(RendererClass<rdrLast>(), numbers(40), 3, 2, cKivoSmoothGridOptions{.useScrollBar = true}));
    // Set only after the grid has been made, so that the closing happens while Scroll hands new
    // rows to its renderers.
    rdrLast::List = grid;
    grid->Scroll(1000);
    EXPECT_TRUE(grid->CleanedUp());
}

TEST_F(cSmoothGridTest, AStripShowsWhatIsInView) {
    auto strip = screen->AddChildComponent(ui::New<cKivoSmoothHGrid>(100, 30, RendererClass<rdrNumber>(), numbers(6), cKivoSmoothStripOptions{.gap = 10}));
    auto shownNow = [&] {
        std::string all;
        for (auto& renderer : strip->Children()[0]->Children()) all += std::to_string(numberOf(*static_cast<rdrKivoBase&>(*renderer).Data())) + " ";
        return all;
    };
    // Cells start every 50 units, so the third begins at 100, just outside a strip 100 wide.
    EXPECT_EQ(shownNow(), "0 1 ");
    Drag({85, 5}, {30, 5}, 0);
    // The drag moves the view to 55 up to 155, which cuts cells 1 and 3 and holds all of 2.
    EXPECT_EQ(shownNow(), "1 2 3 ");
    // Here a negative amount leads towards the end. Six cells and five gaps make 290, so it stops
    // at 190, where cell 3 has just left the view.
    strip->Scroll(-1000);
    EXPECT_EQ(shownNow(), "4 5 ") << "290 long";
    strip->SetSortFunction(backwards);
    // Sorting takes the strip back to its start; at the old offset it would show 1 and 0.
    EXPECT_EQ(shownNow(), "5 4 ");
    strip->SetFilterFunction([](auto& row) { return numberOf(row) == 2; });
    strip->Scroll(-10);
    EXPECT_EQ(shownNow(), "2 ");
}

struct cScrollbarTest : cSmoothGridTest {
    cScrollbarTest() {
        Load("back", *plainBitmap(9, 9));
        for (const char* part : {"_top", "_center", "_bottom"}) Load(std::string("slider_bar") + part, *plainBitmap(10, 8));
        for (const char* arrow : {"arrow_up", "arrow_down"}) Load(arrow, *plainBitmap(10, 10));
    }
};

TEST_F(cScrollbarTest, StepsThroughAList) {
    auto grid = screen->AddChildComponent(ui::New<cKivoVGrid>(RendererClass<rdrNumber>(), numbers(20), 5, 1, cKivoVGridOptions{.vGap = 21.5}));
    // Five cells of 30 and four gaps of 21.5 make 236.
    ASSERT_EQ(grid->Height(), 236);                     // a track of 200
    auto bar = screen->AddChildComponent(ui::New<cKivoScrollbar>(*grid, cKivoNineSliceDef{"back", {3, 3, 3, 3}}));
    bar->x = 100;
    ui::Node& slider = *bar->Children().back();
    // Five of twenty rows are in view, so the slider takes a quarter of the track.
    EXPECT_EQ(slider.Height(), 50);
    Tap({100, 225});
    EXPECT_EQ(grid->CurIndex(), 1);
    // The slider has 200 - 50 = 150 to travel for 15 steps, so 10 for each. It starts at 18.
    EXPECT_EQ(slider.y, 28);
    app.stage->Pointer(ui::On::Down, {100, 40});
    app.stage->Pointer(ui::On::Move, {100, 65});
    // The slider would be at 28 + 25 = 53, which is 3.5 steps from 18. The half step is dropped,
    // and the slider settles on 18 + 30.
    EXPECT_EQ(grid->CurIndex(), 3) << "whole steps";
    EXPECT_EQ(slider.y, 48);
    app.stage->Pointer(ui::On::Up, {100, 65});
    app.stage->Pointer(ui::On::Move, {100, 90});
    EXPECT_EQ(grid->CurIndex(), 3);
    grid->CleanUp();
    // The bar outlives its grid here, and a tap on it must still be harmless.
    Tap({100, 10});
}
