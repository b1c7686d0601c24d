#include "shapes.h"
#include "cDefDataMgr.h"
#include "eHeroStatistics.h"

using namespace eHeroStatistics;

namespace {

// Calls a small creature from the deck.
RULE_CLASS(cHeroAbilityNew_91, cEmptySlotAbility) {
    void UseAbilityCreatureSlotTarget(cSlotPos at) override {
        manager().Execute(cCommandPlayerPlayCreatureFromDeck{.At = at, .MaxMana = 2});
        NotifyAbilityUsed();
    }
};

// Makes all large creatures small and equal: from slot to slot, the own side first.
RULE_CLASS(cHeroAbilityNew_92, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        int turned = 0;
        for (int slot = 0; slot < CREATURE_SLOTS; ++slot)
            for (const cSlotPos at : {cSlotPos{Own(), slot}, cSlotPos{Enemy(), slot}}) {
                if (!LivingAt(at) || StatAt(at, MANACOST) < 3) continue;
                manager().Execute(cCommandCreatureTurnInto{.At = at, .CreatureDefId = 680});
                ++turned;
            }
        CountStat(HERO_SPECIFIC_1, turned);
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_93, cGivingAbility<ENEMY, cGift{SLOW}>) {};

// The enemy has to take a card back. It is banished from the hand, and comes on top of the deck all the same.
RULE_CLASS(cHeroAbilityNew_94, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        Draw(1, Own());
        if (!Battle().Player(Enemy()).Hand.empty()) {
            const int card = manager().Execute(cCommandPlayerDiscardCard{.HandIndex = -1, .Team = Enemy(), .Banish = true});
            manager().Execute(cCommandPlayerAddCardToDeck{.DefId = card, .Team = Enemy(), .Position = POSITION_TOP});
        }
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_95, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        manager().Execute(cCommandBattleAddExtraTurn{.GainCharges = false, .Team = Own()});
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_96, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        Draw(1, Own());
        Mill(2, Own());
        NotifyAbilityUsed();
    }
};

// Throws a card from the deck at a creature: the dearer, the harder.
RULE_CLASS(cHeroAbilityNew_97, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        const auto& discarded = Battle().Player(Own()).DiscardPile;
        if (!Mill(1, Own()).empty() && !discarded.empty()) {
            const int cost = cGlobals::GameData->GetCardDef(discarded.back()).ManaCost;
            HitSlots(cost, UNAVOIDABLE, at);
            CountStat(HERO_SPECIFIC_3, cost);
        }
        NotifyAbilityUsed();
    }
};

// Brings the newest creature of a discard pile to fight on its own side. Without an empty slot the card is lost.
RULE_CLASS(cHeroAbilityNew_98, cTargetedAbility<HERO>) {
    void UseAbilityHeroTarget(eTeam team) override {
        auto& discarded = Battle().Player(team).DiscardPile;
        const auto newest = std::find_if(discarded.rbegin(), discarded.rend(), [](int id) {
            const cCardDef& card = cGlobals::GameData->GetCardDef(id);
            return card.CardType == eCardType::CREATURE && card.ManaCost <= 7;
        });
        if (newest != discarded.rend()) {
            const int card = *newest;
            discarded.erase(std::next(newest).base());
            Summon(card, {Own(), -1}, true);
            if (team == Enemy()) CountStat(HERO_SPECIFIC_4);
        }
        NotifyAbilityUsed();
    }
};

// Brings a piece of gear.
template<int CardId> struct cGearMaker : cUntargetedAbility {
    void UseAbilityNoTarget() override {
        manager().Execute(cCommandGearCreate{.DefId = CardId, .Team = Own()});
        NotifyAbilityUsed();
    }
};
RULE_CLASS(cHeroAbilityNew_99, cGearMaker<1113>) {};
RULE_CLASS(cHeroAbilityNew_101, cGearMaker<1114>) {};

RULE_CLASS(cHeroAbilityNew_100, cEmptySlotAbility) {
    void UseAbilityCreatureSlotTarget(cSlotPos at) override {
        Summon(1260, at);
        NotifyAbilityUsed();
    }
};

// Lets an own creature hit wider, or breaks cheap enemy gear.
RULE_CLASS(cHeroAbilityNew_102, cTargetedAbility<CREATUREORGEAR>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
    bool CanTargetGear(const cGearInst& gear) const override { return gear.Team == Enemy() && gear.ManaCost <= 3; }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        Give({{SPLASH, 2}}, at);
        NotifyAbilityUsed();
    }
    void UseAbilityGearTarget(cGearInst& gear) override {
        DestroyGear(gear);
        CountStat(HERO_SPECIFIC_1);
        NotifyAbilityUsed();
    }
};

// Strengthens one of its creatures, or all of them when the card drawn is an ancient one.
RULE_CLASS(cHeroAbilityNew_103, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        const auto& deck = Battle().Player(Own()).Deck;
        const bool isAncient = !deck.empty() && cGlobals::GameData->GetCardDef(deck.back()).Quorvan == ANCIENT;
        Draw(1, Own());
        Give({{HEALTH, 1}, {ATTACKUP, 1}}, {isAncient ? TEAM : RANDOMFROMTEAM, Own()});
        if (isAncient) CountStat(HERO_SPECIFIC_3);
        NotifyAbilityUsed();
    }
};

// Breaks something, and delays the greatest trick of its hero.
RULE_CLASS(cHeroAbilityNew_104, cTargetedAbility<CREATUREORGEAR, EITHER, ENEMY>) {
    void UseAbilityCreatureTarget(cSlotPos at) override {
        HitSlots(3, PHYSICAL, at);
        AddCharges(-2, at.Team, 2);
        NotifyAbilityUsed();
    }
    void UseAbilityGearTarget(cGearInst& gear) override {
        manager().Execute(cCommandGearDestroy{.Team = gear.Team, .InstId = gear.InstId, .AddToDiscardPile = false});
        AddCharges(-2, gear.Team, 2);
        CountStat(HERO_SPECIFIC_1);
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_105, cUntargetedAbility) {
    void UseAbilityNoTarget() override {
        if (Count(Own(), setOf({ELEMENTAL})) > 0) {
            AddMana(2, Own());
            HitHero(1, MAGICAL, Own());
        } else {
            AddMana(1, Own());
        }
        NotifyAbilityUsed();
    }
};

RULE_CLASS(cHeroAbilityNew_106, cGivingAbility<ENEMY, cGift{DOOMED}>) {};

// Hurries an own fiery creature on, or borrows an enemy for one attack.
RULE_CLASS(cHeroAbilityNew_107, cTargetedAbility<CREATURE, EITHER, ENEMY>) {
    bool CanTargetCreature(cSlotPos at) const override {
        return at.Team == Own() ? LivingAt(at)->Quorvan == ELEMENTAL : IsEmpty({Own(), at.Slot});
    }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        if (at.Team == Own()) Give({{HASTE, 1}}, at);
        else if (cCreatureInst* borrowed = takeOver(at, Own())) Hurry(*borrowed);
        NotifyAbilityUsed();
    }
private:
    void Hurry(cCreatureInst& borrowed) {
        Give({{HASTE, 1}}, borrowed.Here());
        borrowed.ReturnAtEndOfTurn = borrowed.SlotNum;
        if (borrowed.IsAlive) borrowed.CalculateSummoningSickness();
        if (borrowed.Attack() >= 7) CountStat(HERO_SPECIFIC_5);
    }
};

// Makes two creatures that face each other fight at once. They flash, so the ability does not.
RULE_CLASS(cHeroAbilityNew_108, cTargetedAbility<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own() && LivingAt({Enemy(), at.Slot}); }
    void UseAbilityCreatureTarget(cSlotPos at) override {
        cCreatureInst& own = *LivingAt(at);
        const int attack = own.Attack(), counterAttack = StatAt(own.Opposed(), ATTACK);
        cCreatureInst& enemy = *Battle().Slot(own.Opposed()).Creature();
        Strike(own, attack);
        Strike(enemy, counterAttack);
        manager().Execute(cCommandCreatureCheckKilledCreature{.Instigator = own, .Target = enemy});
        own.NotifyUsedTurnEffect();
    }
private:
    static void Strike(const cCreatureInst& striker, int attack) {
        manager().Execute(cCommandSlotDamageTarget{.Source = &striker, .Amount = attack, .DamageType = PHYSICAL, .Targets = striker.Opposed()});
    }
};

}
CLASS_TABLE(hero_abilities_91_108)
