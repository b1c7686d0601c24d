#include "rdrDiscardPile.h"
#include "cDefDataMgr.h"
#include "cardface/cmpCardTooltip.h"
#include "cmpDiscardPile.h"
#include "frame/cBoxLabel.h"
#include "frame/shortcuts.h"

rdrDiscardPile::rdrDiscardPile(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double FONT_SIZE = 14;
    mStripe = AddChildComponent(ui::New<cKivoRectangle>(RDR_WIDTH, RDR_HEIGHT, cKivoRectangleOptions{.fillColor = 0x6A483D, .outlineThickness = 0}));
    mName = addText(*this, {2, 0, RDR_WIDTH - 2, RDR_HEIGHT}, cQuorvansUiConstants::LabelStyleBodyKomika, FONT_SIZE,
                                   {.hAlign = eKivoHAlign::LEFT});
    mMouseOverColourTransform = {{1, 1, 1, 1}, {0, 50, 50, 0}};
    SetCustomMouseOverCB([this](cComponentData&) { showDiscardedCard(*this, Row().CardDefId, Row().Team); });
    placeCardTooltip(*this, eKivoHAlign::LEFT);
    Show();
}

void rdrDiscardPile::UpdateData(const cKivoRow& row) {
    if (!row || row == Data()) return;
    rdrKivoBase::UpdateData(row);
    SetTooltip(nullptr);                                // the next one is of the card now shown
    Show();
}

void rdrDiscardPile::Show() {
    constexpr double SHADE = .25;
    mStripe->alpha = Row().Index % 2 == 0 ? SHADE : 0;
    mName->SetText(game().GetCardDef(Row().CardDefId).CardNameLocalized());
}
