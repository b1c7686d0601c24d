/*
 * Reads a campaign battle with its optional parts, the challenge and the survival run, each built
 * by its own constructor from a nested record. Beyond reading, it finds the next survival reward,
 * words a challenge condition for the player and looks up the battle's deck rules. The last two
 * need the text tables or GameData, but only when they are called, not while loading.
 */
#include "cNodeBattleData.h"
#include "cDefDataMgr.h"
#include "cGlobals.h"
#include "cRecordReader.h"
#include "json.h"
#include "texts.h"
#include <algorithm>

namespace {

// The text that stands for a place in one of the game's vocabularies; none outside it.
template<std::size_t N>
std::string nameAt(const std::array<std::string_view, N>& names, int place, const std::string& keyStart) {
    // The check for a negative place comes first, since the cast would turn -1 into a huge number.
    // The name is put in lower case to complete the text key.
    return place >= 0 && std::size_t(place) < N ? L(keyStart + toLower(names[std::size_t(place)])) : std::string{};
}

} // namespace

cUnlockHeroData::cUnlockHeroData(const cJson& object) {
    cRecordReader(object, "cUnlockHeroData").Need("HeroDefId", HeroDefId).Need("Cards", Cards);
}

cSurvivalRewardData::cSurvivalRewardData(const cJson& object) {
    cRecordReader(object, "cSurvivalRewardData")
        .Need("Level", Level)
        .Need("Reward", Reward)
        .WithoutCrafting("NoCraftingReward", Reward);
}

cNodeBattleSurvivalData::cNodeBattleSurvivalData(const cJson& object) {
    cRecordReader(object, "cNodeBattleSurvivalData")
        .Need("SurvivalDefId", SurvivalDefId)
        .Need("GoldIncrementPerCheckpoint", GoldIncrementPerCheckpoint)
        .Need("Checkpoints", Checkpoints)
        .Need("Rewards", Rewards)
        .Need("Mobs", MobDefs);
}

const cSurvivalRewardData* cNodeBattleSurvivalData::NextReward(int highestRewardedLevel) const {
    // This relies on the rewards standing by rising level. With levels 5, 10 and 15, a highest
    // level of 5 finds 10, and 15 finds nothing.
    const auto next = std::ranges::find_if(Rewards, [&](const auto& reward) { return reward.Level > highestRewardedLevel; });
    // The pointer leads into Rewards, so it holds only while this object lives and the list is
    // unchanged.
    return next == Rewards.end() ? nullptr : &*next;
}

cChallengeStartingStateData::cGlobalEffect::cGlobalEffect(const cJson& object) {
    cRecordReader(object, "GlobalEffects").Need("Type", Type).May("Params", Params);
}

cChallengeStartingStateData::cChallengeStartingStateData(const cJson& object) {
    cRecordReader(object, "cChallengeStartingStateData")
        .Need("PlayerGear", PlayerGear)
        .Need("PlayerCreatures", PlayerCreatures)
        .Need("PlayerAbilityCharges", PlayerAbilityCharges)
        .Need("EnemyGear", EnemyGear)
        .Need("EnemyCreatures", EnemyCreatures)
        .Need("EnemyAbilityCharges", EnemyAbilityCharges)
        .Need("EnemyOpeningHand", EnemyOpeningHand)
        .May("GlobalEffects", GlobalEffects);
}

cChallengeCondition::cChallengeCondition(const cJson& object) {
    // The condition is kept as a plain number, so one that the enum lacks can be held too.
    // ParameterText then shows its bare parameter.
    cRecordReader(object, "cChallengeCondition").Need("ConditionId", mCondition).Need("Parameter", mParameter);
}

std::string cChallengeCondition::ParameterText() const {
    // What the parameter means depends on the condition: a place in a list of names, a hero's id
    // or a plain amount.
    switch (mCondition) {
    case CONDITION_NONE:
    // These two take no parameter, so there is nothing to show.
    case CONDITION_DECK_OUT: return "";
    case CONDITION_QUORVAN_HERO:
    case CONDITION_NOT_QUORVAN_HERO:
    case CONDITION_ONLY_QUORVAN_CARD:
    case CONDITION_NOT_QUORVAN_CARD: return nameAt(QUORVAN_TEXTS, mParameter, "quorvan_name_");
    case CONDITION_NOT_TYPE_CARD:
    case CONDITION_ONLY_TYPE_CARD: return nameAt(CARD_TYPE_TEXTS, mParameter, "cardtype_");
    case CONDITION_RARITY_CARD:
    case CONDITION_NOT_RARITY_CARD: return nameAt(RARITY_TEXTS, mParameter, "rarity_");
    case CONDITION_SPECIFIC_HERO: return cGlobals::GameData->GetHeroDef(mParameter).HeroName();
    // Turns, damage, deaths and other amounts are shown as the number itself.
    default: return std::to_string(mParameter);
    }
}

std::string cChallengeCondition::Description() const {
    // The condition's number is part of the text key, so reordering the enum would attach the
    // wrong texts.
    const std::string parameter = ParameterText(), general = "challenge_condition_" + std::to_string(mCondition);
    // A text for one exact value goes before the general one. For CONDITION_LOW_TURNS, which is 4,
    // with parameter 1, "challenge_condition_4_1" is tried first, which allows a singular. Failing
    // that, "challenge_condition_4" gets the 1 in place of "[param]".
    const std::string special = general + "_" + parameter;
    return replaceFirst(L(Lexists(special) ? special : general), "[param]", parameter);
}

cNodeBattleChallengeData::cNodeBattleChallengeData(const cJson& object) {
    cRecordReader(object, "cNodeBattleChallengeData")
        .Need("CooldownHours", CooldownHours)
        .May("StartingState", StartingState)
        .May("WinCondition", WinCondition)
        .May("BonusCondition", BonusCondition)
        .Given("BonusReward", BonusReward);
}

cNodeBattleData::cNodeBattleData(const cJson& object) {
    cRecordReader(object, "cNodeBattleData")
        .Need("MobDefs", MobDefs)
        .Need("EnergyCost", EnergyCost)
        .Given("RepeatCount", RepeatCount)
        .Given("HealthOffset", HealthOffset)
        .Given("ManaOffset", ManaOffset)
        .Given("FirstPlayEnergyCost", FirstPlayEnergyCost)
        .May("UnlockHeroData", UnlockHeroData)
        .May("UnlockPromoCards", UnlockPromoCards)
        .Given("FirstWinReward", FirstWinReward)
        .WithoutCrafting("NoCraftingFirstWinReward", FirstWinReward)
        .Given("ChallengeData", ChallengeData)
        .Given("SurvivalData", SurvivalData)
        .May("PortalStatName", PortalStatName)
        .May("PortalStatValue", PortalStatValue)
        .May("DeckRuleDefId", DeckRuleDefId);
}

// The rule is looked up on each call and returned by reference, so it stays with GameData and the
// battle stores only its id.
const cDeckRules& cNodeBattleData::DeckRules() const { return cGlobals::GameData->GetDeckRule(DeckRuleDefId); }
