#include "rdrCraftableItem.h"
#include "cDefDataMgr.h"
#include "cardface/cmpCardTooltip.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

std::string percentText(double part) {
    const int tenths = int(std::floor(part * 1000 + .5));
    return std::to_string(tenths / 10) + "." + std::to_string(tenths % 10);
}

rdrCraftableItem::rdrCraftableItem(cRendererArgs args) : rdrKivoBase(std::move(args)), mContent(mUiFactory.CreateContainer(0, 0, Width(), Height())) {
    constexpr double FONT_SIZE = 24, CHANCE_WIDTH = 70, GAP = 10;
    const int index = static_cast<const rCraftableItemData&>(*Data()).GridIndex;
    const bool isEven = index % 2 == 0;
    name = "option_" + std::to_string(index);
    mUiFactory.CreateRectangle(0, 0, Width(), Height(),
        {.fillAlpha = isEven ? .2 : .1, .fillColor = isEven ? Look::COLOR_DARK_BROWN : Look::COLOR_WHITE, .outlineThickness = 0});
    mHighlight = mUiFactory.CreateRectangle(0, 0, Width(), Height(), {.fillColor = 0x767676, .outlineThickness = 0},
        {.mouseChildren = false, .mouseEnabled = false, .visible = false});
    mHighlight->blend = ui::Blend::Overlay;
    mChance = mUiFactory.CreateLabel(0, 0, "KelmScot", Scale(FONT_SIZE), {.filters = {cKivoConstants::GetTextOutlineFilter()}},
        {.hAlign = eKivoHAlign::RIGHT, .right = Width() - Scale(CHANCE_WIDTH), .vAlign = eKivoVAlign::BOTTOM});
    mName = mUiFactory.CreateLabelWithStyle(Scale(CHANCE_WIDTH + GAP), 0, Look::LabelStyleBodyKomika, Scale(FONT_SIZE), {}, {.vAlign = eKivoVAlign::BOTTOM});
    mContent->AllowMouseOverVisualChanges = false;
    mContent->SetCustomMouseOverCB([this](cComponentData&) { PointerCame(); });
    mContent->SetCustomMouseOutCB([this](cComponentData&) { mHighlight->visible = false; });
    placeCardTooltip(*mContent, eKivoHAlign::LEFT);
    Show();
}

void rdrCraftableItem::PointerCame() {
    mHighlight->visible = true;
    if (!mContent->Tooltip()) mContent->SetTooltip(ui::New<cmpCardTooltip>(static_cast<const rCraftableItemData&>(*Data()).CraftingOption.CardDefId));
}

void rdrCraftableItem::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    Show();
}

void rdrCraftableItem::Show() {
    visible = Data() != nullptr;
    mContent->SetTooltip(nullptr);
    if (!Data()) return;
    const cCraftingOption& option = static_cast<const rCraftableItemData&>(*Data()).CraftingOption;
    const cCardDef& card = game().GetCardDef(option.CardDefId);
    mChance->SetColour(cConstants::CARD_RARITY_COLORS(card.Rarity) & 0xFFFFFF);
    mChance->SetHtmlText(percentText(option.Chance) + "<font face='Komika'>%</font>");
    mChance->UpdatePosition();
    cQuorvansKivoFactory::SetFittingText(*mName, card.CardNameLocalized(), Scale(24), Width() - mName->x);
}
