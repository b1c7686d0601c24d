// The story campaigns as the records of older players know them. World maps have taken their place.
#pragma once
#include "json.h"
#include "names.h"
#include <string>
#include <vector>

struct cCampaignModeDef {
    explicit cCampaignModeDef(const cJson& object);
    int DefaultReplayEnergyCost = 0;
};

struct cCampaignDef {
    explicit cCampaignDef(const cJson& object);
    int GetTotalBattles(int mode) const;

    int DefId = 0, HeroId = 0, RivalHeroId = 0;
    eQuorvans Quorvan = NONE;
    bool Enabled = false;
    std::string ImageName;
    std::vector<std::vector<int>> Battles;              // by difficulty; the place in the list is the bit of completion
    int UnlocksCampaign = -1, UnlocksHeroDefId = 0, EndStoryModeDialogDefId = 0;
};

struct cCampaignBattleDef {
    explicit cCampaignBattleDef(const cJson& object);
    int DefId = 0, CampaignId = 0, RivalHeroId = 0, AiHpOffset = 0, AiManaOffset = 0;
    std::string BattleBackground;
    cJson FirstPlayer, AIDifficulties, AIAbilityLevels, RivalDecks, RewardCards;
    int RewardCurrencyOne = 0, RewardCurrencyTwo = 0, ReplayEnergyCostOverride = 0, ReplayRewardCurrencyOne = 0;
};

struct cCampaignBattleNodeDef {
    explicit cCampaignBattleNodeDef(const cJson& object);
    int CampaignId = 0, BattleId = 0;
    double X = 0, Y = 0;
};

struct cCampaignStoryNodeDef {
    explicit cCampaignStoryNodeDef(const cJson& object);
    int DefId = 0, CampaignId = 0, UnlocksFromBattleId = 0, DialogDefId = 0, X = 0, Y = 0;
};

struct cCampaignDeckDef {
    explicit cCampaignDeckDef(const cJson& object);
    int DefId = 0;
    std::string Name;
    std::vector<int> Deck;
};
