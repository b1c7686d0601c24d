#include "rdrOption.h"
#include "cPlayerDataMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "frame/shortcuts.h"
#include "playerNames.h"

using Look = cQuorvansUiConstants;

rdrOption::rdrOption(cRendererArgs args) : rdrKivoBase(std::move(args)), mOption(std::dynamic_pointer_cast<rOptionData>(Data())) {
    constexpr double PANEL_LEFT = 65, CORNER = 20, FONT_SIZE = 24, BETWEEN_LINES = -6;
    const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER};
    mUiFactory.CreateContainer(0, 0, RDR_WIDTH, RDR_HEIGHT);
    auto button = mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_60, nullptr, "", {}, {.vAlign = eKivoVAlign::CENTER});
    button->AddChildComponent(mUiFactory.CreateImage(0, 0, mOption->IconName, {}, centred));
    mCross = button->AddChildComponent(mUiFactory.CreateImage(0, 0, "options_x", {}, centred));

    const double width = RDR_WIDTH - PANEL_LEFT;
    mUiFactory.CreateRectangle(PANEL_LEFT, 0, width, RDR_HEIGHT,
                               {.ellipseHeight = CORNER, .ellipseWidth = CORNER, .fillAlpha = .15, .outlineThickness = 0});
    auto panel = mUiFactory.AddComponent(PANEL_LEFT, 0, ui::New<cKivoContainer>(width, RDR_HEIGHT));
    const cKivoLabelOptions text{.maxTextWidth = int(width), .textAlign = ui::TextStyle::Centre, .verticalSpacing = BETWEEN_LINES};
    auto name = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, FONT_SIZE, text);
    name->SetText(Text());
    if (name->NumberOfLines() == 1) name->SetVerticalSpacing(0);
    mValue = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, FONT_SIZE, text);
    mValue->SetVerticalSpacing(0);
    Update();
    panel->AddChildComponent(mUiFactory.CreateVGroup(0, 0, {name, mValue}, cGlobals::UsesSingleFont() ? -1 : -8, centred));

    SetIsButton(true);
    MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    SetCustomClickCB(mMouseClickRendererCB);
    if (mOption->Enabled) return;
    SetEnabled(false);
    if (cTutorialSequenceMgr::IsRunning()) SetTooltip(cQuorvansKivoFactory::CreateCustomTooltip(L("options_unavailable_tutorial")));
}

std::string rdrOption::Text(const std::string& suffix) const { return L("options_" + toLower(mOption->Name) + suffix); }

void rdrOption::Update() {
    const int value = player().GetOptionValue(mOption->Name);
    mValue->SetText(Text("_" + std::to_string(value)));
    const bool isSwitch = mOption->Name != eOptions::QUIT && mOption->Name != eOptions::LOGOUT;
    mCross->visible = isSwitch && value <= 0;
}
