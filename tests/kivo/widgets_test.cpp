#include "cKivoFactory.h"
#include "cKivoTooltipMgr.h"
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
    bar->PreviewProgress(25, 20, true);
    EXPECT_EQ(preview.scaleX, 1) << "it stays within the bar";
    bar->PreviewProgress(0, 0, false);
    EXPECT_FALSE(preview.visible);
    bar->scaleY = 2;
    EXPECT_EQ(size(*bar), (ui::Point{200, 40}));
}

TEST_F(cWidgetsTest, CheckBoxesSayWhenTheyAreSet) {
    auto label = ui::New<cKivoLabel>("Komika", 12, cKivoLabelOptions{.text = "Music"});
    std::string heard;
    auto box = screen->Add(ui::New<cKivoCheckBox>(label, "", [&heard](cKivoCheckBox& changed) { heard += changed.Selected() ? "on " : "off "; }));
    EXPECT_TRUE(box->Selected());
    const ui::Point made{std::trunc(label->TextWidth() + Scale(5) + Scale(25)), Scale(25)};
    EXPECT_EQ(size(*box), made);
    box->SetSelected(true);
    Tap({40, 12});
    Tap({12, 12});
    box->SetEnabled(false);
    Tap({12, 12});
    EXPECT_EQ(heard, "on off on ");
    label->SetText("Music and sounds");
    EXPECT_EQ(size(*box), made);
}

TEST_F(cWidgetsTest, TooltipsFitTheirText) {
    Load("panel", *plainBitmap(3, 3));
    auto& tooltips = cKivoTooltipMgr::GetInstance();
    tooltips.TooltipNineSliceImageDef = {"panel", {1, 1, 1, 1}};
    tooltips.TooltipLabelStyleDef = {"Komika", 0, {}};
    cKivoFactory factory(*screen);
    auto owner = factory.CreateContainer(0, 0, 10, 10, {.isHtml = true, .tooltipText = "<b>A</b> word"});
    auto& tooltip = dynamic_cast<cKivoTooltipNineSlice&>(*owner->Tooltip());
    auto fits = [&tooltip](double textWidth) {
        auto& label = *tooltip.Label();
        return label.MaxTextWidth() == textWidth && tooltip.Width() == std::trunc(label.Width() + 20) && tooltip.Height() == std::trunc(label.Height() + 20) &&
               label.x == (tooltip.Width() - label.Width()) / 2;
    };
    EXPECT_EQ(tooltip.Label()->Text(), "A word");
    EXPECT_TRUE(fits(tooltip.Label()->TextWidth() + 10));
    tooltip.SetText("A text that is far too long for one line, and so it goes on in the next ones until it is all said");
    EXPECT_TRUE(fits(tooltips.TooltipMaxWidth));
    EXPECT_GT(tooltip.Label()->NumberOfLines(), 1);
    EXPECT_LT(tooltip.Label()->NumberOfLines(), 5);
}
