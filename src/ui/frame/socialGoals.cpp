#include "socialGoals.h"
#include "cAchievementMgr.h"
#include "cDefDataMgr.h"
#include "cHeroDef.h"
#include "cHeroStarDef.h"
#include "cPlayerDataMgr.h"
#include "cResourceMgr.h"
#include "cardface/cmpCardTooltip.h"
#include "cardface/cmpStaticCard.h"
#include "cmpHeader.h"
#include "frame/shortcuts.h"
#include "popups/cmpSocialUnlockPopup.h"
#include "services/cAmfMgr.h"

using Look = cQuorvansUiConstants;

static ui::Ref<cKivoImage> pictureOf(const char* name) { return ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAsset(name)); }

bool areGoalsShared() { return cmpSocialCheckBoxPostToWall::IsOffered(); }

static void queue(cSocialUnlockPopupData data) {
    popups().QueueGenericKivoComponentPopup(ui::New<cmpSocialUnlockPopup>(std::move(data)));
}

static void takeReward(const cServiceResult& result) {
    const auto refresh = [] { cGlobals::Header->Update(); };
    if (result.result == cServiceResult::OK) player().ProcessMailbox(member(result.data, "mailboxData"), refresh);
    else refresh();
}

void queueSharedGoal(const cAchievementDef& goal) {
    const int gems = goal.RewardCurrencyTwo;
    auto picture = pictureOf("gem_earned");
    picture->filters = {Look::DropShadow};
    picture->AddChildComponent(ui::New<cKivoLabel>(Look::LabelStyleHeaderKelmScot.FontName, Scale(30), cKivoLabelOptions{
        .filters = Look::LabelStyleHeaderKelmScot.Filters, .fontColor = Look::LabelStyleHeaderKelmScot.Color, .text = "x" + std::to_string(gems)}))
        ->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
    std::string message = replaceFirst(L("social_unlock_popup_achievement_message"), "[Description]", goal.Description());
    for (const auto& [placeholder, value] : {std::pair{"[Amount]", std::to_string(cAchievementMgr::GetRequiredValue(goal))},
                                             {"[RewardGems]", std::to_string(gems)}, {"[Gems]", L(gems > 1 ? "currency_2_plural" : "currency_2")}})
        message = replaceFirst(std::move(message), placeholder, value);
    queue({.TitleText = L("social_unlock_popup_achievement_title"), .ImageComponent = picture, .HeaderText = goal.Name(), .MessageText = message,
           .ClosedCB = [id = goal.DefId] {
               if (player().GetAchievement(id)) return; // found twice before the first popup closed
               player().AddAchievement(id);
               cAmfMgr::GetInstance().AddAchievement(id, takeReward);
           }, .WallpostType = "achievement", .WallpostReplacements = {{"[achievement]", goal.Name()}}});
}

void queueSharedStar(int heroId, const cHeroStarDef& star) {
    const cHeroStarRewardDef& reward = game().HeroStarRewards().at(std::size_t(star.DefId - 1));
    const std::string& hero = game().GetHeroDef(heroId).HeroName();
    std::string message = replaceFirst(L("social_unlock_popup_hero_star_message"), "[Hero]", hero);
    message = replaceFirst(replaceFirst(std::move(message), "[amount]", std::to_string(reward.Amount)), "[currency]",
                           L(reward.Type == cBattleReward::TYPE_COINS ? "currency_1_plural" : "currency_2_plural"));
    queue({.TitleText = L("social_unlock_popup_hero_star_title"), .ImageComponent = pictureOf("achievement_star"),
           .HeaderText = L("hero_achievement_" + std::to_string(heroId) + "_" + std::to_string(star.DefId) + "_name"), .MessageText = message,
           .ClosedCB = [heroId, id = star.DefId] {
               if (player().IsHeroAchievementUnlocked(heroId, id)) return;
               cAmfMgr::GetInstance().AddHeroStar(heroId, id, [heroId, id](const cServiceResult& result) {
                   if (result.result == cServiceResult::OK) player().AddHeroAchievement(heroId, id);
                   takeReward(result);
               });
           }, .WallpostType = "hero_star", .WallpostReplacements = {{"[heroName]", hero}}});
}

void queueSharedCard(int card) {
    constexpr int SCALE = 30;
    const cCardDef& def = game().GetCardDef(card);
    const auto picture = ui::New<cmpStaticCard>(card, SCALE);
    picture->AllowMouseOverVisualChanges = false;
    picture->SetTooltip(ui::New<cmpCardTooltip>(card, false));
    picture->filters = {Look::DropShadow};
    const bool isGuildCard = toUpper(def.Expansion) == "GUILD";
    queue({.TitleText = L("social_unlock_popup_promo_title"), .ImageComponent = picture, .HeaderText = def.CardNameLocalized(),
           .MessageText = L("social_unlock_popup_promo_message"), .WallpostType = isGuildCard ? "guild_card_unlock" : "card_unlock",
           .WallpostReplacements = {{"[cardName]", def.CardNameLocalized()}}});
}
