// The animated effects that a weak device can do without.
#pragma once

// Holds one switch for each of a set of animated effects, in battle, on cards, on the daily chest
// and in the store. They all start as true, so an object built without values leaves the effects
// on, and whoever wants fewer has to set them to false. The struct only stores the values and
// tells nobody of a change, so readers see what stands when they look.
struct cPerformanceConfig {
    bool BattlePlayerHealthChangedSwfEnabled = true, BattlePlayerManaChangedSwfEnabled = true;
    bool BattleHeroTakingMagicDamageSwfEnabled = true, BattleHeroTakingDamageSwfEnabled = true;
    bool BattleHeroAbilityProgressSwfEnabled = true, BattleHeroAbilitySelectedSwfEnabled = true;
    bool BattleHeroAbilityUsedSwfEnabled = true, BattleHeroAbilitySlideoutSwfEnabled = true;
    bool BattleCardHighlightedSwfEnabled = true, BattleCardDoingSomethingSwfEnabled = true;
    bool BattleCreatureCorpseSwfEnabled = true, BattleCreatureRemoveCorpseSwfEnabled = true;
    bool BattleCreatureTakingMagicDamageSwfEnabled = true, BattleCreatureTakingDamageSwfEnabled = true;
    bool BattleCreatureHealingSwfEnabled = true, BattleCreatureSlowedSwfEnabled = true;
    bool BattleGearTurnActionSwfEnabled = true;
    bool BattleRuneWordSwfEnabled = true, BattleRuneWordUsedSwfEnabled = true;
    bool DynamicCardHighlighedSwfEnabled = true, DynamicCardFoilSwfEnabled = true;
    bool StaticCardFoilSwfEnabled = true, StaticCardShimmerSwfEnabled = true;
    bool DailyChestGlowSwfEnabled = true, DailyChestRewardGlowSwfEnabled = true;
    bool StoreGemSparkleSwfEnabled = true;
};
