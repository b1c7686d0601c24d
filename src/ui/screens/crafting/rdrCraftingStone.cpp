#include "rdrCraftingStone.h"
#include "cResourceMgr.h"
#include "frame/cTooltipMgr.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneCraftingClient.h"

using Look = cQuorvansUiConstants;

rdrCraftingStone::rdrCraftingStone(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double TOP = 10, BEADS_X = .85, BEADS_Y = .95, FONT_SIZE = 36, RIGHT = 3, BOTTOM = 26;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mStone = mUiFactory.AddComponent(0, 0, ui::New<cKivoImage>(nullptr, cKivoImageOptions{.clickCB = [this](cComponentData&) {
        if (const auto selected = static_cast<const rCraftingStoneData&>(*Data()).SelectedCB) selected(*this);
    }, .isButton = true}), {.filters = {{Look::DropShadow}}, .hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER,
         .top = Scale(TOP), .vAlign = eKivoVAlign::TOP});
    mBeads = mUiFactory.AddComponent(0, 0, ui::New<cmpLightBeads>(BEADS_X, BEADS_Y, Look::COLOR_YELLOW),
        {.bottom = Scale(BOTTOM), .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM, .visible = false});
    mCount = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(FONT_SIZE), {},
        {.bottom = Scale(BOTTOM), .hAlign = eKivoHAlign::RIGHT, .mouseEnabled = false, .right = Scale(RIGHT), .vAlign = eKivoVAlign::BOTTOM});
    Show();
}

void rdrCraftingStone::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    Show();
}

void rdrCraftingStone::Show() {
    constexpr double PICTURE = .75;
    name = "stone_" + std::to_string(StoneDefId());
    mStone->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAssetScaled(name, Scale(PICTURE), Scale(PICTURE)));
    mStone->UpdatePosition();
    mStone->SetTooltip(cTooltipMgr::CreateTitleTextTooltip(L(name + "_name"), L(name + "_description")));
    RefreshQuantity();
}

void rdrCraftingStone::Redraw() {
    rdrKivoBase::Redraw();
    if (!CleanedUp()) RefreshQuantity();
}

void rdrCraftingStone::RefreshQuantity() {
    const int count = server().ZoneCraftingClient.CraftingInventory.GetNumStones(StoneDefId());
    const std::string text = "x" + std::to_string(count);
    if (mCount->Text() != text) mCount->SetText(text);
    SetEnabled(count > 0);
    mStone->pointer = count > 0;
}

void rdrCraftingStone::SetSelected(bool selected) {
    mBeads->visible = selected;
    mStone->filters.clear();
    if (selected) mStone->filters = {{.colour = opaque(Look::COLOR_YELLOW), .blur = 20, .strength = 2}};
}
