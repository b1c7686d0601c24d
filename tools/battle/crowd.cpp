#include "crowd.h"
#include "ai/cRandomPlayer.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "content.h"
#include <iostream>

namespace {

constexpr int LONGEST_BATTLE = 60;                       // turns of each side: nobody tries to win

// What these remember is lost in a clone, by the rules: the computer opponent forgets it too. The last one calls others.
constexpr std::array FORGETFUL{43, 52, 394, 399, 770, 1106};

// Clones forget in which turns a hero gains no charges, and so what this ability has done.
bool isForgetful(int hero) {
    const auto& abilities = cGlobals::GameData->GetHeroDef(hero).AbilityClass;
    return std::ranges::find(abilities, "cHeroAbilityNew_95") != abilities.end();
}

class cCrowdBattle {
public:
    explicit cCrowdBattle(int seed) : mChance(unsigned(seed)), mPlayer(unsigned(seed)) {
        const cDeckDef mine = DrawDeck(), theirs = DrawDeck();
        mBattle = cCardBattle::Start(battleBetween(mine, theirs, seed));
    }
    int Play() {                                         // the number of actions
        while (!mBattle->GameOver && mBattle->CurrentTurnNumber < LONGEST_BATTLE) {
            const double turn = mBattle->CurrentTurnNumber;
            for (int i = Upto(6); i > 0 && !mBattle->GameOver && mBattle->CurrentTurnNumber == turn; --i) {
                if (Upto(7) == 0) TryNonsense();
                Do(*mBattle, mPlayer.Next(*mBattle));
            }
            if (!mBattle->GameOver && mBattle->CurrentTurnNumber == turn) PlayRestOfTurnTwice();
        }
        return mActions;
    }

private:
    cDeckDef DrawDeck() {
        cDeckDef deck = randomDeck(mChance);
        while (isForgetful(deck.HeroId)) deck = randomDeck(mChance);
        std::erase_if(deck.Deck, [](int card) { return std::ranges::find(FORGETFUL, card) != FORGETFUL.end(); });
        return deck;
    }
    int Upto(int most) { return std::uniform_int_distribution(0, most)(mChance); }
    void Do(cCardBattle& battle, const cActionPtr& action) {
        ++mActions;
        battle.AddBattleAction(action);
        battle.DoActions();
    }
    static std::string StateOf(const cCardBattle& battle) { return battle.toString() + " " + std::to_string(battle.Progress.Seed); }

    void TryNonsense() {
        const std::string before = StateOf(*mBattle);
        const cActionPtr action = mPlayer.NextImpossible(*mBattle);
        Do(*mBattle, action);
        if (!action->SuccessfulAction && StateOf(*mBattle) != before) throw cGameError("An impossible action changed the battle: " + action->ToLogString());
    }

    void PlayRestOfTurnTwice() {
        std::vector<cActionPtr> actions;
        std::vector<std::string> states;
        manager().CloneCurrentBattle();
        cCardBattle& clone = manager().CurrentBattle();
        while (true) {
            const cActionPtr action = mPlayer.Next(clone);
            if (action->Type == cBattleAction::END_TURN) break;
            actions.push_back(std::make_shared<cBattleAction>(*action));
            Do(clone, action);
            states.push_back(StateOf(clone));
            if (clone.GameOver) break;
        }
        manager().ResetBattleToOriginal();
        for (std::size_t i = 0; i < actions.size(); ++i) {
            Do(*mBattle, actions[i]);
            if (StateOf(*mBattle) != states[i])
                throw cGameError("After " + actions[i]->ToLogString() + " the clone was\n" + states[i] + "\nand the battle is\n" + StateOf(*mBattle));
        }
        if (!mBattle->GameOver) Do(*mBattle, std::make_shared<cEndTurnBattleAction>(mBattle->CurrentAttackingTeam));
    }

    std::minstd_rand mChance;
    cRandomPlayer mPlayer;
    std::shared_ptr<cCardBattle> mBattle;
    int mActions = 0;
};

} // namespace

void playCrowd(int firstSeed, int games) {
    int actions = 0;
    for (int seed = firstSeed; seed < firstSeed + games; ++seed) {
        try {
            actions += cCrowdBattle(seed).Play();
        } catch (const std::exception& error) {
            throw cGameError("Battle " + std::to_string(seed) + " of the crowd: " + error.what());
        }
    }
    std::cout << games << " battles and " << actions << " actions, and every clone foresaw its turn\n";
}
