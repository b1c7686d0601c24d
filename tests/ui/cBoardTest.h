// A real battle of the campaign with all widgets of its board at their places, redrawn as the screen of a battle does it.
// Nothing waits; the player is at his first main phase.
#pragma once
#include "../battle/cQuickScreen.h"
#include "cBattleMgr.h"
#include "cGameTest.h"
#include "screens/battle/cmpCreatureSlots.h"
#include "screens/battle/cmpDiscardPile.h"
#include "screens/battle/cmpGearDisplay.h"
#include "screens/battle/cmpHandDisplay.h"
#include "screens/battle/cmpHeroAbilities.h"
#include "screens/battle/cmpHeroSlot.h"
#include "screens/battle/cmpTurnTimer.h"
#include "screens/battle/cmpWorldDisplay.h"

inline constexpr eTeam MINE = eTeam::T0, THEIRS = eTeam::T1;

class cBoardTest : public cGameTest, protected cQuickScreen {
protected:
    cBoardTest();
    ~cBoardTest() override;
    void UpdateDisplay() override;

    cCardBattle& Battle() { return *mBattle; }
    cCreatureInst& Put(int card, cSlotPos at);          // ready to attack
    void PutCorpse(int card, cSlotPos at);
    cGearInst& AddGear(int card, eTeam team);
    void Charge(int ability, int charges) { mBattle->Hero(MINE).GetAbility(ability).AsCharge()->Charges = charges; }
    void Hold(std::initializer_list<int> cards) { mBattle->Player(MINE).Hand = cards; }     // the newest last
    cmpCreatureSlot& Slot(cSlotPos at) { return *(at.Team == MINE ? Left : Right)->CreatureSlots()[std::size_t(at.Slot)]; }
    rdrHandCard& HandCard(int place) { return static_cast<rdrHandCard&>(*Hand->Find("hand_card_" + std::to_string(place))); }
    static bool Shows(const ui::Node& in, const std::string& text) { return FindText(in, text); }
    void TapWord(const ui::Node& in, const std::string& text);          // where it stands
    void Rest();                                        // until all has come to rest, the pointer too

    std::vector<eTeam> TappedHeroes;
    std::vector<cGearInst*> TappedGear;
    ui::Ref<cmpHeroSlot> Hero, Enemy;
    ui::Ref<cmpHeroAbilities> Abilities, EnemyAbilities;
    ui::Ref<cmpGearDisplay> Gear, EnemyGear;
    ui::Ref<cmpWorldDisplay> World;
    ui::Ref<cmpCreatureSlots> Left, Right;
    ui::Ref<cmpHandDisplay> Hand;
    ui::Ref<cmpDiscardPile> Discards, EnemyDiscards;
    ui::Ref<cmpTurnTimer> Timer;

private:
    template <class Widget> ui::Ref<Widget> Place(double x, double y, ui::Ref<Widget> widget) {
        widget->x = x, widget->y = y;
        return mScene->AddChildComponent(widget);
    }
    static const ui::Node* FindText(const ui::Node& in, const std::string& text);
    void Picture(double x, double y, const std::string& name);
    void BuildBoard();

    std::shared_ptr<cCardBattle> mBattle;
    ui::Ref<cKivoContainer> mScene;
};
