// A screen that shows nothing and lets nobody wait.
#pragma once
#include "iBattleScreen.h"

struct cQuickScreen : iBattleScreen {
    void UpdateDisplay() override {}
    void ShowCoinToss(eTeam, bool, cCallback closed) override { closed(); }
    void ShowTurnEffect(eTeam, cCallback done) override { done(); }
    void ShowHeroEntrance(eTeam) override {}
    void ShowThinking(bool) override {}
    void ShowAIAction(const cAIAction&, cCallback done) override { done(); }
    void WaitForCreatureOnAttack(cSlotPos, cCallback next) override { next(); }
    void PrepareCreatureAttack(cSlotPos, cCallback next) override { next(); }
    void CompleteCreatureAttack(cSlotPos) override {}
    void DeselectCreatureSlots() override {}
    void PlayBattleSound(eBattleSound, eQuorvans) override {}
    void DisableUi() override {}
    void EnableUi() override {}
    void ForfeitLivePlay() override {}
    void FinishBattleLivePlay() override {}
    void UpdateTurnTimeLivePlay(int) override {}
};
