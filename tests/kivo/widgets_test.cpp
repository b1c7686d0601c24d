#include "cKivoFactory.h"
#include "toolkit.h"

struct cWidgetsTest : cToolkitTest {};

TEST_F(cWidgetsTest, RectanglesAreAsLargeAsTheyAreTold) {
    auto rectangle = screen->Add(ui::New<cKivoRectangle>(100, 50, cKivoRectangleOptions{.fillRect = false, .outlineThickness = 0}));
    EXPECT_EQ(size(*rectangle), (ui::Point{100, 50}));
    EXPECT_TRUE(rectangle->ContentBounds().Empty());
    rectangle->SetLook({.outlineThickness = 6});
    rectangle->SetWidth(30);
    EXPECT_EQ(size(*rectangle), (ui::Point{30, 50}));
    EXPECT_EQ(rectangle->scaleX, 1);
}

TEST_F(cWidgetsTest, ProgressBarsSayAndShowHowFar) {
    struct cCase { double Current, Max; const char *Count, *Percent; double Filled; };
    for (const cCase& c : std::vector<cCase>{{0, 20, "0/20", "0%", 0}, {7, 20, "7/20", "35%", .35}, {25, 20, "25/20", "125%", 1},
                                            {1, 3, "1/3", "33%", 1. / 3}, {0, 0, "0/0", "0%", 0}, {5, 0, "5/0", "---%", 1}})
        for (bool isPercent : {false, true}) {
            auto bar = screen->Add(ui::New<cKivoProgressBar>(*plainBitmap(1, 20), 200, cKivoProgressBarOptions{.fontSize = 0, .showAsPercent = isPercent}));
            bar->SetProgress(c.Current, c.Max);
            EXPECT_EQ(bar->Label()->Text(), isPercent ? c.Percent : c.Count);
            EXPECT_FALSE(bar->Label()->visible);
            auto& filled = *bar->Children()[0]->Children()[2];
            EXPECT_DOUBLE_EQ(filled.scaleX, c.Filled) << c.Count;
        }
}

TEST_F(cWidgetsTest, ProgressBarsMoveAndPreview) {
    auto bar = screen->Add(ui::New<cKivoProgressBar>(*plainBitmap(1, 20), 200, cKivoProgressBarOptions{.animateOnChange = true}));
    auto &preview = *bar->Children()[0]->Children()[1], &filled = *bar->Children()[0]->Children()[2];
    bar->SetProgress(10, 20);
    EXPECT_EQ(filled.scaleX, 0);
    app.time.Advance(1);
    EXPECT_TRUE(filled.scaleX > .25 && filled.scaleX < .5);
    app.time.Advance(1.6);
    EXPECT_EQ(filled.scaleX, .5);
    bar->PreviewProgress(15, 20, true);
    EXPECT_TRUE(preview.visible && preview.scaleX == .75 && filled.scaleX == .5);
    EXPECT_EQ(bar->Label()->Text(), "15/20");
    bar->PreviewProgress(0, 0, false);
    EXPECT_FALSE(preview.visible);
    bar->scaleY = 2;
    EXPECT_EQ(size(*bar), (ui::Point{200, 40}));
}
