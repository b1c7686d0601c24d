#include "rdrDeckCardSmall.h"
#include "cDefDataMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

rdrDeckCardSmall::rdrDeckCardSmall(cRendererArgs args) : rdrCard(std::move(args)), mContent(mUiFactory.CreateContainer(0, 0, Width(), Height())) {
    SetIsButton(true);
    Update();
}

void rdrDeckCardSmall::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrCard::UpdateData(row);
    SetTooltip(nullptr);
    visible = bool(row);
    if (!row) return;
    const auto& card = static_cast<const rCardData&>(*row);
    CardDef = &game().GetCardDef(card.CardDefId);
    mIsFoil = card.IsFoil, mIsLimitedEdition = card.IsLimitedEdition;
    Update();
}

void rdrDeckCardSmall::Update() {
    constexpr double LEFT = 10, NAME_WIDTH = 116, MANA_SCALE = .4;
    for (const auto& part : std::vector(mContent->Children())) part->Remove(), part->CleanUp();
    if (!CardDef) return;
    mUiFactory.CreateImage(0, 0, "deck_card_component_" + toLower(textOf(CardDef->Rarity)));
    mUiFactory.CreateLabelIn({Scale(LEFT), 0, Scale(NAME_WIDTH), Height()}, Look::LabelStyleHeaderKomika, Scale(16), {.text = CardDef->CardNameLocalized()});
    auto mana = mUiFactory.CreateImage(0, 0, "mana", {.bitmapDataScale = Scale(MANA_SCALE)}, {.hAlign = eKivoHAlign::RIGHT, .right = Scale(8), .vAlign = eKivoVAlign::CENTER});
    mana->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleWhiteKelmScot, Scale(17), {.text = std::to_string(CardDef->ManaCost)},
                                                            {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
}
