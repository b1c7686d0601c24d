#include "rewardLook.h"
#include "cDefDataMgr.h"
#include "cResourceMgr.h"
#include "cardface/cmpCardTooltip.h"
#include "cardface/cmpStaticCard.h"
#include "frame/cQuorvansKivoFactory.h"
#include "frame/cTooltipMgr.h"
#include "frame/shortcuts.h"
#include "frame/turnAbout.h"

using ui::Ref;

// Of a stone, an essence or a pack.
static std::string keyOf(const cBattleReward& reward) {
    const char* kind = reward.Type == cBattleReward::TYPE_STONE ? "stone_" : reward.Type == cBattleReward::TYPE_ESSENCE ? "essence_" : "pack_";
    return kind + std::to_string(reward.DefId);
}

Ref<cKivoComponent> rewardPicture(cQuorvansKivoFactory& factory, const cBattleReward& reward, const cRewardSizes& sizes) {
    const auto image = [&](const std::string& name, double scale) { return factory.CreateImage(0, 0, name, {.bitmapDataScale = scale}); };
    const auto money = [&](const std::string& name) { return image((sizes.IsMoneySmall ? "header_" : "") + name, sizes.Money); };
    const auto ingredient = [&](double scale) {
        const std::string key = keyOf(reward), description = key + "_description";
        auto picture = image(key, scale);
        if (sizes.IsExplained) picture->SetTooltip(cTooltipMgr::CreateTitleTextTooltip(L(key + "_name"), Lexists(description) ? L(description) : ""));
        return picture;
    };
    Ref<cKivoComponent> picture;
    switch (reward.Type) {
    case cBattleReward::TYPE_COINS: return money("coin");
    case cBattleReward::TYPE_GEMS: picture = money("gem"); break;
    case cBattleReward::TYPE_CARD:
        picture = ui::New<cmpStaticCard>(reward.DefId, sizes.Card);
        picture->AllowMouseOverVisualChanges = false;
        explainCard(*picture, reward.DefId);
        break;
    case cBattleReward::TYPE_STONE: return ingredient(sizes.Stone);
    case cBattleReward::TYPE_ESSENCE: return ingredient(sizes.Essence);
    case cBattleReward::TYPE_ENERGY: return image("header_energy", sizes.IsMoneySmall ? 1 : 2);
    case cBattleReward::TYPE_PACK: {                    // as wide as a card would be
        constexpr double CARD_WIDTH = 256;
        const std::string name = "packframe_" + std::to_string(reward.DefId);
        const auto whole = cResourceMgr::GetInstance().getBitmapAsset(name);
        return image(name, whole ? CARD_WIDTH * sizes.Card / 100 / whole->Width() : 1);
    }
    default: return ui::New<cKivoContainer>(0, 0);
    }
    if (sizes.Slant != 0) turnAbout(*picture, {picture->Width() / 2, picture->Height() / 2}, sizes.Slant);
    return picture;
}

Ref<cKivoLabel> writeAmount(cQuorvansKivoFactory& factory, cKivoComponent& picture, int amount, double size, ui::Point beyond) {
    return picture.AddChildComponent(factory.CreateLabelWithStyle(0, 0, cQuorvansUiConstants::LabelStyleHeaderKelmScot, Scale(size),
        {.text = "x" + std::to_string(amount)},
        {.bottom = -Scale(beyond.y), .hAlign = eKivoHAlign::RIGHT, .right = -Scale(beyond.x), .vAlign = eKivoVAlign::BOTTOM}));
}

bool isMoney(const cBattleReward& reward) { return reward.Type == cBattleReward::TYPE_COINS || reward.Type == cBattleReward::TYPE_GEMS; }

std::string rewardName(const cBattleReward& reward) {
    switch (reward.Type) {
    case cBattleReward::TYPE_COINS: return L("currency_1_plural");
    case cBattleReward::TYPE_GEMS: return L("currency_2_plural");
    case cBattleReward::TYPE_CARD: return game().GetCardDef(reward.DefId).CardNameLocalized();
    case cBattleReward::TYPE_ENERGY: return L("energy");
    default: return L(keyOf(reward) + "_name");
    }
}

std::string countedRewardName(const cBattleReward& reward) {
    const std::string amount = std::to_string(reward.Amount) + " ";
    if (isMoney(reward)) return amount + (reward.Amount > 1 ? rewardName(reward) : L(reward.Type == cBattleReward::TYPE_COINS ? "currency_1" : "currency_2"));
    return reward.Amount > 1 && reward.Type != cBattleReward::TYPE_CARD ? amount + rewardName(reward) : rewardName(reward);
}

std::string rewardDescription(const cBattleReward& reward, const std::string& ofCards, const std::string& ofMoney) {
    switch (reward.Type) {
    case cBattleReward::TYPE_COINS:
    case cBattleReward::TYPE_GEMS: return L(ofMoney);
    case cBattleReward::TYPE_CARD: {
        const std::string own = game().GetCardDef(reward.DefId).DescriptionLocalized();
        return own.empty() ? L(ofCards) : own;
    }
    case cBattleReward::TYPE_ESSENCE: {
        const std::string own = keyOf(reward) + "_description";
        return L(Lexists(own) ? own : "search_item_found_popup_essence_description");
    }
    case cBattleReward::TYPE_STONE: return L(keyOf(reward) + "_description");
    case cBattleReward::TYPE_PACK: return L(keyOf(reward) + "_details");
    default: return "";
    }
}
