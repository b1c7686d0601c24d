#include "rdrAdvancedTutorial.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cResourceMgr.h"
#include "cTutorialDef.h"
#include "frame/shortcuts.h"
#include "popups/deckLook.h"

using Look = cQuorvansUiConstants;

static constexpr double NAME_SIZE = 26, NAME_WIDTH = 190, TEXT_WIDTH = 190, TEXT_HEIGHT = 50;

rdrAdvancedTutorial::rdrAdvancedTutorial(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double TEXT_LEFT = 104;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mBackground = mUiFactory.CreateImage(0, 0, "tutorial_component", {}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    mBackground->SetCustomClickCB([this](cComponentData&) { ClickedCB(); });
    auto shown = mUiFactory.CreateContainer(0, 0, Width(), Height(), {.mouseChildren = false, .mouseEnabled = false});
    mIcon = shown->AddChildComponent(mUiFactory.CreateImage(Scale(18), Scale(18), "tutorial_icon_manaStacking"));
    mCheck = shown->AddChildComponent(mUiFactory.CreateImage(Scale(8), Scale(64), "check", {.bitmapDataScale = .8}, {.filters = std::vector{Look::DropShadow}}));
    mName = shown->AddChildComponent(mUiFactory.CreateLabelWithStyle(Scale(TEXT_LEFT), Scale(12), Look::LabelStyleGoldKelmScot, Scale(NAME_SIZE)));
    mDescription = shown->AddChildComponent(mUiFactory.CreateLabelWithStyle(Scale(TEXT_LEFT), Scale(46), Look::LabelStyleBodyKomika, Scale(20),
        {.maxTextWidth = int(Scale(TEXT_WIDTH)), .verticalSpacing = Scale(-5)}));
    UpdateData(Data());
}

void rdrAdvancedTutorial::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    mLesson = std::dynamic_pointer_cast<rAdvancedTutorialData>(row);
    visible = bool(mLesson);
    mBackground->SetIsButton(visible);
    Update();
}

void rdrAdvancedTutorial::Update() {
    if (!mLesson) return;
    mDef = game().GetAdvancedTutorialDef(mLesson->AdvancedTutorialDefId);
    name = "lesson_" + std::to_string(mDef->DefId);
    const auto& completed = player().AdvancedTutorialsCompleted;
    const bool isDone = completed && std::ranges::count(*completed, mDef->DefId) > 0;
    mIcon->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAsset(mDef->IconName));
    mIcon->filters.assign(isDone, Look::ColorFilterDisabled);
    mCheck->visible = isDone;
    cQuorvansKivoFactory::SetFittingText(*mName, mDef->NameLocalized(), Scale(NAME_SIZE), Scale(NAME_WIDTH));
    mDescription->SetText(mDef->DescriptionLocalized());
    fitInto(*mDescription, Scale(TEXT_WIDTH), Scale(TEXT_HEIGHT));
}

void rdrAdvancedTutorial::ClickedCB() {
    if (!mLesson) return;
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    const auto selected = mLesson->SelectedCB;          // the popup may go with this row
    if (selected) selected(*mDef);
}
