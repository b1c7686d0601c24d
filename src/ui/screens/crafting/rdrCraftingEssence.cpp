#include "rdrCraftingEssence.h"
#include "cCraftingLevelDef.h"
#include "cDefDataMgr.h"
#include "cResourceMgr.h"
#include "frame/cTooltipMgr.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneCraftingClient.h"

using Look = cQuorvansUiConstants;

static constexpr double LEFT_SIZE = 36;

rdrCraftingEssence::rdrCraftingEssence(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double TOP = 22, BEADS = .85, BEADS_BOTTOM = 26, LEFT_BOTTOM = 25, USED_SIZE = 20, USED_TOP = 5;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mEssence = mUiFactory.AddComponent(0, 0, ui::New<cKivoImage>(nullptr, cKivoImageOptions{.clickCB = [this](cComponentData&) {
        if (const auto selected = Row().SelectedCB) selected(*this);
    }, .isButton = true}), {.filters = {{Look::DropShadow}}, .hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER,
                            .top = Scale(TOP), .vAlign = eKivoVAlign::TOP});
    mBeads = mUiFactory.AddComponent(0, 0, ui::New<cmpLightBeads>(BEADS, BEADS, Look::COLOR_YELLOW),
        {.bottom = Scale(BEADS_BOTTOM), .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM, .visible = false});
    mLeft = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(LEFT_SIZE), {},
        {.bottom = Scale(LEFT_BOTTOM), .hAlign = eKivoHAlign::LEFT, .mouseEnabled = false, .vAlign = eKivoVAlign::BOTTOM});
    mUsed = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(USED_SIZE), {},
        {.hAlign = eKivoHAlign::CENTER, .mouseEnabled = false, .top = Scale(USED_TOP), .vAlign = eKivoVAlign::TOP});
    Show();
}

void rdrCraftingEssence::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    Show();
}

void rdrCraftingEssence::Show() {
    mDef = game().GetEssenceDef(Row().EssenceDefId);
    name = "essence_" + std::to_string(mDef->DefId);
    const std::string description = name + "_description";
    mEssence->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAsset(name));
    mEssence->UpdatePosition();
    mEssence->SetTooltip(cTooltipMgr::CreateTitleTextTooltip(L(name + "_name"), Lexists(description) ? L(description) : ""));
    mBeads->SetLight(Look::GetQuorvanFrameColor(textOf(mDef->Quorvan)));
    ShowAmounts();
}

int rdrCraftingEssence::AmountHeld() const { return server().ZoneCraftingClient.CraftingInventory.GetNumEssences(mDef->DefId); }

void rdrCraftingEssence::SetAmountUsed(int amount) {
    if (amount > AmountHeld()) throw cGameError("Not enough essence!", {{"essence", mDef->DefId}, {"amount", amount}});
    Row().AmountUsed = amount;
    ShowAmounts();
}

void rdrCraftingEssence::ShowAmounts() {
    constexpr double INSIDE_PICTURE = 10, BETWEEN = 10;
    cQuorvansKivoFactory::SetFittingText(*mLeft, "x" + std::to_string(AmountHeld() - AmountUsed()), Scale(LEFT_SIZE), Width() - Scale(BETWEEN));
    mLeft->SetLeft(std::min(std::floor(mEssence->Width() / 2) - Scale(INSIDE_PICTURE), Width() - mLeft->Width()));
    mUsed->SetText("(" + std::to_string(AmountUsed()) + ")");
    mUsed->visible = AmountUsed() > 0;
}

void rdrCraftingEssence::SetSelected(bool selected) {
    mBeads->visible = selected;
    mEssence->filters.clear();
    if (selected) mEssence->filters = {{.colour = opaque(Look::GetQuorvanStrokeColor(textOf(mDef->Quorvan))), .blur = 25, .strength = 3}};
}
