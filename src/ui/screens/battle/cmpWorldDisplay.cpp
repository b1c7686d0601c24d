#include "cmpWorldDisplay.h"
#include "cBattleMgr.h"
#include "cEffect.h"
#include "cardface/cmpStaticCard.h"
#include "frame/cBoxLabel.h"

static constexpr cEffectDef IDLE{"assets/swf/runeWord_idle", &cPerformanceConfig::BattleRuneWordSwfEnabled};
static constexpr cEffectDef USE{"assets/swf/runeWord_use", &cPerformanceConfig::BattleRuneWordUsedSwfEnabled, .7};

cmpWorldDisplay::cmpWorldDisplay(const cCardBattle& battle) : cBattleWidget(CMP_WIDTH, CMP_HEIGHT), mBattle(battle) {
    constexpr double CARD_WIDTH = 256, CARD_HEIGHT = 358, FONT_SIZE = 36;
    mArea = mUiFactory.CreateRectangle(0, 0, CMP_WIDTH, CMP_HEIGHT, {.fillAlpha = 0, .outlineThickness = 0});
    mArea->AllowMouseOverVisualChanges = false;
    mArea->SetCustomMouseOverCB([this](cComponentData&) { ShowTooltipOfWorld(); });
    mArea->ForceTooltipPosition((cConstants::GAME_WIDTH - CARD_WIDTH) / 2, cConstants::GAME_HEIGHT - CARD_HEIGHT);
    mTurnsLabel = addText(*this, {0, 0, CMP_WIDTH, CMP_HEIGHT}, cQuorvansUiConstants::LabelStyleHeaderKelmScot, FONT_SIZE);
}

void cmpWorldDisplay::CleanUp() {
    mIdleEffect.Stop();
    mUseEffect.Stop();
    cBattleWidget::CleanUp();
}

void cmpWorldDisplay::UpdateDisplay() {
    if (CleanedUp()) return;
    mArea->SetTooltip(nullptr);                // the next one is of the card now in play
    cWorldInst* world = mBattle.World();
    if (!world) {
        mTurnsLabel->SetText("");
        mIdleEffect.Stop();
        mUseEffect.Stop();
        return;
    }
    if (const std::string turns = std::to_string(world->TurnsLeft); turns != mTurnsLabel->Text()) {
        mTurnsLabel->SetText(turns);
        mTurnsLabel->Pop();
    }
    if (!mIdleEffect.IsPlaying()) mIdleEffect.Play(*mArea, IDLE);
    if (std::exchange(world->UsedTurnEffect, false) && !mUseEffect.IsPlaying()) mUseEffect.Play(*mArea, USE);
}

void cmpWorldDisplay::ShowTooltipOfWorld() {
    const cWorldInst* world = mBattle.World();
    if (!world) return mArea->SetTooltip(nullptr);
    if (auto& tooltip = mArea->Tooltip()) return static_cast<cmpStaticCard&>(*tooltip).ReloadImage();
    mArea->SetTooltip(ui::New<cmpStaticCard>(world->WorldDef.DefId, eCardScale::CARD_SCALE_FULLSIZE));
}
