// What a battle asks of the screen that shows it. Without one every wait ends at once.
//
// A callback runs once, in a later frame or at once; after the battle has ended its life it does nothing.
#pragma once
#include "names.h"
#include <functional>

struct cCardDef;
struct cHeroAbility;
using cCallback = std::function<void()>;

struct cAIAction {                                       // what the other side has just played
    const cCardDef* CardDef = nullptr;
    const cHeroAbility* HeroAbility = nullptr;
};

enum class eBattleSound : std::uint8_t {                 // the first two differ by faction, PHYSICAL_DAMAGE picks one of several
    PLAY_CREATURE, PLAY_SPELL, PLAY_GEAR, PLAY_RUNE_WORD, PHYSICAL_DAMAGE, MAGICAL_DAMAGE, CREATURE_DEATH
};

class iBattleScreen {
public:
    virtual ~iBattleScreen() = default;
    virtual void UpdateDisplay() = 0;                    // finds GameOver set when the battle has ended
    virtual void ShowCoinToss(eTeam starting, bool livePlay, cCallback closed) = 0;
    virtual void ShowTurnEffect(eTeam team, cCallback done) = 0;
    virtual void ShowHeroEntrance(eTeam team) = 0;
    virtual void ShowThinking(bool on) = 0;              // on the portrait of the computer's hero
    virtual void ShowAIAction(const cAIAction& action, cCallback done) = 0;
    virtual void WaitForCreatureOnAttack(cSlotPos at, cCallback next) = 0;              // for 0.25 seconds
    virtual void PrepareCreatureAttack(cSlotPos at, cCallback next) = 0;                // slides the card forward
    virtual void CompleteCreatureAttack(cSlotPos at) = 0;                               // and back
    virtual void DeselectCreatureSlots() = 0;
    virtual void PlayBattleSound(eBattleSound sound, eQuorvans quorvan = NONE) = 0;

    // Passed on from the client of a live battle.
    virtual void DisableUi() = 0;
    virtual void EnableUi() = 0;
    virtual void ForfeitLivePlay() = 0;
    virtual void FinishBattleLivePlay() = 0;
    virtual void UpdateTurnTimeLivePlay(int seconds) = 0;       // -1 hides the clock
};
