#include "rdrCard.h"
#include "cDefDataMgr.h"
#include "cmpCardTooltip.h"
#include "frame/shortcuts.h"

static cRendererArgs checked(cRendererArgs args) {
    const rKivoBase* row = args.Data.get();             // the base complains if there is none
    if (row && !dynamic_cast<const rCardData*>(row))
        throw cGameError("Assert: rdrCard needs to be given a rCardData.  What it got was a " + std::string(typeid(*row).name()));
    return args;
}

rdrCard::rdrCard(cRendererArgs args) : rdrKivoBase(checked(std::move(args))) {
    const auto& row = static_cast<const rCardData&>(*Data());
    if (game().CheckCardDefExists(row.CardDefId)) {
        CardDef = &game().GetCardDef(row.CardDefId);
        mIsFoil = row.IsFoil, mIsLimitedEdition = row.IsLimitedEdition;
    }
    SetCustomMouseOverCB([this](cComponentData&) { ShowCardTooltip(); });
    SetCustomClickCB(mMouseClickRendererCB);
}

void rdrCard::ShowCardTooltip() {
    if (Tooltip() || !CardDef) return;
    SetTooltipDelay(cQuorvansUiConstants::TOOLTIP_CARD_DELAY);
    SetTooltip(ui::New<cmpCardTooltip>(CardDef->DefId, false, eTeam::None, mIsFoil, mIsLimitedEdition));
}

void rdrCard::UpdateCardTextOverlay(bool isHero, int id, double scale, ui::Node* parent) {
    if (!mCardTextOverlay) {
        constexpr double LARGEST_SMALL = .6;
        const bool isSmall = scale <= LARGEST_SMALL;
        mCardTextOverlay = ui::New<cCardNames>(scale, isSmall ? 22 : 28, isSmall ? 15 : 18);
        if (parent) parent->Add(mCardTextOverlay);
    }
    if (isHero) {
        const cHeroDef& hero = game().GetHeroDef(id);
        mCardTextOverlay->Show(hero.HeroName(), hero.Quorvan, mIsLimitedEdition);
    } else {
        const cCardDef& card = game().GetCardDef(id);
        mCardTextOverlay->Show(card.CardNameLocalized(), card.Quorvan, mIsLimitedEdition);
    }
}
