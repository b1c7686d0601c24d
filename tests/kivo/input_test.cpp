/*
 * Checks which callbacks, sounds and changes of brightness follow from pointer input, for single
 * buttons, nested ones, toggles and rows of tabs. Simulated taps and moves go through the screen
 * to the component at that place, and the callbacks append words to a string, so one comparison
 * covers both what was heard and in what order. Toggles and tabs call back before their state
 * changes, and several tests depend on that.
 */
#include "cKivoHTabGroup.h"
#include "toolkit.h"

using cInputTest = cToolkitTest;

TEST_F(cInputTest, ButtonsCallBackWithWhatHappened) {
    std::string heard;
    auto button = Box(*screen, 10, 10, 50, 50, true, [&](cComponentData& data) {
        heard += data.ObjectClicked.Get()->name + "@" + std::to_string(int(data.Event->stage.x)) + " ";
    });
    auto part = Box(*button, 0, 0, 50, 50, true, [&](auto&) { heard += "part "; });
    button->name = "button";
    button->MouseClickSound = 7, button->MouseOverSound = 8;
    Tap({20, 20});
    EXPECT_EQ(heard, "button@20 ") << "the parts of a button hear nothing";
    // A tap first brings the pointer onto the button, so the sound for entering comes before the
    // one for the click. The pointer then stays there, which is why the button is still bright.
    EXPECT_EQ(sounds, (std::vector{8, 7}));
    EXPECT_EQ(brightness(*button), 1.5f);
    Move({200, 200});
    EXPECT_EQ(brightness(*button), 1);
    EXPECT_EQ(button->ComponentData->ObjectClicked.Get(), button) << "stays until the next click";

    // The callback handed over here stays unheard until the component becomes a button, so two
    // taps add one entry.
    auto noButton = Box(*screen, 100, 0, 50, 50, false, [&](auto&) { heard += "no button "; });
    Tap({110, 10});
    noButton->SetIsButton(true);
    Tap({110, 10});
    EXPECT_EQ(heard, "button@20 no button ");
}

TEST_F(cInputTest, WhatAButtonHearsInEachState) {
    // hears lists the expected callbacks in order; hovered and left are the brightness after the
    // tap and after the pointer has gone. Note that disabling silences everything, whereas
    // switching off clicks still lets over, up and out through. Without being a button, a
    // component still hears down and up.
    struct cCase { const char* name; void (*set)(cKivoComponent&); std::string hears; float hovered, left; };
    const std::vector<cCase> cases{
        {"as made", [](cKivoComponent&) {}, "over down up click out ", 1.5f, 1},
        {"disabled", [](cKivoComponent& button) { button.SetEnabled(false); }, "", .4f, .4f},
        {"enabled again", [](cKivoComponent& button) { button.SetEnabled(false), button.SetEnabled(true); }, "over down up click out ", 1.5f, 1},
        {"no clicks", [](cKivoComponent& button) { button.SetClicksEnabled(false); }, "over up out ", .4f, .4f},
        {"no visual changes", [](cKivoComponent& button) { button.AllowMouseOverVisualChanges = false; }, "over down up click out ", 1, 1},
        {"callbacks ended", [](cKivoComponent& button) { button.SetCustomMouseOverCB(nullptr), button.SetCustomClickCB(nullptr); }, "down up out ", 1, 1},
        {"no button", [](cKivoComponent& button) { button.SetIsButton(false); }, "down up ", 1, 1},
        {"no button, then a callback", [](cKivoComponent& button) {
             auto hears = button.ComponentData;
             button.SetIsButton(false);
             // A click callback set after the component has ceased to be a button is heard all the
             // same.
             button.SetCustomClickCB([](cComponentData& data) { data.ObjectClicked.Get()->name += "again "; });
         }, "down up again ", 1, 1},
    };
    for (const cCase& test : cases) {
        SCOPED_TRACE(test.name);
        auto button = Box(*screen, 0, 0, 50, 50, true);
        // The button's own name serves as the log, so it has to be empty at the start. The
        // callbacks hold a plain pointer and do not own the button.
        auto hear = [&](std::string word) { return [word, who = button.get()](cComponentData&) { who->name += word + " "; }; };
        button->SetCustomClickCB(hear("click"));
        button->SetCustomMouseOverCB(hear("over"));
        button->SetCustomMouseOutCB(hear("out"));
        button->SetCustomMouseDownCB(hear("another"));
        // A second callback for the same event replaces the first, so "another" must not turn up
        // in the log.
        button->SetCustomMouseDownCB(hear("down"));
        button->SetCustomMouseUpCB(hear("up"));
        test.set(*button);
        Tap({5, 5});
        EXPECT_EQ(brightness(*button), test.hovered);
        Move({100, 100});
        EXPECT_EQ(brightness(*button), test.left);
        EXPECT_EQ(button->name, test.hears);
        button->Remove();
    }
}

TEST_F(cInputTest, AHandledClickMayStopThere) {
    int clicks = 0;
    auto panel = Box(*screen, 0, 0, 100, 100);
    panel->SetCustomClickCB([&](auto&) { ++clicks; });
    auto button = Box(*panel, 0, 0, 20, 20, true);
    Tap({5, 5});
    EXPECT_EQ(clicks, 1);
    button->StopMouseEventPropagationOnClick = true;
    Tap({5, 5});
    EXPECT_EQ(clicks, 1);
    // The flag to stop propagation has no effect on a disabled button, so the click goes on to the
    // panel.
    button->SetEnabled(false);
    Tap({5, 5});
    EXPECT_EQ(clicks, 2) << "it was not handled";
}

TEST_F(cInputTest, AButtonMayCloseItsOwnScreen) {
    auto popup = Box(*screen, 0, 0, 100, 100);
    ui::Weak<cKivoComponent> gone = popup.get();
    // The captured pointer is a plain one, as a counted reference inside the button would keep its
    // own popup alive.
    auto button = Box(*popup, 0, 0, 20, 20, true, [popup = popup.get()](auto&) { popup->Remove(), popup->CleanUp(); });
    // A toggle changes its state after the callback, so here there is still work to do on a button
    // whose screen has just been taken down.
    button->IsToggle = true;
    // The test lets go of its references, which leaves the tree as the owner; otherwise gone could
    // not report the popup as freed.
    popup = nullptr, button = nullptr;
    Tap({5, 5});
    EXPECT_TRUE(gone.Gone());
}

TEST_F(cInputTest, TogglesCallBackBeforeTheyChange) {
    std::string heard;
    auto toggle = Box(*screen, 0, 0, 20, 20, true);
    toggle->IsToggle = true;
    toggle->SetCustomClickCB([&](cComponentData& data) {
        // Active() still gives the old state while data.Active already carries the coming one. A
        // toggle's callback gets no event.
        heard += std::string(toggle->Active() ? "on" : "off") + "->" + (data.Active ? "on " : "off ");
        EXPECT_FALSE(data.Event);
    });
    Tap({5, 5});
    Tap({5, 5});
    EXPECT_EQ(heard, "on->off off->on ");
    EXPECT_TRUE(toggle->Active());
}

// A row of three tabs with a gap of 10. The callback writes the old and new index and adds a
// question mark if the old tab is no longer active, so a log without one shows that the call comes
// before the change. heard is declared first so that it exists before the row that writes to it.
struct cTabTest : cToolkitTest {
    std::string heard;
    ui::Ref<cKivoHTabGroup> row = screen->AddChildComponent(ui::New<cKivoHTabGroup>(10, [this](int now, int before) {
        heard += std::to_string(before) + "->" + std::to_string(now) + (row->GetTab(before)->Active() ? " " : "? ");
    }));
    cTabTest() {
        for (int i = 0; i < 3; ++i) row->AddButton(Box(*screen, 0, 0, 50, 20 + i, true));
    }
    std::string States() {
        std::string states;
        for (int i = 0; i < row->NumTabs(); ++i) states += row->GetTab(i)->Active() ? "X" : "-";
        return states + std::to_string(row->ActiveIndex());
    }
};

TEST_F(cTabTest, ExactlyOneIsActive) {
    EXPECT_EQ(States(), "X--0");
    // Two tabs of 50 and two gaps of 10 come before it: 2 * 60 = 120. The whole row is 3 * 50 + 2
    // * 10 = 170.
    EXPECT_EQ(row->GetTab(2)->x, 120);
    EXPECT_EQ(row->Width(), 170);
    Tap({125, 5});
    EXPECT_EQ(States(), "--X2");
    Tap({125, 5});
    EXPECT_EQ(heard, "0->2 ") << "a tap on the active tab is no change";
    row->ChangeSelectedTab(1);
    row->ChangeSelectedTab(1);
    EXPECT_EQ(States(), "-X-1");
    EXPECT_EQ(heard, "0->2 2->1 ");
    row->AllowSelectedTabClickCallbacks = true;
    // With the flag set, choosing the active tab again is reported too, for a tap as well as for a
    // direct call.
    Tap({65, 5});
    row->ChangeSelectedTab(1);
    EXPECT_EQ(heard, "0->2 2->1 1->1 1->1 ");
    try {
        row->ChangeSelectedTab(3);
        ADD_FAILURE();
    } catch (const std::exception& error) {
        // The upper number is the count of tabs and not the last valid index, which is 2. The
        // failed call leaves the selection as it was.
        EXPECT_STREQ(error.what(), "index 3 is out of range 0-3");
    }
    EXPECT_EQ(States(), "-X-1");
}

TEST_F(cTabTest, TheRowKeepsItsGreatestHeight) {
    EXPECT_EQ(row->Height(), 22);
    // The tallest tab shrinks from 22 to 11, so a fresh measurement would give 21.
    row->GetTab(2)->scaleY = .5;
    row->Redraw();
    EXPECT_EQ(row->Height(), 22);
}
