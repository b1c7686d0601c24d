/*
 * Checks paged grids, which show a window of a list that starts at CurIndex. The fixture loads the
 * arrow picture first, because the grids made by HGrid name it for their buttons. HGrid puts a
 * grid on the screen and has it add a page/count entry to pages whenever it reports a page, so a
 * test can scroll by button or by index and then compare the cells in view with the history.
 * Filters, sort orders and added rows change the list under that window, and the tests pin down
 * where it ends up.
 */
#include "cKivoFactory.h"
#include "lists.h"
#include <set>

struct cPagedGridTest : cToolkitTest {
    std::string pages;
    cPagedGridTest() { Load("arrow", *plainBitmap(20, 24)); }
    ui::Ref<cKivoHGrid> HGrid(int count, int rows, int columns, cKivoHGridOptions options = {}) {
        options.leftOneButtonImageName = options.rightOneButtonImageName = "arrow";
        options.leftOnePageButtonImageName = options.rightOnePageButtonImageName = "arrow";
        // A grid already reports while it is being made, so pages starts with an entry for page 1
        // before anything is clicked.
        options.pageChangedCB = [this](int page, int count) { pages += std::to_string(page) + "/" + std::to_string(count) + " "; };
        return screen->AddChildComponent(ui::New<cKivoHGrid>(RendererClass<rdrNumber>(), numbers(count), rows, columns, options));
    }
};

TEST_F(cPagedGridTest, ASingleRowStaysFull) {
    // Four cells of 40 and three gaps of 5 make the width of 175.
    auto grid = HGrid(10, 1, 4, {.hGap = 5});
    EXPECT_EQ(size(*grid), (ui::Point{175, 30})) << "cells count in whole units";
    EXPECT_EQ(shown(grid->AllChildren()), "0 1 2 3");
    EXPECT_FALSE(grid->LeftOneButton()->visible || grid->LeftOnePageButton()->visible);
    Click(*grid->RightOnePageButton());
    EXPECT_EQ(shown(grid->AllChildren()), "4 5 6 7");
    EXPECT_TRUE(grid->LeftOneButton()->visible && grid->RightOneButton()->visible);
    // A full step from 4 would reach 8 and leave two cells empty, so the index stops at 10 - 4 =
    // 6.
    Click(*grid->RightOnePageButton());
    EXPECT_EQ(shown(grid->AllChildren()), "6 7 8 9");
    EXPECT_FALSE(grid->RightOneButton()->visible || grid->RightOnePageButton()->visible);
    Click(*grid->LeftOnePageButton());
    EXPECT_EQ(grid->CurIndex(), 2);
    Click(*grid->LeftOnePageButton());
    // The page is the index divided by 4, rounded up, plus one: 6 gives 2 + 1 = 3, and 2 gives 1 +
    // 1 = 2.
    EXPECT_EQ(pages, "1/3 2/3 3/3 2/3 1/3 ") << "a page that has begun counts";
    EXPECT_EQ(grid->AllChildren()[0]->x, 0);
    // A count of 1 after paging away and back means the renderer of row 0 was kept, not set up
    // again.
    EXPECT_EQ(static_cast<const rdrNumber&>(*grid->AllChildren()[0]).FirstTimes, 1) << "the same as before";
    // Buttons stand 3 units off the grid: 175 + 3 on the right, -20 - 3 on the left. The page
    // button is centred on the height, and the single-step button sits its own 24 above that.
    EXPECT_EQ(place(*grid->RightOneButton()), (ui::Point{178, (30 - 24) / 2 - 24}));
    EXPECT_EQ(place(*grid->LeftOnePageButton()), (ui::Point{-23, (30 - 24) / 2}));
}

TEST_F(cPagedGridTest, SeveralRowsMoveByWholePages) {
    auto grid = HGrid(10, 2, 3, {.vGap = 10});
    EXPECT_FALSE(grid->RightOneButton()) << "single steps belong to single rows";
    // Cell 4 is the second of the second row: one cell of 40 across, one cell of 30 and a gap of
    // 10 down.
    EXPECT_EQ(place(*grid->AllChildren()[4]), (ui::Point{40, 40}));
    Click(*grid->RightOnePageButton());
    EXPECT_EQ(shown(grid->AllChildren()), "6 7 8 9");
    EXPECT_FALSE(grid->RightOnePageButton()->visible);
    // Six cells from index 5 would need 11 rows, so the grid goes to the last page at 6. From 4
    // they end exactly at row 10, so 4 is kept.
    grid->SetCurIndex(5);
    EXPECT_EQ(grid->CurIndex(), 6) << "no full page would follow";
    grid->SetCurIndex(4);
    EXPECT_EQ(grid->CurIndex(), 4);
}

TEST_F(cPagedGridTest, SmallListsHaveOnePage) {
    for (int count : {0, 3}) {
        auto grid = HGrid(count, 1, 4);
        // The width comes from the four columns asked for, not from the rows there are.
        EXPECT_EQ(grid->Width(), 160);
        EXPECT_FALSE(grid->RightOneButton()->visible || grid->RightOnePageButton()->visible);
        Click(*grid->RightOnePageButton());
        grid->ScrollRightOneRow();
        EXPECT_EQ(grid->CurIndex(), 0);
        EXPECT_EQ(shown(grid->AllChildren()), count ? "0 1 2" : "");
    }
    // Each grid reports once, when it is made. Clicks and scrolling that move nothing add no
    // entry.
    EXPECT_EQ(pages, "1/0 1/1 ");
}

TEST_F(cPagedGridTest, ACarouselHasNoEnd) {
    auto grid = HGrid(8, 1, 7, {.carouselMode = true});
    for (int i = 0; i < 3; ++i) Click(*grid->RightOneButton());
    EXPECT_EQ(shown(grid->AllChildren()), "3 4 5 6 7 0 1");
    for (int i = 0; i < 5; ++i) Click(*grid->RightOneButton());
    // Eight single steps through eight rows bring the index back to 0.
    EXPECT_EQ(grid->CurIndex(), 0);
    Click(*grid->LeftOnePageButton());
    // Going left, the index may turn negative: -7 in a ring of 8 stands for row 1.
    EXPECT_EQ(grid->CurIndex(), -7);
    EXPECT_EQ(shown(grid->AllChildren()), "1 2 3 4 5 6 7");
    // Four even rows fit into seven columns, so there is nothing to turn and the buttons go until
    // the filter is lifted.
    grid->SetFilterFunction(isEven);
    EXPECT_FALSE(grid->RightOneButton()->visible);
    grid->SetFilterFunction(nullptr);
    EXPECT_TRUE(grid->RightOneButton()->visible);
    EXPECT_THROW(grid->ScrollLeftOneRow(), std::exception);
}

TEST_F(cPagedGridTest, FilteringKeepsThePlaceAsFarAsItCan) {
    auto grid = HGrid(20, 1, 4);
    // The index is what survives a filter or a sort, not the row: place 5 among the even numbers
    // is 10, and in descending order it is 8.
    grid->SetCurIndex(5);
    grid->SetFilterFunction(isEven);
    EXPECT_EQ(shown(grid->AllChildren()), "10 12 14 16");
    grid->SetSortFunction(backwards);
    EXPECT_EQ(shown(grid->AllChildren()), "8 6 4 2");
    // Five rows remain, so index 5 is pulled back to 5 - 4 = 1, which leaves out the 4.
    grid->SetFilterFunction([](auto& row) { return numberOf(row) < 5; });
    EXPECT_EQ(shown(grid->AllChildren()), "3 2 1 0");
    grid->AddNewDataToFront(std::make_shared<rNumber>(9));
    EXPECT_EQ(shown(grid->AllChildren()), "3 2 1 0") << "the new one is not to be seen";
    // This one passes the filter, but in descending order it belongs after 0, just outside the
    // window.
    grid->AddNewDataToFront(std::make_shared<rNumber>(-1));
    EXPECT_EQ(shown(grid->AllChildren()), "3 2 1 0");
    // The count takes in rows the filter hides: 20 and the two added.
    EXPECT_EQ(grid->NumItems(), 22);
}

TEST_F(cPagedGridTest, ColumnsMayFillFromTheRight) {
    auto make = [&](bool fillFromRight) {
        return screen->AddChildComponent(ui::New<cKivoVGrid>(RendererClass<rdrNumber>(), numbers(7), 2, 3,
                                                             cKivoVGridOptions{.fillFromRight = fillFromRight, .hGap = 5, .vGap = 10}));
    };
    auto grid = make(false), fromRight = make(true);
    EXPECT_EQ(size(*grid), (ui::Point{130, 70}));
    // Cells run down a column before the next one starts, so cell 3 is the lower one in the middle
    // column. Filling from the right mirrors the columns only, which is why the middle one stays
    // put.
    EXPECT_EQ(place(*grid->AllChildren()[3]), (ui::Point{45, 40}));
    EXPECT_EQ(place(*fromRight->AllChildren()[3]), (ui::Point{45, 40}));
    EXPECT_EQ(place(*fromRight->AllChildren()[0]), (ui::Point{90, 0}));
    EXPECT_EQ(place(*fromRight->AllChildren()[5]), (ui::Point{0, 40}));
    grid->ScrollDownOne();
    // From index 1 the columns hold 1 2, 3 4 and 5 6, which reads 1 3 5 over 2 4 6 row by row.
    EXPECT_EQ(shown(grid->AllChildren()), "1 3 5 2 4 6");
    grid->SetSortFunction(backwards);
    // Unlike the horizontal grid above, this one returns to the start when it is sorted.
    EXPECT_EQ(grid->CurIndex(), 0);
    EXPECT_EQ(shown(grid->AllChildren()), "6 4 2 5 3 1");
}

TEST_F(cPagedGridTest, CallbacksNameTheRowAndMayCloseTheList) {
    std::string heard;
    // A weak reference lets the test ask whether the grid is gone without keeping it alive. The
    // strong one ends with the block below.
    ui::Weak<cKivoComponent> gone;
    {
        auto grid = HGrid(9, 1, 4, {.mouseClickRendererCB = [&](cComponentData& cell) {
            heard += std::to_string(cell.As<rNumber>()->Number) + "@" + std::to_string(cell.GridIndex);
            // The list is torn down from inside its own click, so the grid must not rely on its
            // cells or itself once the callback returns.
            cell.RendererInstance->Parent()->CleanUp();
            screen->CleanUp();
        }});
        grid->MouseOverSound = 3;
        gone = grid.get();
    }
    Tap({50, 10});
    EXPECT_EQ(heard, "1@1");
    EXPECT_EQ(sounds, std::vector{3});
    EXPECT_TRUE(gone.Gone());
}

TEST_F(cPagedGridTest, ContradictoryOrdersLoseNothing) {
    auto grid = HGrid(300, 1, 4);
    int calls = 0;
    // The answer depends on the number of calls, not on the rows, so it is no consistent order.
    // The sort has to end all the same and keep each of the 300 rows exactly once.
    grid->SetSortFunction([&](auto&, auto&) { return ++calls % 3 - 1; });
    std::set<int> all;
    for (auto& renderer : grid->FilteredChildren()) all.insert(numberOf(*renderer->Data()));
    EXPECT_EQ(all.size(), 300u);
    grid->ApplyFilterAndSortFunctions(true);
    // A negative result puts a first, so even numbers come before odd ones.
    grid->SetSortFunction([](auto& a, auto& b) { return numberOf(a) % 2 - numberOf(b) % 2; });
    EXPECT_EQ(numberOf(*grid->FilteredChildren()[0]->Data()) % 2, 0);
}

TEST_F(cPagedGridTest, ButtonsInARendererKnowItsRow) {
    auto renderer = ui::New<rdrNumber>(cRendererArgs{.Data = numbers(1)->front(), .ComponentData = std::make_shared<cComponentData>()});
    auto part = Box(*renderer, 0, 0, 20, 20), button = Box(*part, 0, 0, 10, 10, true);
    // Once the renderer is on screen, the nested button shares its cell data, found through a
    // plain part that gets none itself.
    renderer->OnScreen(true);
    EXPECT_EQ(button->ComponentData, renderer->ComponentData);
    EXPECT_FALSE(part->ComponentData);
    EXPECT_THROW(ui::New<rdrNumber>(cRendererArgs{}), std::exception);
}
