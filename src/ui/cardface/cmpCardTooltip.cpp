#include "cmpCardTooltip.h"
#include "cBattleMgr.h"
#include "cCreatureInst.h"
#include "cDefDataMgr.h"
#include "cardParts.h"

cmpCardTooltip::cmpCardTooltip(int cardDefId, bool isDynamic, eTeam owner, bool isFoil, bool isLimitedEdition, bool isFlipped)
    : mCardDefId(cardDefId), mIsLimitedEdition(isLimitedEdition) {
    const cCardDef& card = cGlobals::GameData->GetCardDef(cardDefId);
    constexpr double OVERLAP = 10;
    const bool hasTextLeft = isFlipped || (owner != eTeam::None && owner == cBattleMgr::OPPONENT_TEAM);
    auto frame = Add(cardPicture("tooltip_frame"));
    frame->y = HEIGHT - 2 - frame->Height();
    if (hasTextLeft) frame->scaleX = -1, frame->x = frame->Width();
    else frame->x = WIDTH - OVERLAP;
    mAbilityContainer = Add(ui::New<cKivoContainer>(WIDTH, HEIGHT));
    mAbilityContainer->x = hasTextLeft ? 0 : WIDTH - OVERLAP;

    auto layer = Add(ui::New<cKivoContainer>(WIDTH, HEIGHT));
    layer->x = hasTextLeft ? WIDTH - OVERLAP : 0;
    if (isDynamic) {
        mDynamicCard = layer->Add(ui::New<cmpDynamicCard>(true, owner, eCardScale::CARD_SCALE_FULLSIZE));
    } else {
        mCardImage = layer->Add(ui::New<ui::Picture>());
        ReloadStaticCard();
        layer->Add(ui::New<cCardNames>(1, 21, 18))->Show(card.CardNameLocalized(), card.Quorvan, isLimitedEdition);
    }
    if (isFoil) mFoilSwf = cGlobals::SwfCache->Show(*layer, "assets/swf/foil", 1, ui::Blend::Overlay);
    ShowText(card, nullptr);
}

void cmpCardTooltip::CleanUp() {
    SafeCleanUpSwf(mFoilSwf);
    cKivoComponent::CleanUp();
}

void cmpCardTooltip::ReloadStaticCard() {
    if (!mCardImage) return;
    mCardImage->image = cGlobals::CardCache->GetStaticCardScaled(mCardDefId, "", Bind([this](bool success) {
        if (success) mCardImage->image = cGlobals::CardCache->GetStaticCardScaled(mCardDefId, "", nullptr, true);
    }));
}

void cmpCardTooltip::UpdateCreatureSlotTooltip(const cCreatureInst& creature) {
    if (!mDynamicCard) return;
    mDynamicCard->UpdateWithCreatureInst(creature, true);
    ShowText(creature.CreatureDef, &creature);
}

void cmpCardTooltip::ShowText(const cCardDef&, const cCreatureInst*) {}
