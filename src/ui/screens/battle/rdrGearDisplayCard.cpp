#include "rdrGearDisplayCard.h"
#include "cBattleMgr.h"
#include "cEffect.h"
#include "cardface/cmpCardTooltip.h"

static constexpr cEffectDef TURN_ACTION{effects::CARD_ACTS, &cPerformanceConfig::BattleGearTurnActionSwfEnabled, 1};
static constexpr double TINY = int(eCardScale::CARD_SCALE_TINY) / 100.;

rdrGearDisplayCard::rdrGearDisplayCard(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    placeCardTooltip(*this, Row().Team == cBattleMgr::MY_TEAM ? eKivoHAlign::RIGHT : eKivoHAlign::LEFT);
    SetCustomMouseOverCB([this](cComponentData&) { ShowTooltipOfGear(); });
}

rdrGearDisplayCard::~rdrGearDisplayCard() = default;

void rdrGearDisplayCard::CleanUp() {
    mTurnActionEffect.Stop();
    mCard = nullptr;
    rdrKivoBase::CleanUp();
}

void rdrGearDisplayCard::Redraw() {
    if (CleanedUp()) return;
    SetTooltip(nullptr);
    if (cGearInst* gear = GearInst()) return ShowGear(*gear);
    mTurnActionEffect.Stop();
    if (!mCard) return;
    mCard->visible = false;
    mCard->filters.clear();
    mCard->UpdateCardHighlighted(false);
}

void rdrGearDisplayCard::ShowGear(cGearInst& gear) {
    if (!mCard) {
        mCard = Add(ui::New<cmpDynamicCard>(true, Row().Team, eCardScale::CARD_SCALE_TINY));
        mCard->SetCustomClickCB([this](cComponentData&) { mMouseClickRendererCB(*ComponentData); });
    }
    if (mCard->CachedGearInstString != gear.toString()) mCard->UpdateCard(gear.GearDef, {.Gear = &gear});
    mCard->visible = true;
    constexpr ui::Filter CYAN{.kind = ui::Filter::Recolour, .matrix{1, 0, 0, 0, 0, 0, 1, 0, 0, 75 / 255.f, 0, 0, 1, 0, 75 / 255.f, 0, 0, 0, 1, 0}};
    mCard->filters.assign(Row().TargetHighlighted, CYAN);
    mCard->UpdateCardHighlighted(Row().TargetHighlighted);
    if (std::exchange(gear.UsedTurnEffect, false) && !mTurnActionEffect.IsPlaying())
        mTurnActionEffect.Play(*mCard, TURN_ACTION, {.Scale = TINY});
}

void rdrGearDisplayCard::ShowTooltipOfGear() {
    const cGearInst* gear = GearInst();
    if (!gear) return;
    if (Tooltip()) return static_cast<cmpCardTooltip&>(*Tooltip()).ReloadStaticCard();
    const cCardBattle& battle = manager().CurrentBattle();
    const eTeam team = Row().Team;
    SetTooltip(ui::New<cmpCardTooltip>(gear->DefId, false, team, battle.IsCardFoil(gear->DefId, team), battle.IsCardLimitedEdition(gear->DefId, team)));
}
