// How a side selects a card or an ability, tests it, pays for it and lets it act.
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "commands/flow.h"
#include "commands/gear.h"
#include "commands/queries.h"
#include "commands/slots.h"
#include "eHeroStatistics.h"

namespace {

void countPlayed(eTeam team, std::string_view prefix, const cCardDef& card) {
    const cCardBattle& battle = manager().CurrentBattle();
    if (battle.Stats()) battle.CountHeroStat(team, std::string(prefix) + std::string(textOf(card.Quorvan)));
}

} // namespace

// ------------------------------------------------------------------ selection
void cPlayer::SelectCard(const cCardDef& card, int handIndex) {
    DeSelectCardAndAbility();
    SelectedCard = &card;
    SelectedCardHandIndex = handIndex;
    if (card.CardType == eCardType::SPELL) SelectedSpellInst = cSpellInst::GetSpecificSpellInst(card, Team);
}

void cPlayer::SelectHeroAbility(int index) {
    const cHeroAbility& ability = Hero().GetAbility(index);
    if (!manager().Condition_CanHeroAbilityBeUsed(ability) || !ability.IsReadyToUse()) return;
    DeSelectCard();
    SelectedHeroAbility = index;
}

void cPlayer::DeSelectCard() {
    SelectedCard = nullptr;
    SelectedCardHandIndex = -1;
    SelectedSpellInst = nullptr;
    mIsInCastMode = false;
}

void cPlayer::DeSelectCardAndAbility() {
    DeSelectCard();
    SelectedHeroAbility = -1;
}

// ------------------------------------------------------------------ testing and paying
bool cPlayer::CanCastSelectedCard() const {
    const cCardBattle& battle = manager().CurrentBattle();
    const eTeam current = battle.CurrentAttackingTeam;
    const auto refuse = [&](const auto&... why) {
        battle.Log(cQuorvansLog::FILTER_SYSTEM, why...);
        return false;
    };
    if (current != Team) return refuse("Team ", current, " tried to play a card when it wasn't their turn.");
    if (!SelectedCard) return refuse("Team ", current, " did not have a card selected to play in the clicked slot.");
    if (!manager().Execute(cCommandCanPlayLegendary{*SelectedCard, Team})) return false;
    if (const int cost = manager().GetModifiedCardCost(*SelectedCard, Team); cost > Hero().Mana)
        return refuse("Team ", current, " did not have ", cost, "mana to play card ", SelectedCard->DefId, ".");
    if (SelectedCard->CardType == eCardType::SPELL && (!SelectedSpellInst || SelectedSpellInst->DefId != SelectedCard->DefId))
        return refuse("Team ", Team, " does not have the spell ", SelectedCard->DefId, " selected properly.");
    return manager().Execute(cCommandCanPlayCard{*SelectedCard, Team});
}

void cPlayer::PayAndRemoveSelectedCard() {
    cCardBattle& battle = manager().CurrentBattle();
    const cCardDef& card = *SelectedCard;
    const int cost = manager().GetModifiedCardCost(card, Team);
    ++StatCardsCastThisTurn;
    if (IsOriginal) battle.QueueBattleTip("CARD_PLAYED_" + std::string(textOf(card.CardType)));
    battle.CountPlayerStat(Team, "CARDS_PLAYED");
    if (Hero().DefId == 20 && card.ManaCost - cost >= 4) battle.CountHeroStat(Team, eHeroStatistics::HERO_SPECIFIC_5);
    battle.CardPlayedCB(Team, card);
    battle.ManaUsedCB(Team, cost);
    Hero().UseMana(cost);

    if (SelectedCardHandIndex >= 0 && std::size_t(SelectedCardHandIndex) < Hand.size()) Hand.erase(Hand.begin() + SelectedCardHandIndex);
    SelectedCard = nullptr;
    SelectedCardHandIndex = -1;
    SelectedSpellInst = nullptr;

    CardsPlayedThisTurn.push_back(&card);
    const auto isBanished = [&] {
        const cSpellInst* const spell = cSpellInst::GetSpecificSpellInst(card, Team);
        return spell && spell->BanishWhenCast;
    };
    if (card.CardType == eCardType::WORLD || (card.CardType == eCardType::SPELL && !isBanished())) DiscardPile.push_back(card.DefId);
    if (IsOriginal) StatPlayedCards.push_back(card.DefId);

    manager().Notify_PlayerPlayedCard(card, Team);
    const auto ofItsFaction = std::count_if(CardsPlayedThisTurn.begin(), CardsPlayedThisTurn.end(),
                                            [&](const cCardDef* played) { return played->Quorvan == card.Quorvan; });
    manager().Notify_PlayerPlayedNumCardsFromQuorvan(Team, int(ofItsFaction), card);
}

// ------------------------------------------------------------------ creatures, gear and worlds
bool cPlayer::CastCreatureCard(cCreatureSlotInst& slot, bool checkOnly) {
    if (!SelectedCard || SelectedCard->CardType != eCardType::CREATURE) return false;
    cCardBattle& battle = manager().CurrentBattle();
    const auto& card = static_cast<const cCreatureCardDef&>(*SelectedCard);
    if (!isOpenFor(card, slot) || !CanCastSelectedCard()) return false;
    if (slot.At.Team != battle.CurrentAttackingTeam) {
        battle.Log(cQuorvansLog::FILTER_SYSTEM, "It is not Team ", battle.CurrentAttackingTeam, "'s turn.");
        return false;
    }
    if (checkOnly) return true;

    battle.PlaySound(eBattleSound::PLAY_CREATURE, card.Quorvan);
    countPlayed(Team, "CREATURES_PLAYED_", card);
    PayAndRemoveSelectedCard();
    cCreatureInst& creature = cCreatureInst::GetSpecificCreatureInst(card, slot.At);
    if (slot.HasCorpse()) manager().Execute(cCommandSlotCorpseDestroy{slot.At});
    slot.SetCreature(&creature);
    creature.TurnEntered = battle.CurrentTurnNumber;
    if (manager().Condition_CanEnterEffectsHappen(card, Team)) creature.Effect_ThisEnter();
    creature.CalculateSummoningSickness();
    manager().Notify_CreatureEntered(slot.At);
    return true;
}

bool cPlayer::CastGearCard() {
    if (!SelectedCard || SelectedCard->CardType != eCardType::GEAR || !CanCastSelectedCard()) return false;
    const cCardDef& card = *SelectedCard;
    cCardBattle& battle = manager().CurrentBattle();
    battle.PlaySound(eBattleSound::PLAY_GEAR);
    countPlayed(Team, "GEAR_PLAYED_", card);
    PayAndRemoveSelectedCard();
    manager().Execute(cCommandGearCreate{card.DefId, Team});
    return true;
}

bool cPlayer::CastWorldCard() {
    if (!SelectedCard || SelectedCard->CardType != eCardType::WORLD || !CanCastSelectedCard()) return false;
    const cCardDef& card = *SelectedCard;
    cCardBattle& battle = manager().CurrentBattle();
    battle.PlaySound(eBattleSound::PLAY_RUNE_WORD);
    countPlayed(Team, "RUNES_PLAYED_", card);
    PayAndRemoveSelectedCard();
    manager().Execute(cCommandBattleChangeRuneWord{card.DefId, Team});
    return true;
}

// ------------------------------------------------------------------ spells
// The selected instance answers the questions, and a fresh one acts, once the card is paid for and out of the hand.
template<class Test, class Act> bool cPlayer::CastSpell(Test&& mayBeCast, Act&& act) {
    if (!SelectedCard || SelectedCard->CardType != eCardType::SPELL || !CanCastSelectedCard() || !mayBeCast(*SelectedSpellInst)) return false;
    const cCardDef& card = *SelectedCard;
    cCardBattle& battle = manager().CurrentBattle();
    battle.PlaySound(eBattleSound::PLAY_SPELL, card.Quorvan);
    countPlayed(Team, "SPELLS_PLAYED_", card);
    cSpellInst& spell = *cSpellInst::GetSpecificSpellInst(card, Team);
    PayAndRemoveSelectedCard();
    act(spell);
    return true;
}

bool cPlayer::CastNoTargetSpellCard() {
    return CastSpell([](const cSpellInst& spell) { return !spell.mTargetNeededToCast && spell.CanCastNoTargetSpell(); },
                     [](cSpellInst& spell) { spell.ExecuteSpell(); });
}

// What hears of the played card may take its target away, or fill the slot: then the card is spent, and the effect left out.
bool cPlayer::CastCorpseTargetSpell(cCreatureSlotInst& slot) {
    return CastSpell([&](const cSpellInst& spell) { return spell.CanTargetCorpse(slot.At); },
                     [&](cSpellInst& spell) { if (slot.HasCorpse()) spell.ExecuteCorpseTargetSpell(slot.At); });
}

bool cPlayer::CastCreatureTargetSpell(cCreatureSlotInst& slot) {
    return CastSpell(
        [&](const cSpellInst& spell) {
            const bool mayBeCast = slot.Creature() && spell.CanTargetCreature(slot.At) && spell.CanTargetQuorvan(slot.Creature()->Quorvan)
                                && manager().Condition_CanCreatureBeTargeted(slot, &spell);
            if (mayBeCast) manager().Notify_CreatureTargeted(*slot.Creature(), &spell);
            return mayBeCast;
        },
        [&](cSpellInst& spell) { if (slot.HasLiving()) spell.ExecuteCreatureTargetSpell(slot.At); });
}

bool cPlayer::CastCreatureSlotTargetSpell(cCreatureSlotInst& slot) {
    return CastSpell([&](const cSpellInst& spell) { return spell.CanTargetCreatureSlot(slot.At); },
                     [&](cSpellInst& spell) { if (!slot.Creature()) spell.ExecuteCreatureSlotTargetSpell(slot.At); });
}

bool cPlayer::CastAOESlotTargetSpell(cCreatureSlotInst& slot) {
    return CastSpell([&](const cSpellInst& spell) { return spell.CanTargetAOESlot(slot.At); },
                     [&](cSpellInst& spell) { spell.ExecuteAOESlotTargetSpell(slot.At); });
}

bool cPlayer::CastGearTargetSpell(cGearInst& gear) {
    return CastSpell([&](const cSpellInst& spell) { return spell.CanTargetGear(gear) && manager().Condition_CanGearBeTargeted(gear); },
                     [&](cSpellInst& spell) { if (gear.IsInPlay()) spell.ExecuteGearTargetSpell(gear); });
}

bool cPlayer::CastHeroTargetSpell(eTeam team) {
    return CastSpell([&](const cSpellInst& spell) { return spell.CanTargetHero(team) && manager().Condition_CanHeroBeTargeted(team); },
                     [&](cSpellInst& spell) { spell.ExecuteHeroTargetSpell(team); });
}

bool cPlayer::CastHeroAbilityTargetSpell(cHeroAbility& target) {
    return CastSpell([&](const cSpellInst& spell) { return spell.CanTargetHeroAbility(target) && manager().Condition_CanHeroBeTargeted(target.Team); },
                     [&](cSpellInst& spell) { spell.ExecuteHeroAbilityTargetSpell(target); });
}

// ------------------------------------------------------------------ hero abilities
template<class Test, class Act> bool cPlayer::UseSelectedAbility(Test&& mayBeUsed, Act&& act) {
    if (SelectedHeroAbility == -1) return false;
    cHeroAbility& ability = Hero().GetAbility(SelectedHeroAbility);
    if (!manager().Condition_CanHeroAbilityBeUsed(ability) || !ability.IsReadyToUse() || !mayBeUsed(ability)) return false;
    if (ability.mNeedsTarget) manager().CurrentBattle().PlaySound(eBattleSound::PLAY_SPELL, Hero().HeroDef->Quorvan);
    act(ability);
    UseHeroAbility(ability);
    return true;
}

void cPlayer::UseHeroAbility(cHeroAbility& ability) {
    if (!manager().Condition_CanHeroAbilityBeUsed(ability)) return;     // its own effect may have forbidden it
    cCardBattle& battle = manager().CurrentBattle();
    if (cHeroAbilityCharge* const charged = ability.AsCharge()) charged->Charges = 0;
    battle.PlaySound(eBattleSound::PLAY_SPELL, Hero().HeroDef->Quorvan);
    if (IsOriginal) battle.QueueBattleTip("HERO_ABILITY");
    SelectedHeroAbility = -1;
    ++StatHeroAbilitiesUsed;
    manager().Notify_HeroAbilityUsed(Hero(), ability);
}

bool cPlayer::UseNoTargetHeroAbility(int index) {
    return UseSelectedAbility(
        [&](const cHeroAbility& ability) {
            return SelectedHeroAbility == index && !ability.mNeedsTarget && Team == manager().CurrentBattle().CurrentAttackingTeam;
        },
        [](cHeroAbility& ability) { ability.UseAbilityNoTarget(); });
}

bool cPlayer::UseCreatureSlotTargetHeroAbility(cCreatureSlotInst& slot) {
    return UseSelectedAbility([&](const cHeroAbility& ability) { return ability.CanTargetCreatureSlot(slot.At); },
                              [&](cHeroAbility& ability) { ability.UseAbilityCreatureSlotTarget(slot.At); });
}

bool cPlayer::UseCreatureTargetHeroAbility(cCreatureSlotInst& slot) {
    return UseSelectedAbility(
        [&](const cHeroAbility& ability) {
            const bool mayBeUsed = slot.HasLiving() && ability.CanTargetCreature(slot.At) && ability.CanTargetQuorvan(slot.Creature()->Quorvan)
                                && manager().Condition_CanCreatureBeTargeted(slot, &ability);
            if (mayBeUsed) manager().Notify_CreatureTargeted(*slot.Creature(), &ability);
            return mayBeUsed;
        },
        [&](cHeroAbility& ability) { if (slot.HasLiving()) ability.UseAbilityCreatureTarget(slot.At); });
}

bool cPlayer::UseCorpseTargetHeroAbility(cCreatureSlotInst& slot) {
    return UseSelectedAbility([&](const cHeroAbility& ability) { return slot.HasCorpse() && ability.CanTargetCorpse(slot.At); },
                              [&](cHeroAbility& ability) { ability.UseAbilityCorpseTarget(slot.At); });
}

bool cPlayer::UseHeroTargetHeroAbility(eTeam team) {
    return UseSelectedAbility([&](const cHeroAbility& ability) { return ability.CanTargetHero(team) && manager().Condition_CanHeroBeTargeted(team); },
                              [&](cHeroAbility& ability) { ability.UseAbilityHeroTarget(team); });
}

bool cPlayer::UseGearTargetHeroAbility(cGearInst& gear) {
    return UseSelectedAbility([&](const cHeroAbility& ability) { return ability.CanTargetGear(gear) && manager().Condition_CanGearBeTargeted(gear); },
                              [&](cHeroAbility& ability) { ability.UseAbilityGearTarget(gear); });
}

bool cPlayer::UseHeroAbilityTargetHeroAbility(cHeroAbility& target) {
    return UseSelectedAbility([&](const cHeroAbility& ability) { return ability.CanTargetHeroAbility(target) && manager().Condition_CanHeroBeTargeted(target.Team); },
                              [&](cHeroAbility& ability) { ability.UseAbilityHeroAbilityTarget(target); });
}
