#include "cmpCraftingBar.h"
#include "cQuorvansKivoFactory.h"
#include "cResourceMgr.h"

using Look = cQuorvansUiConstants;

cmpCraftingBar::cmpCraftingBar() : cKivoContainer(Scale(372), Scale(61)) {
    constexpr double WELL_X = 47, WELL_Y = 14, PROGRESS_X = 61, PROGRESS_Y = 16, PROGRESS_WIDTH = 272, PROGRESS_SCALE = .7;
    AllowMouseOverVisualChanges = false;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    factory.CreateRectangle(Scale(WELL_X), Scale(WELL_Y), Scale(300), Scale(32),
                            {.ellipseHeight = 8, .ellipseWidth = 8, .fillColor = 0x1B1430, .outlineColor = 0xD8A441});
    const auto fill = cResourceMgr::GetInstance().getBitmapAssetScaled("craft_level_progress", 1, PROGRESS_SCALE);
    mProgress = factory.AddComponent(Scale(PROGRESS_X), Scale(PROGRESS_Y), ui::New<cKivoProgressBar>(*fill, Scale(PROGRESS_WIDTH),
        cKivoProgressBarOptions{.backgroundColor = 0x1B1430, .color = 0xFCBF00, .ellipseHeight = 0, .ellipseWidth = 0, .fontName = "KelmScot",
                                .fontSize = Scale(28), .outlineThickness = 0}));
    auto badge = factory.CreateImage(Scale(5), Scale(-1), "craft_level");
    mLevel = badge->AddChildComponent(factory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(40), {},
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
}

void cmpCraftingBar::Show(int level, int xp, int xpNeeded) {
    constexpr double FONT_SIZE = 40, WIDTH = 53;
    cQuorvansKivoFactory::SetFittingText(*mLevel, std::to_string(level), Scale(FONT_SIZE), Scale(WIDTH));
    mProgress->SetProgress(xp, xpNeeded);
}
