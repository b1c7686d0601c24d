// A battle of the campaign: plain, a survival run against ever stronger opponents, or a challenge with a bonus.
#pragma once
#include "cBattleReward.h"
#include "cConstants.h"
#include <optional>
#include <string>
#include <vector>

class cDeckRules;

struct cUnlockHeroData {
    explicit cUnlockHeroData(const cJson& object);
    int HeroDefId = -1;
    std::vector<int> Cards;                             // shown with the hero
};

struct cSurvivalRewardData {
    explicit cSurvivalRewardData(const cJson& object);
    int Level = 0;
    cBattleReward Reward;
};

struct cNodeBattleSurvivalData {
    explicit cNodeBattleSurvivalData(const cJson& object);
    const cSurvivalRewardData* NextReward(int highestRewardedLevel) const;      // none after the last

    int SurvivalDefId = 0, GoldIncrementPerCheckpoint = 0;
    std::vector<int> Checkpoints;
    std::vector<cSurvivalRewardData> Rewards;           // by rising level
    std::vector<int> MobDefs;
};

// The position from which a challenge starts.
struct cChallengeStartingStateData {
    struct cGlobalEffect {
        explicit cGlobalEffect(const cJson& object);
        std::string Type;
        cJson Params;
    };

    explicit cChallengeStartingStateData(const cJson& object);
    std::vector<int> PlayerGear, EnemyGear;
    std::vector<int> PlayerCreatures, EnemyCreatures;   // by slot; 0 or less leaves it empty
    std::vector<int> PlayerAbilityCharges, EnemyAbilityCharges;
    std::vector<int> EnemyOpeningHand;                  // goes on top of the shuffled deck, so the last is drawn first
    std::vector<cGlobalEffect> GlobalEffects;
};

// The server judges a condition; the client only says what it is.
struct cChallengeCondition {
    enum eCondition {
        CONDITION_NONE, CONDITION_QUORVAN_HERO, CONDITION_NOT_QUORVAN_HERO, CONDITION_SPECIFIC_HERO, CONDITION_LOW_TURNS,
        CONDITION_HIGH_TURNS, CONDITION_NOT_TYPE_CARD, CONDITION_ONLY_TYPE_CARD, CONDITION_RARITY_CARD,
        CONDITION_HIGH_DAMAGE_TURN, CONDITION_HIGH_HEAL_CREATURES, CONDITION_HIGH_HEAL_HERO, CONDITION_LOW_HERO_DAMAGE,
        CONDITION_DECK_OUT, CONDITION_HIGH_ALL_CREATURES_DEAD, CONDITION_HIGH_SELF_CREATURES_DEAD,
        CONDITION_HIGH_ENEMY_CREATURES_DEAD, CONDITION_LOW_MANA_USED, CONDITION_TIER_HERO, CONDITION_ONLY_QUORVAN_CARD,
        CONDITION_NOT_QUORVAN_CARD, CONDITION_NOT_RARITY_CARD, CONDITION_LOW_ALL_CREATURES_DEAD,
        CONDITION_LOW_SELF_CREATURES_DEAD, CONDITION_LOW_ENEMY_CREATURES_DEAD, CONDITION_HIGH_CAST_CARDS_TURN,
        CONDITION_HIGH_SELF_CREATURES_DEAD_IN_A_TURN, CONDITION_HIGH_ENEMY_CREATURES_DEAD_IN_A_TURN,
        CONDITION_HIGH_ALL_CREATURES_DEAD_IN_A_TURN, CONDITION_LOW_SELF_CREATURES_DEAD_IN_A_TURN,
        CONDITION_LOW_ENEMY_CREATURES_DEAD_IN_A_TURN, CONDITION_LOW_ALL_CREATURES_DEAD_IN_A_TURN
    };

    explicit cChallengeCondition(const cJson& object);
    std::string Description() const;
    int Condition() const { return mCondition; }
    int Parameter() const { return mParameter; }

private:
    std::string ParameterText() const;
    int mCondition = CONDITION_NONE, mParameter = 0;
};

struct cNodeBattleChallengeData {
    explicit cNodeBattleChallengeData(const cJson& object);
    int CooldownHours = 0;
    std::optional<cChallengeStartingStateData> StartingState;
    std::optional<cChallengeCondition> WinCondition, BonusCondition;
    std::optional<cBattleReward> BonusReward;
};

struct cNodeBattleData {
    explicit cNodeBattleData(const cJson& object);
    const cDeckRules& DeckRules() const;
    bool HasPortalStat() const { return !PortalStatName.empty() && PortalStatValue != -1; }

    std::vector<int> MobDefs;                           // the server picks one of them
    int EnergyCost = 0, FirstPlayEnergyCost = 0;        // once the node is completed, and before
    int RepeatCount = 1;                                // wins that complete it
    int HealthOffset = 0, ManaOffset = 0;               // of the opponent's hero
    std::optional<cUnlockHeroData> UnlockHeroData;
    std::vector<int> UnlockPromoCards;
    std::optional<cBattleReward> FirstWinReward;        // to show: the server grants it
    std::optional<cNodeBattleChallengeData> ChallengeData;
    std::optional<cNodeBattleSurvivalData> SurvivalData;
    std::string PortalStatName;
    int PortalStatValue = -1;
    int DeckRuleDefId = cConstants::CAMPAIGN_DECK_RULE_DEF_ID;
};
