#include "cCampaignDef.h"
#include "cGameError.h"
#include "cRecordReader.h"
#include "json.h"

cCampaignModeDef::cCampaignModeDef(const cJson& object) {
    cRecordReader(object, "cCampaignModeDef").Need("DefaultReplayEnergyCost", DefaultReplayEnergyCost);
}

cCampaignDef::cCampaignDef(const cJson& object) {
    cRecordReader(object, "cCampaignDef (NOT CARD!)")
        .Need("DefId", DefId)
        .Need("Quorvan", Quorvan)
        .Need("Enabled", Enabled)
        .Need("HeroId", HeroId)
        .Need("RivalHeroId", RivalHeroId)
        .Need("ImageName", ImageName)
        .Need("Battles", Battles)
        .Need("UnlocksCampaign", UnlocksCampaign)
        .NeedParsed("UnlocksHeroDefId", UnlocksHeroDefId)
        .NeedParsed("EndStoryModeDialogDefId", EndStoryModeDialogDefId);
    if (Quorvan == NO_QUORVAN)
        throw cGameError("Error: Invalid quorvan in campaigndefs.json", {{"Quorvan", member(object, "Quorvan")}});
}

int cCampaignDef::GetTotalBattles(int mode) const { return int(Battles.at(std::size_t(mode)).size()); }

cCampaignBattleDef::cCampaignBattleDef(const cJson& object) {
    cRecordReader(object, "cCampaignBattleDef")
        .Need("DefId", DefId)
        .Need("CampaignId", CampaignId)
        .Need("BattleBackground", BattleBackground)
        .NeedParsed("AiHpOffset", AiHpOffset)
        .NeedParsed("AiManaOffset", AiManaOffset)
        .Need("RivalHeroId", RivalHeroId)
        .Need("FirstPlayer", FirstPlayer)
        .Need("AIDifficulties", AIDifficulties)
        .Need("AIAbilityLevels", AIAbilityLevels)
        .Need("RivalDecks", RivalDecks)
        .Need("RewardCurrencyOne", RewardCurrencyOne)
        .Need("RewardCards", RewardCards)
        .May("RewardCurrencyTwo", RewardCurrencyTwo)
        .May("ReplayEnergyCostOverride", ReplayEnergyCostOverride)
        .May("ReplayRewardCurrencyOne", ReplayRewardCurrencyOne);
}

cCampaignBattleNodeDef::cCampaignBattleNodeDef(const cJson& object) {
    cRecordReader(object, "cCampaignBattleNodeDef (NOT CARD)")
        .Need("CampaignId", CampaignId)
        .Need("BattleId", BattleId)
        .Need("X", X)
        .Need("Y", Y);
}

cCampaignStoryNodeDef::cCampaignStoryNodeDef(const cJson& object) {
    cRecordReader(object, "cCampaignStoryNodeDef")
        .NeedParsed("DefId", DefId)
        .NeedParsed("CampaignId", CampaignId)
        .NeedParsed("UnlocksFromBattleId", UnlocksFromBattleId)
        .NeedParsed("DialogDefId", DialogDefId)
        .NeedParsed("X", X)
        .NeedParsed("Y", Y);
}

cCampaignDeckDef::cCampaignDeckDef(const cJson& object) {
    cRecordReader(object, "cCampaignDeckDef (NOT CARD)").Need("DefId", DefId).Need("Name", Name).Need("Deck", Deck);
}
