/*
 * Fills all switches and limits of a deployment from one JSON object, in the constructor alone.
 * The on-off switches and the gem multiplier go through a presence check first, the minutes and
 * the version text are read directly, and the name lengths and the renaming switch may be absent.
 * Each value is converted as it is read.
 */
#include "cDeploymentConfig.h"
#include "json.h"

cDeploymentConfig::cDeploymentConfig(const cJson& object) {
    // The check comes before the read, key by key, and is given the class name along with the one
    // key that it looks for.
    const auto need = [&object](std::string_view key) -> const cJson& {
        EnsureObjectHasProperties(object, {key}, "cDeploymentConfig");
        return member(object, key);
    };
    AntiAddictionEnabled = asFlag(need("AntiAddictionEnabled"));
    CraftingEnabled = asFlag(need("CraftingEnabled"));
    DeckEditorPurchaseUnownedEnabled = asFlag(need("DeckEditorPurchaseUnownedEnabled"));
    IsChinese = asFlag(need("IsChinese"));
    ScrappingEnabled = asFlag(need("ScrappingEnabled"));
    StoreDynamicMarketEnabled = asFlag(need("StoreDynamicMarketEnabled"));
    StoreFeaturedPacksEnabled = asFlag(need("StoreFeaturedPacksEnabled"));
    StorePromoCodesEnabled = asFlag(need("StorePromoCodesEnabled"));
    StoreSinglesEnabled = asFlag(need("StoreSinglesEnabled"));
    StoreSinglesDualCurrencyEnabled = asFlag(need("StoreSinglesDualCurrencyEnabled"));
    StoreSinglesGemToGoldMultiplier = asInt(need("StoreSinglesGemToGoldMultiplier"));
    StoreStarterPacksEnabled = asFlag(need("StoreStarterPacksEnabled"));
    StoreShowPackRarityChances = asFlag(need("StoreShowPackRarityChances"));
    TournamentsPurchaseMissingCardsEnabled = asFlag(need("TournamentsPurchaseMissingCardsEnabled"));
    TournamentsMinigameEnabled = asFlag(need("TournamentsMinigameEnabled"));
    TournamentCreditsFirstTimePurchaseBonusEnabled = asFlag(need("TournamentCreditsFirstTimePurchaseBonusEnabled"));

    // Multiplies before the conversion to a whole number, so that parts of a minute count: 1.5
    // minutes become 90 seconds.
    const auto secondsOf = [&object](std::string_view minutes) { return toInt32(asNumber(member(object, minutes)) * 60); };
    AntiAddictionFatiguedSeconds = secondsOf("AntiAddictionFatiguedMinutes");
    AntiAddictionUnhealthySeconds = secondsOf("AntiAddictionUnhealthyMinutes");
    AntiAddictionOfflineResetSeconds = secondsOf("AntiAddictionOfflineResetMinutes");
    AntiAddictionUnhealthyReminderSeconds = secondsOf("AntiAddictionUnhealthyReminderMinutes");

    VersionStringOverride = asText(member(object, "VersionStringOverride"));
    // An absent key leaves the default of the header in place, such as 4 to 20 characters for a
    // guild name.
    const auto take = [&object](std::string_view key, int& length) {
        if (has(object, key)) length = asInt(member(object, key));
    };
    take("GuildNameMinLength", GuildNameMinLength);
    take("GuildNameMaxLength", GuildNameMaxLength);
    take("DeckNameMaxLength", DeckNameMaxLength);
    if (has(object, "CanPlayersRename")) CanPlayersRename = asFlag(member(object, "CanPlayersRename"));
}
