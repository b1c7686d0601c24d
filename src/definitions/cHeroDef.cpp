/*
 * Loads a hero and answers questions about its texts, costs, perks and starting values. Abilities
 * and perks are numbered from 1 and stored from 0. Values that depend on a level sit in parameter
 * lists under names ending in the level, which the helpers below build or take apart. Names,
 * descriptions and icons go through KeysOf, which derives the text keys from the ability's class.
 * The fourth ability has no class: it raises health or mana and is handled apart.
 */
#include "cHeroDef.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cRecordReader.h"
#include "iPlayerFacts.h"
#include "json.h"
#include "texts.h"

namespace {

constexpr int STAT_ABILITY = 4; // raises health or mana

// The named value when it is a whole number, else 0.
int numberOf(const cParams& parameters, const std::string& key) {
    const cParam* entry = parameters.Find(cKey(std::string_view(key)));
    return entry ? entry->Number : 0;
}

// Adds the steps of all levels up to this one; a missing step counts as 0. With Health1 = 2 and
// Health2 = 3, level 2 gives 5 and level 0 gives 0.
int sumToLevel(const cParams& parameters, const std::string& stat, int level) {
    int sum = 0;
    for (int i = 1; i <= level; ++i) sum += numberOf(parameters, stat + std::to_string(i));
    return sum;
}

std::string valueText(const cParam& entry) { return entry.IsText ? entry.Text : std::to_string(entry.Number); }

// "Damage2" is the value of "Damage" at level 2. Level 0 stands for all levels.
struct cLeveledName {
    std::string Base;
    int Level;
    // Only one final digit from 1 to 9 is taken off. "Damage0" therefore stays whole at level 0,
    // and "Damage12" would become "Damage1" at level 2.
    explicit cLeveledName(const std::string& name) : Base(name), Level(0) {
        if (name.empty() || name.back() < '1' || name.back() > '9') return;
        Level = name.back() - '0';
        Base.pop_back();
    }
};

// The parameter's value is a card id. Its name is filled in for any card, attack and health only
// for a creature.
void nameCreature(std::string& text, const std::string& cardId) {
    const cCardDef& card = cGlobals::GameData->GetCardDef(parseInt(cardId));
    text = replaceFirst(text, "[CreatureName]", card.CardNameLocalized());
    if (const auto* creature = dynamic_cast<const cCreatureCardDef*>(&card)) {
        text = replaceFirst(text, "[Attack]", std::to_string(creature->Attack));
        text = replaceFirst(text, "[Health]", std::to_string(creature->Health));
    }
}

} // namespace

cHeroDef::cHeroDef(const cJson& object) {
    std::string englishName; // players see the text tables' name
    double enabled = 0, isMob = 0;
    cRecordReader(object, "Hero")
        .Need("Health", Health)
        .Need("Mana", Mana)
        .Need("Name", englishName)
        .Need("DefId", DefId)
        .Need("Ability1Parameters", AbilityParameters[0])
        .Need("Ability2Parameters", AbilityParameters[1])
        .Need("Ability3Parameters", AbilityParameters[2])
        .Need("Ability4Parameters", AbilityParameters[3])
        .Need("Perk1Parameters", PerkParameters[0])
        .Need("Perk2Parameters", PerkParameters[1])
        .Need("Perk3Parameters", PerkParameters[2])
        .Need("Quorvan", Quorvan)
        .Need("HeroTier", HeroTier)
        .Need("PrimaryAbility", PrimaryAbility)
        .Need("Enabled", enabled)
        .Need("IsMob", isMob)
        .Need("Ability1Class", AbilityClass[0])
        .Need("Ability2Class", AbilityClass[1])
        .Need("Ability3Class", AbilityClass[2]);
    // The record holds these flags as numbers, and only exactly 1 means yes.
    Enabled = enabled == 1;
    IsMob = isMob == 1;
    // Mobs are exempt from this check. Where they lack a step, sumToLevel counts it as 0.
    if (!IsMob)
        EnsureObjectHasProperties(member(object, "Ability4Parameters"),
                                  {"Health1", "Health2", "Health3", "Mana1", "Mana2", "Mana3"}, "cHeroDef.Ability4Parameters");
}

std::string cHeroDef::HeroName() const { return L(Key() + "_name"); }
std::string cHeroDef::HeroDescription() const { return L(Key() + "_desc"); }

// Campaign opponents share abilities, and so do newer heroes. Their texts and icons go by the ability's own number.
cHeroDef::cAbilityKeys cHeroDef::KeysOf(int n) const {
    // For a number outside 1 to 3 the alias is empty, so no family matches and the keys come back
    // empty.
    const std::string& alias = ClassOf(n);
    const auto is = [&](std::string_view family) { return alias.find(family) != std::string::npos; };
    // Without an underscore rfind gives npos, and adding 1 wraps it to 0, so the whole alias is
    // parsed.
    const std::string number = std::to_string(parseInt(alias.substr(alias.rfind('_') + 1)));
    if (is("cMobAbility_")) return {"mob_ability_" + number, "mob_ability_icon_" + number};
    // This has to be tested before "cHeroAbility", which is part of the same name and would match
    // first.
    if (is("cHeroAbilityNew")) return {"hero_ability_new_" + number, "hero_ability_icon_new_" + number};
    // These keys are built from the hero and the ability's place: ability 2 of hero 7 has the text
    // prefix "hero_7_ability_2" and the icon "hero_ability_icon_7_2".
    if (is("cHeroAbility"))
        return {Key() + "_ability_" + std::to_string(n), "hero_ability_icon_" + std::to_string(DefId) + "_" + std::to_string(n)};
    return {};
}

const std::string& cHeroDef::ClassOf(int n) const {
    static const std::string none;
    // The empty string is static because the caller gets a reference, which must outlive this
    // call.
    return n >= 1 && n <= int(AbilityClass.size()) ? AbilityClass[std::size_t(n - 1)] : none;
}

const cParams& cHeroDef::ParametersOf(int n) const {
    static const cParams none;
    return n >= 1 && n <= int(AbilityParameters.size()) ? AbilityParameters[std::size_t(n - 1)] : none;
}

std::string cHeroDef::GetAbilityName(int n) const {
    if (n == STAT_ABILITY) return L("hero_ability_4_name");
    const std::string prefix = KeysOf(n).TextPrefix;
    return prefix.empty() ? "" : L(prefix + "_name");
}

std::string cHeroDef::AbilityName(int n, int level) const {
    const std::string name = GetAbilityName(n);
    // Level 0 means no particular level, so the name stands without the level text.
    return level == 0 ? name : name + replaceFirst(L("hero_ability_level"), "[Level]", std::to_string(level));
}

std::string cHeroDef::GetAbilityIcon(int n) const { return KeysOf(n).Icon; }

std::string cHeroDef::AbilityDescription(int n, int level, bool general) const {
    // The default level 0 would match no numbered parameter, so it is described as level 1.
    level = std::max(level, 1);
    const cParams& parameters = ParametersOf(n);
    if (n == STAT_ABILITY) {
        const int mana = numberOf(parameters, "Mana" + std::to_string(level));
        // Mana goes first: health is described only when this level adds no mana, even if the
        // health is 0 too.
        if (mana > 0) return replaceFirst(L("hero_stat_ability_mana_desc"), "[Mana]", std::to_string(mana));
        const int health = numberOf(parameters, "Health" + std::to_string(level));
        return replaceFirst(L("hero_stat_ability_health_desc"), "[Health]", std::to_string(health));
    }
    const std::string prefix = KeysOf(n).TextPrefix;
    if (prefix.empty()) return {};                      // the hero lacks this one
    std::string text = L(prefix + (general ? "_general_desc" : "_desc"));
    // Each parameter can fill two kinds of placeholder. With Damage1 = 3 and Damage2 = 5 at level
    // 2, "[Damage1]" becomes 3 and "[Damage2]" becomes 5, while "[Damage]" becomes 5, because
    // Damage1 is skipped before that step.
    for (const cParam& entry : parameters.Entries()) {
        const cLeveledName name(entry.Key);
        // This comes before the level check, so that a text can also name the value of another
        // level.
        text = replaceFirst(text, "[" + entry.Key + "]", valueText(entry));
        if (name.Level != 0 && name.Level != level) continue;
        if (name.Base == "CreatureID") nameCreature(text, valueText(entry));
        text = replaceFirst(text, "[" + name.Base + "]", valueText(entry));
    }
    return text;
}

int cHeroDef::GetAbilityManaCost(int n, int level) const {
    const cParams& parameters = ParametersOf(n);
    // A plain "ManaCost" holds for all levels and wins over "ManaCost1" and the like. If neither
    // is there the cost is 0.
    return numberOf(parameters, parameters.Find("ManaCost") ? "ManaCost" : "ManaCost" + std::to_string(level));
}

int cHeroDef::GetAbilityChargeCost(int n, int level) const {
    const cParams& parameters = ParametersOf(n);
    // The modifier is that of this level alone, not a sum over the levels as for health. Charges =
    // 4 with ChargeModifier2 = -1 costs 3 at level 2. Without "Charges" the cost is 0, whatever
    // the modifiers say.
    return parameters.Find("Charges")
               ? numberOf(parameters, "Charges") + numberOf(parameters, "ChargeModifier" + std::to_string(level))
               : 0;
}

int cHeroDef::GetPerkParameterInteger(std::string_view key, int perk) const {
    return Perk(perk).GetParameterInteger(cKey(key), PerkOwner());
}
const std::string& cHeroDef::GetPerkParameterString(std::string_view key, int perk) const {
    return Perk(perk).GetParameterString(cKey(key), PerkOwner());
}

const cParams& cHeroDef::Perk(int perk) const {
    // Unlike ParametersOf, which answers a wrong number with an empty list, this throws.
    if (perk < 1 || perk > int(PerkParameters.size()))
        throw cGameError("Error getting parameter for perk: Invalid perk id.  Perk: '" + std::to_string(perk) + "'");
    return PerkParameters[std::size_t(perk - 1)];
}

// Index 3 is the fourth ability. A hero with Health 20, Health1 = 2 and Health2 = 3 starts with 25
// at level 2.
int cHeroDef::HealthAtLevel(int level) const { return Health + sumToLevel(AbilityParameters[3], "Health", level); }
int cHeroDef::ManaAtLevel(int level) const { return Mana + sumToLevel(AbilityParameters[3], "Mana", level); }
int cHeroDef::CalculateHeroHealth() const {
    // The level is asked for anew on each call, so a fresh upgrade shows at once. PlayerFacts must
    // be set by then.
    return HealthAtLevel(cGlobals::PlayerFacts->GetUpgradeLevelForAbility(DefId, STAT_ABILITY));
}
int cHeroDef::CalculateHeroMana() const {
    return ManaAtLevel(cGlobals::PlayerFacts->GetUpgradeLevelForAbility(DefId, STAT_ABILITY));
}

std::string cHeroDef::GetBackgroundName() const {
    switch (Quorvan) {
    case LIGHT:
        return "bg_holy";
    case DARK:
        return "bg_undead";
    case MYSTICAL:
        return "bg_mystical";
    case ELEMENTAL:
        return "bg_elemental";
    case ANCIENT:
        return "bg_ancient";
    case ALCHEMY:
        return "bg_alchemy";
    default:
        return "bg_unaligned";
    }
}
