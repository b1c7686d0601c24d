/*
 * Checks a grid that keeps one set of renderers and gives them the rows of the current page. Grid
 * makes it with two rows of three cells and arrows on both sides. Turning a page, filtering,
 * sorting and adding rows all end in new data for the same cells, so the tests compare what these
 * show with the index and the state of the buttons. The buttons may also come from the owner, who
 * then keeps them after the grid is gone.
 */
#include "cKivoFactory.h"
#include "lists.h"

struct cSwapGridTest : cToolkitTest {
    cSwapGridTest() { Load("arrow", *plainBitmap(20, 24)); }
    ui::Ref<cKivoSwapGrid> Grid(const cKivoRows& rows, cKivoSwapGridOptions options = {}) {
        options.previousPageButtonImageName = options.nextPageButtonImageName = "arrow";
        return screen->AddChildComponent(ui::New<cKivoSwapGrid>(RendererClass<rdrNumber>(), rows, 2, 3, std::move(options)));
    }
};

TEST_F(cSwapGridTest, TheSameRenderersShowEachPage) {
    int turns = 0;
    auto grid = Grid(numbers(14), {.hGap = 5, .pageClickCB = [&] { ++turns; }, .vGap = 10});
    EXPECT_EQ(size(*grid), (ui::Point{130, 70}));
    // The arrows stand 5 off the sides, at -20 - 5 and 130 + 5, and half way down: (70 - 24) / 2 =
    // 23.
    EXPECT_EQ(place(*grid->PreviousPageButton()), (ui::Point{-25, 23}));
    EXPECT_EQ(place(*grid->NextPageButton()), (ui::Point{135, 23}));
    EXPECT_EQ(place(*grid->VisibleRenderers()[4]), (ui::Point{45, 40}));
    EXPECT_FALSE(grid->PreviousPageButton()->visible);
    Click(*grid->NextPageButton());
    EXPECT_EQ(shown(grid->VisibleRenderers()), "6 7 8 9 10 11");
    EXPECT_TRUE(grid->PreviousPageButton()->visible);
    Click(*grid->NextPageButton());
    EXPECT_EQ(shown(grid->VisibleRenderers()), "12 13");
    // Cells without a row still carry the index of their place: the page starts at 12, and 12 + 5
    // = 17.
    EXPECT_EQ(grid->VisibleRenderers()[5]->ComponentData->GridIndex, 17);
    EXPECT_FALSE(grid->NextPageButton()->visible);
    EXPECT_EQ(turns, 2);
    // Pages out of range are held to the first or the last one.
    grid->SetCurrentPage(-5);
    EXPECT_EQ(grid->CurrentIndex(), 0);
    grid->SetCurrentPage(10);
    EXPECT_EQ(grid->CurrentIndex(), 12);

    grid->SetFilterFunction(isEven);
    // Seven even numbers fill two pages, so the third page falls back to the second, which holds
    // only 12.
    EXPECT_EQ(shown(grid->VisibleRenderers()), "12") << "the last page that is left";
    grid->SetSortFunction(backwards);
    EXPECT_EQ(shown(grid->VisibleRenderers()), "0");
    // Sorting reorders the list that was passed in, not a copy, so its owner sees 13 in front.
    EXPECT_EQ(numberOf(*grid->Data()->front()), 13) << "it is the owner's own list";
    grid->SetFilterFunction([](auto&) { return false; });
    EXPECT_EQ(grid->TotalPages(), 0);
    EXPECT_EQ(shown(grid->VisibleRenderers()), "");
    grid->SetFilterFunction(nullptr);
    EXPECT_EQ(shown(grid->VisibleRenderers()), "13 12 11 10 9 8");
}

TEST_F(cSwapGridTest, NewRowsTakeTheirPlace) {
    // The mask sets the size reported by the grid, whatever its cells would need.
    auto grid = Grid(numbers(4), {.hideDisabledPageButtons = false, .maskHeight = 50, .maskWidth = 100, .sortFunction = byNumber});
    EXPECT_EQ(size(*grid), (ui::Point{100, 50}));
    // The sort function overrules the front: each new row goes where its number belongs, and 9 is
    // pushed to the second page.
    for (int number : {9, -1, 7}) grid->AddNewDataToFront(std::make_shared<rNumber>(number));
    EXPECT_EQ(shown(grid->VisibleRenderers()), "-1 0 1 2 3 7");
    // With hiding turned off, a button that leads nowhere is disabled instead.
    EXPECT_TRUE(grid->NextPageButton()->Enabled() && !grid->PreviousPageButton()->Enabled());
    Click(*grid->NextPageButton());
    EXPECT_EQ(shown(grid->VisibleRenderers()), "9");
    EXPECT_TRUE(!grid->NextPageButton()->Enabled() && grid->PreviousPageButton()->Enabled());
}

TEST_F(cSwapGridTest, PageButtonsMayBelongToTheOwner) {
    auto back = Box(*screen, 0, 0, 20, 20), next = Box(*screen, 30, 0, 20, 20);
    auto grid = ui::New<cKivoSwapGrid>(RendererClass<rdrNumber>(), numbers(9), 1, 3,
                                       cKivoSwapGridOptions{.nextPageButton = next, .previousPageButton = back});
    Tap({35, 5});
    EXPECT_EQ(grid->CurrentIndex(), 3);
    grid = nullptr;
    // The button is still on the screen, so its click must no longer reach the grid that was
    // released.
    Tap({35, 5});
    // One button of the owner's without the other is refused.
    EXPECT_THROW(ui::New<cKivoSwapGrid>(RendererClass<rdrNumber>(), numbers(1), 1, 1, cKivoSwapGridOptions{.nextPageButton = next}),
                 std::exception);
}
