#include "battlePlayer.h"
#include "cBattleMgr.h"
#include "cCardBattle.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "frame/cSceneMgr.h"
#include "screens/battle/cmpCreatureSlots.h"

static constexpr eTeam MINE = eTeam::T0;

template<class Widget> static Widget* find(ui::Node& below) {
    if (auto* found = dynamic_cast<Widget*>(&below)) return found;
    for (const auto& child : below.Children())
        if (Widget* found = find<Widget>(*child)) return found;
    return nullptr;
}

static bool isMyTurn(const cCardBattle& battle) {
    return !battle.GameOver && battle.CurrentPhase == ePhase::Main && battle.CurrentAttackingTeam == MINE;
}

static void playCard(cPilot& pilot, cCardBattle& battle, std::size_t index) {
    cPlayer& me = battle.Player(MINE);
    const cCardDef& card = cGlobals::GameData->GetCardDef(me.Hand[index]);
    if (cGlobals::BattleManager->GetModifiedCardCost(card, MINE) > battle.Hero(MINE).Mana) return;
    const std::string face = "hand_card_" + std::to_string(me.Hand.size() - 1 - index);
    pilot.Tap(face);
    auto& slots = *find<cmpCreatureSlots>(*ui::App::Current().stage);
    for (const auto& slot : battle.CreatureSlotMgr.GetTeamSlots(MINE))
        if (card.CardType == eCardType::CREATURE && me.SelectedCard && !slot.Creature()) {
            pilot.Tap(*slots.CreatureSlots()[std::size_t(slot.At.Slot)]);
            break;
        }
    if (me.SelectedCard) pilot.Tap(face);               // it could not be played: it goes back to the hand
    pilot.Step(.3);
}

void playBattle(cPilot& pilot, const std::function<void(int turn)>& afterTurn) {
    constexpr int MOST_TURNS = 100;
    constexpr double LONGEST_TURN = 120;
    cCardBattle& battle = cGlobals::BattleManager->OriginalBattle();
    const auto isOver = [] { return cSceneMgr::GetInstance().CurrentScene()->ClassName() != "sceneBattle"; };
    pilot.Step(2);
    pilot.Tap(ui::Point{500, 400});                     // the coin
    for (int turn = 1; turn < MOST_TURNS; ++turn) {
        pilot.Wait("turn of mine", LONGEST_TURN, [&] { return battle.GameOver || isMyTurn(battle) || isOver(); });
        if (battle.GameOver || isOver()) return;
        for (std::size_t i = battle.Player(MINE).Hand.size(); i-- > 0 && isMyTurn(battle);)
            if (i < battle.Player(MINE).Hand.size()) playCard(pilot, battle, i);
        afterTurn(turn);
        if (isMyTurn(battle)) pilot.Tap("battle_button");
    }
    throw cGameError("The battle does not end");
}
