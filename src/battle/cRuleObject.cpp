#include "cBattleMgr.h"
#include "commands/cards.h"
#include "commands/creatures.h"
#include "commands/gear.h"
#include "commands/heroes.h"

// ------------------------------------------------------------------ parameters
// Read by constructors, which run for every clone: the owner's name is put together only for the error.
namespace {
const cParam* findText(const cParams& params, cKey key) {
    const cParam* parameter = params.Find(key);
    return parameter && !parameter->Text.empty() ? parameter : nullptr;
}
}
int cRuleObject::Int(cKey key) const {
    const cParam* parameter = Params->Find(key);
    return parameter && !parameter->IsNull ? parameter->Number : Params->GetParameterInteger(key, Owner());
}
const std::string& cRuleObject::Text(cKey key) const {
    const cParam* parameter = findText(*Params, key);
    return parameter ? parameter->Text : Params->GetParameterString(key, Owner());
}
eAbilities cRuleObject::Name(cKey key) const {
    const cParam* parameter = findText(*Params, key);
    return parameter ? parameter->Ability : abilityFromText(Text(key));
}
cQuorvans cRuleObject::Factions(cKey key) const { return Text(key) == "ALL" ? ALL_QUORVANS : setOf({Faction(key)}); }
cCardTypes cRuleObject::Kinds(cKey key) const { return Text(key) == "ALL" ? ALL_CARD_TYPES : setOf({cardTypeFromText(Text(key))}); }
std::string cRuleObject::Owner() const { return Card ? "Card Def " + std::to_string(DefId) : std::string(Class->Name); }

// ------------------------------------------------------------------ reading
const cCreatureInst* cRuleObject::LivingAt(cSlotPos at) const {
    const cCreatureInst* creature = Battle().Slot(at).Creature();
    return creature && creature->IsAlive ? creature : nullptr;
}

const cCreatureInst* cRuleObject::CorpseAt(cSlotPos at) const {
    const cCreatureInst* creature = Battle().Slot(at).Creature();
    return creature && !creature->IsAlive ? creature : nullptr;
}

bool cRuleObject::IsEmpty(cSlotPos at) const { return !Battle().Slot(at).Creature(); }

int cRuleObject::StatAt(cSlotPos at, eAbilities name) const {
    const cCreatureInst* creature = Battle().Slot(at).Creature();
    if (!creature)
        throw cGameError("Tried to get stat " + std::string(textOf(name)) + " for creature in slot " + std::to_string(at.Slot) + " and team "
                         + std::to_string(int(at.Team)) + " but none existed.");
    return creature->Stat(name);
}

int cRuleObject::CountSlots(eTeam team, const std::function<bool(const cCreatureSlotInst&)>& which) const {
    const auto slots = Battle().CreatureSlotMgr.GetTeamSlots(team);
    return int(std::count_if(slots.begin(), slots.end(), which));
}

int cRuleObject::Count(eTeam team, cQuorvans only) const {
    return CountSlots(team, [&](const cCreatureSlotInst& slot) { return slot.HasLiving() && contains(only, slot.Creature()->Quorvan); });
}

int cRuleObject::Count(eTeam team, std::string_view subtype) const {
    return CountSlots(team, [&](const cCreatureSlotInst& slot) { return slot.HasLiving() && slot.Creature()->HasSubtype(subtype); });
}

int cRuleObject::CountCorpses(eTeam team) const {
    return CountSlots(team, [](const cCreatureSlotInst& slot) { return slot.HasCorpse(); });
}

std::vector<cSlotPos> cRuleObject::EmptySlots(eTeam team) const {
    std::vector<cSlotPos> empty;
    for (const cCreatureSlotInst& slot : Battle().CreatureSlotMgr.GetTeamSlots(team))
        if (!slot.Creature()) empty.push_back(slot.At);
    return empty;
}

std::vector<cCreatureInst*> cRuleObject::Living(eTeam team, const cCreatureFilter& which) {
    std::vector<cCreatureInst*> living;
    for (const cCreatureSlotInst& slot : Battle().CreatureSlotMgr.GetTeamSlots(team))
        if (slot.HasLiving() && (!which || which(*slot.Creature()))) living.push_back(slot.Creature());
    return living;
}

cDraw<int> cRuleObject::Random(int low, int high) { return manager().GetRandomIntegerInRange(low, high); }

// ------------------------------------------------------------------ creatures
int cRuleObject::HitSlots(int amount, eDamageTypes type, const cTargets& targets) {
    cCommandSlotDamageTarget hit{.Source = this, .Amount = amount, .DamageType = type, .Targets = targets};
    manager().Execute(hit);
    return hit.TargetsHit;
}

void cRuleObject::HealSlots(int amount, const cTargets& targets) { manager().Execute(cCommandCreatureHeal{amount, targets, this}); }

void cRuleObject::LoseHealth(int amount, cSlotPos at) { manager().Execute(cCommandCreatureLosesHealth{this, amount, at}); }

void cRuleObject::Give(cBuffs buffs, const cTargets& targets) {
    std::vector<cAbilityBuffInst> list(buffs);
    for (cAbilityBuffInst& buff : list) buff.SourceTeam = Team;
    manager().Execute(cCommandCreatureAddBuff{[&](cCreatureInst&) { return list; }, targets, this});
}

void cRuleObject::GiveTo(cCreatureInst& creature, cBuffs buffs, bool isOriginal) {
    for (cAbilityBuffInst buff : buffs) {
        buff.SourceTeam = Team;
        buff.IsOriginal = isOriginal;
        creature.AddBuff(buff);
    }
}

void cRuleObject::Summon(int cardId, cSlotPos at, bool enterEffect) {
    manager().Execute(cCommandSlotPutCreatureInSlot{.CreatureDefId = cardId, .At = at, .RunEnterEffect = enterEffect});
}

bool cRuleObject::RemoveCorpse(cSlotPos at) { return manager().Execute(cCommandSlotCorpseDestroy{at}) > 0; }

void cRuleObject::RemoveCreature(cSlotPos at, bool banish) { manager().Execute(cCommandSlotRemoveCreature{at, banish}); }

// ------------------------------------------------------------------ heroes, gear and cards
void cRuleObject::HitHero(int amount, eDamageTypes type, eTeam team) { manager().Execute(cCommandHeroDamage{this, amount, type, team}); }

void cRuleObject::HealHero(int amount, eTeam team) { manager().Execute(cCommandHeroHeal{amount, team}); }

void cRuleObject::AddMana(int amount, eTeam team) { manager().Execute(cCommandHeroModifyMana{amount, team}); }

int cRuleObject::AddCharges(int amount, eTeam team, int ability) {
    return manager().Execute(cCommandHeroModifyCharges{.Team = team, .Amount = amount, .AbilityIndex = ability});
}

int cRuleObject::AddRandomCharge(int amount, eTeam team) {
    return manager().Execute(cCommandHeroModifyCharges{.Team = team, .Amount = amount, .Random = true});
}

bool cRuleObject::DestroyGear(const cGearInst& gear) {
    return gear.IsInPlay() && manager().Execute(cCommandGearDestroy{.Team = gear.Team, .InstId = gear.InstId}) != eTeam::None;
}

void cRuleObject::Draw(int cards, eTeam team) { manager().Execute(cCommandPlayerDrawCard{cards, team}); }

std::vector<int> cRuleObject::Mill(int cards, eTeam team) { return manager().Execute(cCommandPlayerMill{team, cards}); }

void cRuleObject::AddToHand(int cardId, eTeam team) { manager().Execute(cCommandPlayerAddCardToHand{cardId, team}); }

int cRuleObject::DiscardRandom(eTeam team) { return manager().Execute(cCommandPlayerDiscardCard{-1, team}); }

void cRuleObject::BanishFromDiscardPile(int cards, eTeam team) { manager().Execute(cCommandPlayerRemoveCardsFromDiscardPile{team, cards}); }

// ------------------------------------------------------------------ statistics
bool cRuleObject::CountsForStatistics() const {
    return Battle().Stats() && Battle().CurrentAttackingTeam == cBattleMgr::MY_TEAM;
}

void cRuleObject::CountStat(std::string_view name, int amount) {
    if (CountsForStatistics()) Battle().Stats()->UpdateHeroStat(Battle().Hero(Team).DefId, name, amount);
}

void cRuleObject::MarkStatBits(std::string_view name, std::uint32_t bits) {
    if (!CountsForStatistics()) return;
    iPlayerStats& player = *Battle().Stats();
    const int hero = Battle().Hero(Team).DefId;
    player.SetHeroStat(hero, name, int(std::uint32_t(player.GetHeroStat(hero, name)) | bits));
}
