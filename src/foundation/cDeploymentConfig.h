// What the operator of a deployment decides, out of the data archive.
#pragma once
#include "json.h"

class cDeploymentConfig {
public:
    explicit cDeploymentConfig(const cJson& object);

    bool AntiAddictionEnabled = false;                  // limits how long children play
    bool CraftingEnabled = false, ScrappingEnabled = false;
    bool DeckEditorPurchaseUnownedEnabled = false;
    bool IsChinese = false;
    bool StoreDynamicMarketEnabled = false, StoreFeaturedPacksEnabled = false, StorePromoCodesEnabled = false;
    bool StoreSinglesEnabled = false, StoreSinglesDualCurrencyEnabled = false;
    bool StoreStarterPacksEnabled = false, StoreShowPackRarityChances = false;
    bool TournamentsPurchaseMissingCardsEnabled = false, TournamentsMinigameEnabled = false;
    bool TournamentCreditsFirstTimePurchaseBonusEnabled = false;
    int StoreSinglesGemToGoldMultiplier = 0;

    int AntiAddictionFatiguedSeconds = 0, AntiAddictionUnhealthySeconds = 0;    // online time from which play counts as such
    int AntiAddictionOfflineResetSeconds = 0;
    int AntiAddictionUnhealthyReminderSeconds = 0;      // between two reminders, 0 for none
    std::string VersionStringOverride;                  // shown in place of the build's own
    int GuildNameMinLength = 4, GuildNameMaxLength = 20, DeckNameMaxLength = 16;
    bool CanPlayersRename = true;
};
