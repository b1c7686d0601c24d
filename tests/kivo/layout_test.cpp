/*
 * Checks where components end up inside their parents and groups, how sizes are fitted, and what
 * cleaning up and counting do to a tree. Resizing a parent does not move its children by itself: a
 * redraw has to follow, and it passes down the tree only while a static switch allows it. Rows and
 * columns run through the same checks with their axes swapped.
 */
#include "cKivoGroup.h"
#include "toolkit.h"

using cLayoutTest = cToolkitTest;
using enum eKivoVAlign;
using H = eKivoHAlign;

TEST_F(cLayoutTest, ComponentsAlignWithinTheirParent) {
    struct cCase { cKivoOptions options; double x, y; };
    // For a 50 by 20 box in a 200 by 100 frame: right gives 200 - 50 - 10 = 140 and bottom 100 -
    // 20 - 4 = 76; centred gives 150 / 2 - 5 = 70 and 80 / 2 + 1 = 41.
    const std::vector<cCase> cases{
        {{.hAlign = H::LEFT, .left = 5, .top = 3, .vAlign = TOP}, 5, 3},
        {{.bottom = 4, .hAlign = H::RIGHT, .right = 10, .vAlign = BOTTOM}, 140, 76},
        {{.hAlign = H::CENTER, .hCenter = -5, .vAlign = CENTER, .vCenter = 1}, 70, 41},
        {{.left = 5, .top = 3}, 7, 8},                  // margins alone move nothing
    };
    auto frame = screen->AddChildComponent(ui::New<cKivoContainer>(200, 100));
    for (const cCase& test : cases) {
        auto box = Box(*frame, 7, 8, 50, 20);
        box->SetAlignmentProperties(test.options);
        EXPECT_EQ(place(*box), (ui::Point{test.x, test.y}));
    }
    auto box = Box(*frame, 0, 0, 50, 20);
    box->SetHorizontalAlignment(H::RIGHT);
    frame->Resize(300.9, 100);
    EXPECT_EQ(frame->Width(), 300);
    EXPECT_EQ(box->x, 150) << "nothing moves until it is redrawn";
    // This switch is static and so applies to every component; it must be set back, or later
    // redraws would stop short of the children.
    cKivoComponent::RecursiveUpdateCalls = false;
    frame->Redraw();
    cKivoComponent::RecursiveUpdateCalls = true;
    EXPECT_EQ(box->x, 150);
    frame->Redraw();
    EXPECT_EQ(box->x, 250);
}

TEST_F(cLayoutTest, SizesFitParentsAndChildren) {
    auto frame = screen->AddChildComponent(ui::New<cKivoContainer>(200, 100));
    auto box = Box(*frame, 0, 0, 50, 20);
    box->ResizeToFitParent(10);
    EXPECT_EQ(size(*box), (ui::Point{180, 80}));
    box->SetHorizontalAlignment(H::CENTER);
    // The margins count on both sides: 180 + 2 * 5 = 190 and 80 + 2 * 6 = 92. The centred box is
    // also moved to its new place, 5.
    box->ResizeParentToFit(5, 6);
    EXPECT_EQ(size(*frame), (ui::Point{190, 92}));
    EXPECT_EQ(box->x, 5);
    box->ResizeParentToFitWidth(1);
    EXPECT_EQ(size(*frame), (ui::Point{182, 92}));
    EXPECT_EQ(box->GetTopLevelParentComponent(), screen);
    EXPECT_EQ(screen->GetTopLevelParentComponent(), screen);
}

TEST_F(cLayoutTest, RowsAndColumns) {
    // Sizes are given as along and across, so one set of numbers serves both directions. The
    // starting place 9, 9 is overruled by the group.
    auto make = [&](bool isRow) -> ui::Ref<cKivoGroup> {
        auto box = [&](int along, int across) { return isRow ? Box(*screen, 9, 9, along, across) : Box(*screen, 9, 9, across, along); };
        cKivoGroup::cElements elements{box(30, 10), box(50, 40), box(20, 20)};
        // Both alignments are set, but each group heeds the one across its direction: 40 - 10 =
        // 30.
        elements[0]->SetAlignmentProperties({.hAlign = H::RIGHT, .vAlign = BOTTOM});
        if (isRow) return screen->AddChildComponent(ui::New<cKivoHGroup>(elements, 5));
        return screen->AddChildComponent(ui::New<cKivoVGroup>(elements, 5));
    };
    for (bool isRow : {true, false}) {
        SCOPED_TRACE(isRow);
        auto group = make(isRow);
        auto along = [&](const ui::Node& node) { return isRow ? node.x : node.y; };
        auto length = [&] { return isRow ? group->Width() : group->Height(); };
        auto places = [&] {
            std::vector<double> places;
            for (auto& element : group->Elements()) places.push_back(along(*element));
            return places;
        };
        // Each place is the one before plus length and gap: 0, 30 + 5 = 35, 35 + 50 + 5 = 90; the
        // last 20 bring the length to 110.
        EXPECT_EQ(places(), (std::vector<double>{0, 35, 90}));
        EXPECT_EQ(length(), 110);
        EXPECT_EQ(isRow ? group->Height() : group->Width(), 40);
        EXPECT_EQ(isRow ? group->Elements()[0]->y : group->Elements()[0]->x, 30) << "aligned across, with the highest of all";
        group->SetGap(0);
        group->AddToFront(Box(*screen, 0, 0, 10, 10));
        EXPECT_EQ(places(), (std::vector<double>{0, 10, 40, 90}));
        auto last = group->Elements()[3];
        group->RemoveElementAt(3);
        // Index 3 no longer exists after the first removal, and the second call changes nothing:
        // 10 + 30 + 50 = 90 remain.
        group->RemoveElementAt(3);
        EXPECT_EQ(length(), 90);
        EXPECT_TRUE(last->CleanedUp() && !last->Parent());
        group->CleanUp();
        // A group that has been cleaned up takes no more elements.
        group->AddToBottom(last);
        EXPECT_EQ(group->NumberOfElements(), 0);
    }
    // An empty group has no gaps; counting one less than the elements would turn -7 into a width
    // of 7.
    EXPECT_EQ(ui::New<cKivoHGroup>(cKivoGroup::cElements{}, -7)->Width(), 0);
}

TEST_F(cLayoutTest, CleaningUpEmptiesTheWholeTree) {
    auto panel = Box(*screen, 0, 0, 50, 50), inner = Box(*panel, 0, 0, 20, 20);
    auto own = Box(*screen, 0, 0, 5, 5), shared = Box(*screen, 0, 0, 5, 5);
    // Exempts this tooltip from the cleaning up of the component that uses it, while own goes with
    // its panel.
    shared->AutoCleanUp = false;
    panel->SetTooltip(own), inner->SetTooltip(shared);
    panel->CleanUp();
    panel->CleanUp();
    EXPECT_TRUE(inner->CleanedUp() && own->CleanedUp() && panel->Children().empty());
    EXPECT_FALSE(shared->CleanedUp());
    EXPECT_EQ(panel->Parent(), screen);
}

TEST_F(cLayoutTest, CountsComponentsByClass) {
    auto row = screen->AddChildComponent(ui::New<cKivoHGroup>(cKivoGroup::cElements{Box(*screen, 0, 0, 5, 5), Box(*screen, 0, 0, 5, 5)}));
    row->Elements()[0]->visible = false;
    auto stats = screen->PrintStats();
    // The screen that is asked does not count itself, and hidden components still count as
    // objects.
    EXPECT_EQ(stats.size(), 2u);
    EXPECT_EQ(stats["cKivoHGroup"].NumObjects, 1);
    EXPECT_EQ(stats["cKivoComponent"].NumObjects, 2);
    EXPECT_EQ(stats["cKivoComponent"].NumVisible, 1);
}
