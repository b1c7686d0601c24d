#include "cmpDailyChest.h"
#include "cBattleReward.h"
#include "cDefDataMgr.h"
#include "cPerformanceConfig.h"
#include "cardface/cmpCardTooltip.h"
#include "cardface/cmpStaticCard.h"
#include "frame/cQuorvansSounds.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;
using ui::Ref;

cmpDailyChest::cmpDailyChest(cKivoCB clickCB, bool showLabels)
    : mShowLabels(showLabels), mContainer(mUiFactory.CreateContainer(0, 0, Scale(WIDTH), Scale(HEIGHT))) {
    if (clickCB) {
        const auto clicked = [this, clickCB = std::move(clickCB)](cComponentData&) { clickCB(EnsureData()); };
        mChest = mUiFactory.CreateImageButton(0, 0, "chest_closed", {.clickCB = clicked},
            {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    } else mChest = mUiFactory.CreateImage(0, 0, "chest_closed");
    if (cGlobals::PerformanceConfig->DailyChestGlowSwfEnabled) PlayEffect(*mContainer, "chestGlow", 1, {});
}

void cmpDailyChest::CleanUp() {
    SafeCleanUpSwf(mEffect);
    cKivoComponent::CleanUp();
}

void cmpDailyChest::PlayEffect(ui::Node& over, const std::string& name, double scale, ui::Point at) {
    SafeCleanUpSwf(mEffect);
    const auto play = [=](cKivoSwf& clip) {
        if (!clip.HasClip()) return;
        clip.x = Scale(at.x), clip.y = Scale(at.y);
        clip.scaleX = clip.scaleY = Scale(scale);
        clip.visible = true;
        clip.Play();
    };
    mEffect = over.Add(cGlobals::SwfCache->GetSwf("assets/swf/" + name, play));
    mEffect->pointer = mEffect->pointerChildren = false;
    play(*mEffect);
}

void cmpDailyChest::OpenChest() {
    mOpened = true;
    SafeCleanUpSwf(mEffect);
    discard(mChest);
    mChest = mUiFactory.CreateImage(0, 0, "chest_open");
}

// ---- what was in it

Ref<cKivoComponent> cmpDailyChest::CreateAmount(const std::string& imageName, int amount, const std::string& effect, double effectScale) {
    constexpr double LABEL_LEFT = 34, LABEL_BOTTOM = 6;
    auto image = mUiFactory.CreateImage(0, 0, imageName);
    if (mOpened && !effect.empty() && cGlobals::PerformanceConfig->DailyChestRewardGlowSwfEnabled) PlayEffect(*image, effect, effectScale, {2, 2});
    image->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(30), {.text = "x" + std::to_string(amount)},
        {.bottom = Scale(LABEL_BOTTOM), .hAlign = eKivoHAlign::LEFT, .left = Scale(LABEL_LEFT), .vAlign = eKivoVAlign::BOTTOM}));
    return image;
}

Ref<cKivoComponent> cmpDailyChest::CreateCard(int id) {
    constexpr double SCALE = 32;
    auto card = ui::New<cmpStaticCard>(id, SCALE);
    card->SetCustomMouseOverCB([this, id](cComponentData&) {
        if (!Tooltip()) SetTooltip(ui::New<cmpCardTooltip>(id));
    });
    if (mOpened && cGlobals::PerformanceConfig->DailyChestRewardGlowSwfEnabled) {
        constexpr double CLIP_WIDTH = 320, CLIP_HEIGHT = 422;           // the card's frame shines, and a little beyond it
        PlayEffect(*card, "bundleCard", SCALE / 100, {(card->Width() - CLIP_WIDTH * SCALE / 100) / 2, (card->Height() - CLIP_HEIGHT * SCALE / 100) / 2});
    }
    return card;
}

Ref<cKivoComponent> cmpDailyChest::CreateIngredient(const std::string& name, double scale, int amount) {
    constexpr double SIZE = 80, NAME_TOP = 70, AMOUNT_BOTTOM = 8;
    auto box = ui::New<cKivoContainer>(Scale(SIZE), Scale(SIZE));
    box->AddChildComponent(mUiFactory.CreateImage(0, 0, name, {.bitmapDataScale = Scale(scale)}, CENTRED))->filters = {Look::DropShadow};
    const auto write = [&](const std::string& text, const cKivoOptions& place) {
        box->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(18), {.text = text}, place));
    };
    if (amount > 0) write("x" + std::to_string(amount), {.bottom = Scale(AMOUNT_BOTTOM), .hAlign = eKivoHAlign::RIGHT, .vAlign = eKivoVAlign::BOTTOM});
    if (mShowLabels && Lexists(name + "_name")) write(L(name + "_name"), {.hAlign = eKivoHAlign::CENTER, .top = Scale(NAME_TOP), .vAlign = eKivoVAlign::TOP});
    return box;
}

void cmpDailyChest::SetReward(const cJson& reward) {
    SafeCleanUpSwf(mEffect);
    mChest->AllowMouseOverVisualChanges = false;
    const int type = asInt(member(reward, "type")), value = asInt(member(reward, "value")), amount = asInt(member(reward, "amount"));
    Ref<cKivoComponent> shown;
    switch (type) {
    case cBattleReward::TYPE_COINS: shown = CreateAmount("coin_earned", value, "bundleCoin", .61); break;
    case cBattleReward::TYPE_GEMS: shown = CreateAmount("gem_earned", value, "bundleGem", .62); break;
    case cBattleReward::TYPE_CARD: shown = CreateCard(value); break;
    case cBattleReward::TYPE_STONE: shown = CreateIngredient("stone_" + std::to_string(value), .5, 0); break;
    case cBattleReward::TYPE_ESSENCE: shown = CreateIngredient("essence_" + std::to_string(value), .7, amount); break;
    case cBattleReward::TYPE_ENERGY: shown = CreateAmount("header_energy", value); break;
    case cBattleReward::TYPE_PACK: shown = CreateIngredient("packframe_" + std::to_string(value), .3, amount); break;
    default: break;
    }
    mChest->SetEnabled(false);
    if (!shown) return;
    mContainer->AddChildComponent(shown)->SetAlignmentProperties(CENTRED);

    constexpr double FADE = .5, PAUSE = .6;             // the chosen chest comes first
    if (mOpened) {
        const bool isMagical = type == cBattleReward::TYPE_GEMS ||
                               (type == cBattleReward::TYPE_CARD && game().GetCardDef(value).Rarity >= eRarities::RARE);
        cKivoSounds::Play(isMagical ? cQuorvansSounds::CHEST_OPENED_MAGICAL : cQuorvansSounds::CHEST_OPENED);
    } else shown->filters = {Look::ColorFilterSlightlyDark};
    shown->alpha = 0;
    timer().Animate(shown.get(), FADE).To<&ui::Node::alpha>(1).Delay(mOpened ? 0 : PAUSE);
}
