/*
 * Gives a second group of spell cards their effects, from plain damage to stealing creatures and
 * emptying the board. A targeted spell is first asked through its CanTarget override and then run
 * through the matching Execute override, while an untargeted one goes straight to ExecuteSpell.
 * Many effects read a card id, a health or a slot and then change the very thing they read, so the
 * order of the steps matters. Lookups that can come back empty are tested before use, and the rest
 * of the effect is then skipped.
 */
#include "shapes.h"

namespace {

// Burns up to five cards of a discard pile. Each creature among its oldest cards takes a charge from the enemy hero.
RULE_CLASS(cSpellInst1055, cTargetedSpell<HERO>) {
    void ExecuteHeroTargetSpell(eTeam team) override {
        const auto& pile = Battle().Player(team).DiscardPile;
        // Caps the count at the size of the pile: 3 cards give 3, an empty pile gives 0 and
        // nothing is burnt. The template argument is needed because 5 and size() differ in type.
        const auto burnt = std::min<std::size_t>(5, pile.size());
        for (std::size_t i = 0; i < burnt; ++i)
            if (cardOf(pile[i]).CardType == eCardType::CREATURE) AddRandomCharge(-1, Enemy());
        // Comes after the loop, which still has to read the cards by their place in the pile. The
        // same count is used for both, so the cards that were looked at are the ones that go.
        BanishFromDiscardPile(int(burnt), team);
    }
};

// Takes two charges and 2 health. Needs a dragon or an ancient hero.
RULE_CLASS(cSpellInst1057, cUntargetedSpell) {
    bool Condition_CanPlayThisCard() const override { return Count(Own(), "dragon") > 0 || Battle().Hero(Own()).HeroDef->Quorvan == ANCIENT; }
    void ExecuteSpell() override {
        // Two single picks instead of one of two charges, so the loss may be spread over different
        // abilities.
        for (int i = 0; i < 2; ++i) AddRandomCharge(-1, Enemy());
        HitHero(2, MAGICAL, Enemy());
    }
};

// A wounded creature throws all the health that it could have at whoever stands opposite.
RULE_CLASS(cSpellInst1060, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos) const override { return true; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const cCreatureInst& creature = *LivingAt(at);
        // A creature with 2 of 5 health throws 5, not 2 and not the missing 3. An unhurt one may
        // be chosen, but then nothing happens.
        if (creature.MaxHealth() > creature.Health) HitSlots(creature.MaxHealth(), PHYSICAL, {OPPOSITE, at});
    }
};

RULE_CLASS(cSpellInst1062, cUntargetedSpell) {
    void ExecuteSpell() override {
        // The attack is given before the newcomers arrive, so it goes to the creatures that are
        // already there.
        Give({{ATTACKUP, 1}}, {TEAM, Own()});
        manager().Execute(cCommandSlotAddCreature{680, {TEAM, Own()}});
    }
};

// Everything in play goes back into the decks. A mystical hero has another turn afterwards.
RULE_CLASS(cSpellInst1065, cUntargetedSpell) {
    void ExecuteSpell() override {
        // The ids have to be read while the gear is still in play. Gear goes into the deck of the
        // side that has it now.
        for (eTeam team : {Own(), Enemy()})
            for (const cGearInst* gear : Battle().GearMgr.GetAllGearForTeam(team)) ShuffleIn(gear->DefId, team);
        // Keeps the gear out of the discard piles, as its cards are already in the decks and would
        // otherwise exist twice. Death effects are switched off, since the gear is put away and
        // not broken.
        manager().Execute(cCommandGearDestroy{.Team = eTeam::None, .InstId = -1, .AddToDiscardPile = false, .DestroyAll = true, .SelfDestroy = true, .RunDeathEffect = false});
        for (int i = 0; i < CREATURE_SLOTS; ++i)
            for (cSlotPos at : {cSlotPos{Enemy(), i}, cSlotPos{Own(), i}}) {
                const cCreatureInst* const creature = LivingAt(at);
                if (!creature) continue;
                // The id is read before the creature is removed, because the pointer must not be
                // used afterwards. The deck is that of the side the creature stands on, even if it
                // came from the other one.
                ShuffleIn(creature->DefId, at.Team);
                RemoveCreature(at);
            }
        if (Battle().Hero(Own()).HeroDef->Quorvan == MYSTICAL) manager().Execute(cCommandBattleAddExtraTurn{.Team = Own()});
    }
    static void ShuffleIn(int card, eTeam team) { manager().Execute(cCommandPlayerAddCardToDeck{card, team, POSITION_RANDOM}); }
};

// A fleeting copy of a small creature joins its caster.
RULE_CLASS(cSpellInst1067, cTargetedSpell<CREATURE, FRIENDLY>) {
    // A cost of 4 still passes. The free slot is asked for here because the copy needs somewhere
    // to stand.
    bool CanTargetCreature(cSlotPos at) const override { return StatAt(at, MANACOST) <= 4 && !EmptySlots(Own()).empty(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        const auto to = PickOne(EmptySlots(Own()));
        if (!to) return;
        manager().Execute(cCommandSlotCopyCreature{.Creature = *LivingAt(at), .At = *to, .RunEnterEffect = true, .InPlay = false, .Notify = true});
        Give({{DUST, 1}}, *to);
        // Read from the slot only now, after the enter effect and the DUST, and tested because the
        // copy may no longer be there.
        cCreatureInst* const copy = Battle().Slot(*to).Creature();
        if (!copy) return;
        copy->AddSubtype("token");
        copy->CalculateSummoningSickness();
    }
};

RULE_CLASS(cSpellInst1069, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        Draw(1, Own());
        Give({{SLOW, 1}}, at);
    }
};

// An own creature takes 1 attack from the one opposite. A mystical hero gains a mana.
RULE_CLASS(cSpellInst1070, cTargetedSpell<CREATURE, FRIENDLY>) {
    bool CanTargetCreature(cSlotPos at) const override { return at.Team == Own(); }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        cCreatureInst& creature = *LivingAt(at);
        // Needs a living creature opposite with at least 1 attack, so that there is something to
        // take. With 3 attack against 2 the pair ends at 4 against 1; against 0 both stay as they
        // are.
        if (cCreatureInst* opposed = LivingAt(creature.Opposed()); opposed && opposed->Attack() > 0) {
            GiveTo(*opposed, {{ATTACK, -1}});
            GiveTo(creature, {{ATTACK, 1}});
        }
        // Stands outside the test above, so the mana comes even when no attack was taken.
        if (Battle().Hero(at.Team).HeroDef->Quorvan == MYSTICAL) AddMana(1, at.Team);
    }
};

RULE_CLASS(cSpellInst1074, cUntargetedSpell) {
    void ExecuteSpell() override { for (int i = 0; i < 3; ++i) manager().Execute(cCommandGearCreate{1047, Own()}); }
};

// Every enemy forgets something, and every friend learns something.
RULE_CLASS(cSpellInst1076, cUntargetedSpell) {
    void ExecuteSpell() override {
        for (int i = 0; i < CREATURE_SLOTS; ++i) {
            const cSlotPos mine{Own(), i}, theirs{Enemy(), i};
            // Both sides are handled slot by slot, the enemy first. Slots without a living
            // creature are passed over.
            if (LivingAt(theirs)) manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = theirs, .Source = this});
            if (LivingAt(mine)) giveRandomKeyword(*this, mine);
        }
    }
};

RULE_CLASS(cSpellInst1078, cTargetedSpell<CREATURE, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        manager().Execute(cCommandCreatureRemoveAbilities{.Ability = NO_ABILITY, .Targets = at, .Source = this});
        if (Battle().Hero(Own()).HeroDef->Quorvan == ALCHEMY) Give({{POISONED, 1}}, at);
    }
};

// Borrows an enemy creature for its last attack.
RULE_CLASS(cSpellInst1080, cTargetedSpell<CREATURE, ENEMY>) {
    // The own slot of the same number has to be free to receive the creature. A cost of 6 still
    // passes.
    bool CanTargetCreature(cSlotPos at) const override { return IsEmpty({Own(), at.Slot}) && StatAt(at, MANACOST) <= 6; }
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        cCreatureInst* const taken = takeOver(at, Own());
        if (!taken) return;
        // Uses the creature's new place, since the slot that was aimed at is no longer its own.
        // HASTE is given before the sickness is worked out below, so that the calculation can take
        // it into account.
        Give({{HASTE, 1}, {IMMOBILE, 1}}, taken->Here());
        taken->DestroyAtEndOfTurn = true;
        if (taken->IsAlive) taken->CalculateSummoningSickness();
    }
};

RULE_CLASS(cSpellInst1083, cTargetedSpell<CREATUREORHERO, EITHER, ENEMY>) {
    void ExecuteCreatureTargetSpell(cSlotPos at) override {
        HitSlots(3, MAGICAL, at);
        HitHero(1, MAGICAL, Own());
    }
    void ExecuteHeroTargetSpell(eTeam team) override {
        HitHero(3, MAGICAL, team);
        HitHero(1, MAGICAL, Own());
    }
};

RULE_CLASS(cSpellInst1090, cUntargetedSpell) {
    void ExecuteSpell() override {
        // Clears the corpses first, so that their slots are free for the new creatures.
        removeCorpses(Own());
        manager().Execute(cCommandSlotAddCreature{1104, {TEAM, Own()}});
    }
};

// Destroys the healthiest of the enemy's big creatures.
RULE_CLASS(cSpellInst1093, cUntargetedSpell) {
    void ExecuteSpell() override {
        const cCreatureInst* chosen = nullptr;
        int best = 0;
        for (const cCreatureInst* enemy : Living(Enemy(), [](const cCreatureInst& each) { return each.ManaCost >= 4; })) {
            if (enemy->Health < best) continue;
            // With healths of 5, 7 and 7 the first 7 replaces the 5 outright, and the second takes
            // over when the number drawn is 0.5 or more. A number is drawn on a tie alone, so
            // reordering these tests changes how many random numbers the battle uses up.
            if (enemy->Health == best) {
                const double tie{manager().GetRandomNumber()};
                if (tie < 0.5) continue;
            }
            best = enemy->Health;
            chosen = enemy;
        }
        // Stays null when no enemy costs 4 or more, and the spell then does nothing.
        if (chosen) HitSlots(0, DESTROY, chosen->Here());
    }
};

RULE_CLASS(cSpellInst1096, cTargetedSpell<CREATURE, EITHER, FRIENDLY>) {
    // The caster's hero decides between 1 and 2, not the creature that is aimed at.
    void ExecuteCreatureTargetSpell(cSlotPos at) override { GiveTo(*LivingAt(at), {{REASSEMBLE, Battle().Hero(Own()).HeroDef->Quorvan == DARK ? 2 : 1}}); }
};

// One of the great creatures answers the call.
RULE_CLASS(cSpellInst1106, cTargetedSpell<CREATURE_SLOT, FRIENDLY>) {
    cSpellInst1106() { targetsEmptySlot = true; }
    bool CanTargetCreatureSlot(cSlotPos at) const override { return IsEmpty(at); }
    void ExecuteCreatureSlotTargetSpell(cSlotPos at) override {
        // Random can return its upper bound, hence the minus one to stay inside the list.
        const int called{Random(0, int(GREAT_CREATURES.size()) - 1)};
        manager().Execute(cCommandSlotAddCreature{GREAT_CREATURES[std::size_t(called)], at});
    }
    // Card ids. The array takes its length from the list and the draw uses that length, so an id
    // can be added or dropped here alone. An id listed twice would come up twice as often.
    static constexpr std::array GREAT_CREATURES{
        47, 48, 46, 64, 50, 49, 51, 65, 52, 53, 54, 66, 56, 57, 55, 67, 68, 58, 59, 60, 61, 63, 62, 69, 690, 691, 70, 693,
        540, 542, 539, 550, 541, 563, 562, 564, 565, 573, 654, 656, 655, 657, 665, 610, 608, 609, 611, 619, 671, 632, 642,
        633, 634, 631, 587, 585, 586, 596, 588, 672, 732, 734, 740, 735, 762, 228, 209, 229, 239, 227, 206, 226, 238, 218,
        197, 216, 235, 224, 203, 222, 237, 214, 213, 194, 234, 219, 221, 220, 236, 212, 232, 233, 705, 423, 427, 428, 532,
        322, 353, 240, 231, 215, 200, 225, 217, 223, 230, 524, 525, 378, 386, 377, 516, 376, 517, 375, 385, 518, 369, 370,
        382, 401, 373, 519, 374, 384, 520, 367, 368, 381, 351, 371, 521, 372, 383, 379, 380, 503, 490, 505, 387, 766, 673,
        767, 772, 777, 782, 787, 788, 792, 793, 797, 823, 824, 836, 838, 851, 852, 863, 865, 876, 878, 888, 891, 1000, 902,
        1002, 822, 1003, 904, 1004, 1005, 1009, 1011, 1012, 1013, 1014, 1016, 1017, 1019, 1020, 821, 862, 1025, 1026, 1029,
        1030, 1006, 1008, 1089, 850, 1056, 1053, 1054, 1059, 1066, 1073, 1071, 1075, 1082, 1081, 1084, 1091, 1169, 1171,
        1182, 1183, 1184, 1185, 1196, 1198, 1199, 1210, 1212, 1213, 1225, 1227, 1228, 1240, 1241, 1243, 1249, 1251, 1253,
        1254, 1255};
};

// Steals a spell from the enemy's deck, at the price of 2 health. It costs next to nothing this turn.
RULE_CLASS(cSpellInst1108, cUntargetedSpell) {
    void ExecuteSpell() override {
        auto& deck = Battle().Player(Enemy()).Deck;
        const auto places = placesOf(deck, [](const cCardDef& card) { return card.CardType == eCardType::SPELL; });
        // Leaves before the health is paid, so a deck without spells costs the caster nothing.
        if (places.empty()) return;
        // Takes the first spell in the order of the deck, without a draw. The deck is held by
        // reference, so the card really leaves it.
        const int stolen = takeFrom(deck, places.front());
        AddToHand(stolen, Own());
        HitHero(2, MAGICAL, Own());
        // The reduction equals the full cost of the card: a spell of 5 gets an Amount of -5. It
        // holds for one use and is tied to the stolen card's id.
        AddGlobalEffect(cGlobalEffectCostReducer(1, Own(), {.Amount = -cardOf(stolen).ManaCost, .Uses = 1, .CardId = stolen}));
    }
};

// A gift that goes back and forth.
RULE_CLASS(cSpellInst1110, cUntargetedSpell) {
    // The enemy receives a new card with the same id, so the one just cast has to vanish or the
    // gift would multiply.
    cSpellInst1110() { BanishWhenCast = true; }
    void ExecuteSpell() override {
        Refresh(Own());
        // A hand of 4 still gets the card. From 5 cards on the enemy gets the mana and the health
        // at once instead, and the exchange ends.
        if (Battle().Player(Enemy()).Hand.size() < 5) AddToHand(DefId, Enemy());
        else Refresh(Enemy());
    }
    void Refresh(eTeam team) {
        AddMana(2, team);
        HealHero(1, team);
    }
};

// Both heroes lose a little of everything.
RULE_CLASS(cSpellInst1112, cUntargetedSpell) {
    void ExecuteSpell() override {
        for (eTeam team : {Own(), Enemy()}) {
            AddMana(-1, team);
            // The loss is a negative heal and not a hit, so no damage type is involved.
            HealHero(-1, team);
            for (int i = 0; i < 2; ++i) AddRandomCharge(-1, team);
        }
    }
};

}
CLASS_TABLE(descent_spells_1055_1112)
