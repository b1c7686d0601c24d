// A battle for tests, in the words of the game, with tiny definitions made on the spot.
//
//     cBattleScene scene;                                  // side 0 is at its first main phase
//     scene.Define({.Id = 7, .Attack = 2, .Health = 3, .Abilities = {{FLYING, 1}}});
//     cCreatureInst& bird = scene.Put(7, {MINE, 1});
//     scene.Hand(MINE, {7});
//     EXPECT_TRUE(scene.Cast(7, cActionTarget::Slot({MINE, 2})));
//     scene.EndTurn();
//
// Nothing waits: each call returns when everything that it set off has happened.
#pragma once
#include "cDefDataMgr.h"
#include "cMersenneTwister.h"
#include "classes.h"
#include <gtest/gtest.h>

inline constexpr eTeam MINE = eTeam::T0, THEIRS = eTeam::T1;

struct cCardSketch {
    int Id;
    eCardType Kind = eCardType::CREATURE;
    int Cost = 1, Attack = 1, Health = 1;
    std::vector<std::pair<eAbilities, int>> Abilities = {};
    eQuorvans Quorvan = NONE;
    cSubtypes Subtypes = {};
    cParams Parameters = {};
    eRarities Rarity = eRarities::COMMON;
    bool Token = false;
    int TurnDuration = 3;                                    // of a world card
};

struct cSceneOptions {
    int Seed = 3;                                            // with which side 0 begins
    std::vector<int> Deck = std::vector<int>(30, 1);         // of both sides: card 1 is a plain creature
    std::array<cHeroDef, 2> Heroes = {};
    cBattleHost Host = {};
    bool IsLivePlay = false;
};

class cBattleScene {
public:
    static constexpr int HERO_HEALTH = 30;

    explicit cBattleScene(cSceneOptions options = {}) {
        cGlobals::GameData = &mDefinitions;
        Define({.Id = 1});
        for (int team = 0; team < 2; ++team) {
            auto hero = std::make_unique<cHeroDef>(options.Heroes[std::size_t(team)]);
            hero->DefId = team;
            if (!hero->Health) hero->Health = HERO_HEALTH;
            mDefinitions.AddHeroDef(std::move(hero));
        }
        mData = std::make_shared<cBattleData>(DeckOf(cBattleMgr::MY_TEAM, options.Deck), DeckOf(cBattleMgr::OPPONENT_TEAM, options.Deck));
        mData->StartSeed = options.Seed;
        mData->IsLivePlay = options.IsLivePlay;
        mBattle = cCardBattle::Start(mData, std::move(options.Host));
    }
    ~cBattleScene() {
        mBattle.reset();
        cGlobals::GameData = nullptr;
    }

    const cCardDef& Define(const cCardSketch& sketch) {
        std::unique_ptr<cCardDef> card;
        if (sketch.Kind == eCardType::CREATURE) {
            auto creature = std::make_unique<cCreatureCardDef>();
            creature->Attack = sketch.Attack;
            creature->Health = sketch.Health;
            for (auto [name, value] : sketch.Abilities) creature->Abilities[std::size_t(name)] = value;
            card = std::move(creature);
        } else if (sketch.Kind == eCardType::WORLD) {
            auto world = std::make_unique<cWorldCardDef>();
            world->TurnDuration = sketch.TurnDuration;
            card = std::move(world);
        } else if (sketch.Kind == eCardType::GEAR) {
            card = std::make_unique<cGearCardDef>();
        } else {
            card = std::make_unique<cSpellCardDef>();
        }
        card->DefId = sketch.Id;
        card->CardType = sketch.Kind;
        card->ManaCost = sketch.Cost;
        card->Quorvan = sketch.Quorvan;
        card->Subtypes = interned(sketch.Subtypes);
        card->Parameters = sketch.Parameters;
        card->Rarity = sketch.Rarity;
        card->Token = sketch.Token;
        const cCardDef& defined = *card;
        mDefinitions.AddCardDef(std::move(card));
        return defined;
    }

    // ---- the board
    cCardBattle& Battle() { return manager().CurrentBattle(); }
    cHeroInst& Hero(eTeam team) { return Battle().Hero(team); }
    cCreatureInst* At(cSlotPos at) { return Battle().Slot(at).Creature(); }
    cCreatureInst& Put(int card, cSlotPos at) {              // ready to attack
        manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = card, .At = at});
        At(at)->HasSummoningSickness = false;
        At(at)->TurnEntered = -1;
        return *At(at);
    }
    cCreatureInst& PutCorpse(int card, cSlotPos at) {
        manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = card, .At = at, .Alive = false});
        return *At(at);
    }
    cGearInst& Gear(int card, eTeam team) { return manager().Execute(cCommandGearCreate{.DefId = card, .Team = team, .RunEnterEffect = false}); }
    void World(int card, eTeam playedBy = MINE) { manager().Execute(cCommandBattleChangeRuneWord{card, playedBy}); }
    void Hand(eTeam team, std::initializer_list<int> cards) { Battle().Player(team).Hand = cards; }
    void Deck(eTeam team, std::initializer_list<int> cards) { Battle().Player(team).Deck = cards; }
    void Mana(eTeam team, int mana) { Hero(team).Mana = mana; }

    // ---- actions, of the side whose turn it is; each answers whether it succeeded
    bool Do(cActionPtr action) {
        Battle().AddBattleAction(action);
        Battle().DoActions();
        return action->SuccessfulAction;
    }
    bool Cast(int card, cActionTarget target = {}) {
        const auto& hand = Battle().CurrentPlayer().Hand;
        const auto index = std::find(hand.begin(), hand.end(), card) - hand.begin();
        return Do(std::make_shared<cCastCardBattleAction>(Side(), CastingTypeOf(card), int(index), target));
    }
    bool Use(int ability, cActionTarget target = {}) { return Do(std::make_shared<cHeroAbilityBattleAction>(Side(), ability, target)); }
    void EndTurn() { Do(std::make_shared<cEndTurnBattleAction>(Side())); }
    void Settle() { Battle().CheckState(); }
    eTeam Side() { return Battle().CurrentAttackingTeam; }

    std::string Text() { return Battle().toString(); }
    int DrawsSince(std::int32_t seed) {                      // random numbers used since the battle's seed was this
        int draws = 0;
        for (; seed != Battle().Progress.Seed; ++draws) seed = cMersenneTwister::BattleStep(seed);
        return draws;
    }

private:
    static cDeckDef DeckOf(eTeam team, const std::vector<int>& cards) {
        cDeckDef deck(std::string("deck"));
        deck.Deck = cards;
        deck.HeroId = int(team);
        return deck;
    }
    static cBattleAction::eCastingType CastingTypeOf(int card) {
        constexpr std::array casting{cBattleAction::CASTING_CREATURE, cBattleAction::CASTING_SPELL, cBattleAction::CASTING_GEAR, cBattleAction::CASTING_RUNE};
        return casting[std::size_t(cGlobals::GameData->GetCardDef(card).CardType)];
    }

    cDefDataMgr mDefinitions;
    std::shared_ptr<cBattleData> mData;
    std::shared_ptr<cCardBattle> mBattle;
};
