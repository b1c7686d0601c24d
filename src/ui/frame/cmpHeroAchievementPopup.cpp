#include "cmpHeroAchievementPopup.h"
#include "cDefDataMgr.h"
#include "cHeroDef.h"
#include "cHeroStarDef.h"
#include "cQuorvansSounds.h"
#include "cSceneMgr.h"
#include "screens/heroes/scenedataHeroes.h"
#include "services/cAmfMgr.h"
#include "shortcuts.h"

using Look = cQuorvansUiConstants;

cmpHeroAchievementPopup::cmpHeroAchievementPopup(int heroId, int starDefId)
    : cmpSlideOut({"slide_out_heroQuest", "achievement_star", "assets/swf/yellowCheevo", Scale(38), cQuorvansSounds::SLIDEOUT_HERO_STAR}),
      mHeroId(heroId), mStarDefId(starDefId) {
    constexpr double TEXT_X = 110, TEXT_WIDTH = 340;
    const std::string text = replaceFirst(replaceFirst(L("achievement_popup_hero_quest_complete_text"), "[hero]",
        game().GetHeroDef(heroId).HeroName()), "[triumph]", std::to_string(starDefId));
    auto heading = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(24), {.text = text});
    cQuorvansKivoFactory::FitLabel(*heading, Scale(TEXT_WIDTH));

    const cHeroStarRewardDef& reward = game().HeroStarRewards().at(std::size_t(starDefId - 1));
    auto icon = mUiFactory.CreateImage(0, 0, reward.Type == reward.TYPE_COINS ? "store_coin" : "store_gem", {}, {.filters = {{Look::DropShadow}}});
    auto amount = mUiFactory.CreateLabel(0, 0, "KelmScot", Scale(30),
        {.filters = {cKivoConstants::GetTextOutlineFilter()}, .text = std::to_string(reward.Amount)});
    auto words = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(30), {.text = L("hero_triumph_slideout_youve_been_text")});
    mBgImage->AddChildComponent(mUiFactory.CreateVGroup(Scale(TEXT_X), 0,
        {heading, mUiFactory.CreateHGroup(0, 0, {words, icon, amount}, Scale(6))}, 0, {.vAlign = eKivoVAlign::CENTER}));
}

void cmpHeroAchievementPopup::Report(std::function<void(const cServiceResult&)> answered) {
    cAmfMgr::GetInstance().AddHeroStar(mHeroId, mStarDefId, std::move(answered));
}

void cmpHeroAchievementPopup::OpenScreen() {
    if (!cSceneMgr::GetInstance().IsShowing(SCENE_TYPE_HEROES))
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_HEROES, std::make_shared<scenedataHeroes>(mHeroId));
}
