// The battle engine and the computer opponent. Run it in the build folder, on one core.
#include "ai/cPlayerAI.h"
#include "cDefDataMgr.h"
#include "classes.h"
#include "content.h"
#include <benchmark/benchmark.h>

namespace {

constexpr eTeam MINE = eTeam::T0;

const std::vector<cDeckDef>& decks() {
    static const std::vector<cDeckDef> all = [] {
        loadContent("site");
        return allDecks();
    }();
    return all;
}

// A full board in the middle of a battle: six creatures with buffs, six pieces of gear, a world card.
void fillBoard() {
    constexpr std::array creatures{188, 197, 2, 240, 4, 231}, gear{73, 80, 86, 160, 1181, 84};
    cCardBattle& battle = manager().CurrentBattle();
    for (int i = 0; i < 6; ++i) {
        const cSlotPos at{eTeam(i / 3), i % 3};
        manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = creatures[std::size_t(i)], .At = at});
        for (const cAbilityBuffInst& buff : {cAbilityBuffInst{ATTACKUP, 1}, cAbilityBuffInst{HEALTH, 2}, cAbilityBuffInst{ARMOR, 1, 3}})
            battle.Slot(at).Creature()->AddBuff(buff);
        if (cGlobals::GameData->GetCardDef(gear[std::size_t(i)]).CardType == eCardType::GEAR)
            manager().Execute(cCommandGearCreate{.DefId = gear[std::size_t(i)], .Team = at.Team, .RunEnterEffect = false});
    }
    manager().Execute(cCommandBattleChangeRuneWord{146, MINE});
    battle.CheckState();
}

struct cFullBoard {
    std::shared_ptr<cCardBattle> Battle = cCardBattle::Start(battleBetween(decks()[0], decks()[1], 1));
    cFullBoard() { fillBoard(); }
};

void Clone(benchmark::State& state) {
    const cFullBoard board;
    for (auto _ : state) manager().SetBattle(manager().CloneCurrentBattle());
}
BENCHMARK(Clone);

void StateCheck(benchmark::State& state) {
    const cFullBoard board;
    manager().CloneCurrentBattle();                          // the original one also keeps statistics for the screen
    for (auto _ : state) manager().CurrentBattle().CheckState();
    manager().ResetBattleToOriginal();
}
BENCHMARK(StateCheck);

// A spell on a clone, and back: what the computer opponent does all the time.
void TrialMove(benchmark::State& state) {
    const cFullBoard board;
    const cCardDef& spell = cGlobals::GameData->GetCardDef(132);
    const eTeam team = board.Battle->CurrentAttackingTeam;
    board.Battle->Player(team).Hand = {132};
    board.Battle->Hero(team).Mana = 50;
    for (auto _ : state) {
        cCardBattle& before = manager().CloneCurrentBattle();
        cCardBattle& clone = manager().CurrentBattle();
        cPlayer& player = clone.CurrentPlayer();
        player.SelectCard(spell, 0);
        if (!player.CastCreatureTargetSpell(clone.Slot({otherTeam(team), 1}))) state.SkipWithError("The spell was not cast");
        clone.CheckState();
        manager().SetBattle(before);
    }
}
BENCHMARK(TrialMove);

// A thousand turns with five cards in hand, 8 mana and an ability ready, each on another board.
void ComputerTurn(benchmark::State& state) {
    decks();
    std::vector<double> milliseconds;
    for (auto _ : state) {
        for (int seed = 1; seed <= 1000; ++seed) {
            std::minstd_rand chance{unsigned(seed)};
            const auto battle = cCardBattle::Start(battleBetween(randomDeck(chance), randomDeck(chance), seed));
            cPlayer& player = battle->CurrentPlayer();
            for (eTeam team : TEAMS)
                for (int i = 0; i < CREATURE_SLOTS; ++i)
                    if (chance() % 2) manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = {team, i}, .RunEnterEffect = false});
            while (player.Hand.size() < 5) player.DrawCard();
            player.Hero().Mana = 8;
            if (cHeroAbilityCharge* ability = player.Hero().GetAbility(0).AsCharge()) ability->Charges = ability->MaxCharges;
            cPlayerAI computer(*battle);
            const auto started = std::chrono::steady_clock::now();
            computer.CalculateTurn([] {});
            milliseconds.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - started).count());
        }
    }
    std::ranges::sort(milliseconds);
    state.counters["median_ms"] = milliseconds[milliseconds.size() / 2];
    state.counters["worst_ms"] = milliseconds.back();
}
BENCHMARK(ComputerTurn)->Iterations(1)->Unit(benchmark::kSecond);

// Forty creatures without rules on each side. Both play what they can afford and end their turn.
void PlainBattle(benchmark::State& state) {
    cDeckDef deck = decks()[0];
    deck.Deck.clear();
    for (const auto& [id, card] : cGlobals::GameData->CardDefs())
        if (card->CardType == eCardType::CREATURE && card->Description.empty() && deck.Deck.size() < 40) deck.Deck.push_back(id);
    for (int i = 0; deck.Deck.size() < 40; ++i) deck.Deck.push_back(deck.Deck[std::size_t(i)]);
    int seed = 0;
    for (auto _ : state) {
        const auto battle = cCardBattle::Start(battleBetween(deck, deck, ++seed));
        for (eTeam team : TEAMS) battle->Hero(team).Health = 30;
        const auto act = [&](auto action) {
            auto queued = std::make_shared<decltype(action)>(std::move(action));
            battle->AddBattleAction(queued);
            battle->DoActions();
        };
        while (!battle->GameOver) {
            const eTeam team = battle->CurrentAttackingTeam;
            for (int i = 0; i < CREATURE_SLOTS; ++i) {
                if (battle->Slot({team, i}).Creature()) continue;
                const auto& hand = battle->Player(team).Hand;
                const auto card = std::ranges::find_if(hand, [&](int id) { return manager().GetModifiedCardCost(cGlobals::GameData->GetCardDef(id), team) <= battle->Hero(team).Mana; });
                if (card == hand.end()) break;
                act(cCastCardBattleAction(team, cBattleAction::CASTING_CREATURE, int(card - hand.begin()), cActionTarget::Slot({team, i})));
            }
            if (!battle->GameOver) act(cEndTurnBattleAction(team));
        }
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(PlainBattle);

} // namespace
