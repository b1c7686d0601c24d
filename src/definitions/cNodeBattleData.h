// A battle of the campaign: plain, a survival run against ever stronger opponents, or a challenge with a bonus.
#pragma once
#include "cBattleReward.h"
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
    explicit cChallengeCondition(const cJson& object);
    std::string Description() const;

    int Condition = 0, Parameter = 0;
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
    int DeckRuleDefId = 5;                              // that of all campaign decks
};
