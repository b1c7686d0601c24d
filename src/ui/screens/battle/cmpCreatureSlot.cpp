#include "cmpCreatureSlot.h"
#include "cBattleMgr.h"
#include "cEffect.h"
#include "cUtils.h"
#include "cardface/cmpCardTooltip.h"
#include "frame/cBoxLabel.h"
#include "frame/shortcuts.h"

namespace {
using perf = cPerformanceConfig;
constexpr cEffectDef HIGHLIGHT{"assets/swf/card_highlighted_gpu", &perf::BattleCardHighlightedSwfEnabled};
constexpr cEffectDef ACTIVITY{effects::CARD_ACTS, &perf::BattleCardDoingSomethingSwfEnabled, 1};
constexpr cEffectDef TOMBSTONE{"assets/swf/tombstone", &perf::BattleCreatureCorpseSwfEnabled, 1};
constexpr cEffectDef CORPSE_REMOVED{"assets/swf/effect_corpseremoved", &perf::BattleCreatureRemoveCorpseSwfEnabled, .5};
constexpr cEffectDef HEALED{"assets/swf/heal", &perf::BattleCreatureHealingSwfEnabled, 1};
constexpr cEffectDef SLOWED{"assets/swf/statuseffect_slow", &perf::BattleCreatureSlowedSwfEnabled, 1.1};
constexpr double CARD_SCALE = int(eCardScale::CARD_SCALE_SMALL) / 100.;
}

cmpCreatureSlot::cmpCreatureSlot(cCreatureSlotInst& creatureSlotInst, std::function<void(cmpCreatureSlot&)> slotClickCB)
    : cBattleWidget(CMP_WIDTH, CMP_HEIGHT), mSlotInst(creatureSlotInst), mSlotClickCB(std::move(slotClickCB)) {
    mRemoveCorpseButton = CreateButton("card_clear", "battle_remove_corpse_button", [this](cComponentData&) { RemoveCorpseClicked(); });
    mDefendButton = CreateButton("card_defend", "battle_defend_button", [this](cComponentData&) { DefendClicked(); });
    mDefendButton->MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    mDefendButton->filters = {cQuorvansUiConstants::DropShadow};
    mRemoveCorpseButton->filters.clear();
    mCancelDefendImage = mDefendButton->AddChildComponent(mUiFactory.CreateImage(4, 5, "cancel"));
    mBackground = mUiFactory.CreateImage(0, 0, "battle_card_blank");

    mCard = mUiFactory.AddComponent(0, 0, ui::New<cmpDynamicCard>(true, mSlotInst.At.Team, eCardScale::CARD_SCALE_SMALL));
    mDefendingMark = mCard->AddChildComponent(mUiFactory.CreateImage(0, 0, "card_defending", {.bitmapDataScale = CARD_SCALE},
        {.hAlign = IsMine() ? eKivoHAlign::LEFT : eKivoHAlign::RIGHT, .vAlign = eKivoVAlign::CENTER, .visible = false}));
    mTombstone = mUiFactory.CreateImage(0, 0, "tombstone_image", {.bitmapDataScale = CARD_SCALE},
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .visible = false});

    constexpr float BRIGHTER = 1.15f;                   // the usual light would bleach a card
    mMouseOverColourTransform.mul = {BRIGHTER, BRIGHTER, BRIGHTER, 1};
    mEffectLayer = mMainContainer->Add(ui::New<ui::Node>());
    mEffectLayer->pointer = mEffectLayer->pointerChildren = false;

    SetCustomClickCB([this](cComponentData&) { Clicked(); });
    SetCustomMouseOverCB([this](cComponentData&) { ShowTooltipOfCreature(); });
    placeCardTooltip(*this, IsMine() ? eKivoHAlign::RIGHT : eKivoHAlign::LEFT);
}

cmpCreatureSlot::~cmpCreatureSlot() = default;

void cmpCreatureSlot::CleanUp() {
    for (cEffect* effect : {&mHighlightEffect, &mActivityEffect, &mTombstoneEffect, &mCorpseRemovedEffect, &mHitOrHealEffect, &mSlowEffect})
        effect->Stop();
    mSlotClickCB = nullptr;
    cBattleWidget::CleanUp();
}

ui::Ref<cKivoImage> cmpCreatureSlot::CreateButton(const char* iconName, std::string_view title, cKivoCB clickCB) {
    auto button = mUiFactory.CreateQuorvansButton(0, 0, cQuorvansUiConstants::BUTTON_SIZE_54_135, std::move(clickCB), "", {},
        {.hAlign = eKivoHAlign::RIGHT, .vAlign = eKivoVAlign::CENTER, .visible = false});
    button->AddChildComponent(mUiFactory.CreateImage(4, 5, iconName));
    const std::string key(title);
    addText(*button, {44, 5, 86, 24}, cQuorvansUiConstants::LabelStyleWhiteKelmScot, 20, {.text = L(key)});
    addText(*button, {44, 29, 86, 18}, cQuorvansUiConstants::LabelStyleHeaderKomika, 15, {.text = L(key + "_cost")});
    return button;
}

bool cmpCreatureSlot::IsMine() const { return mSlotInst.At.Team == cBattleMgr::MY_TEAM; }

// ---- taps

void cmpCreatureSlot::Clicked() {                       // also after each tap on a button
    if (TutorialWaitingDefend || TutorialWaitingForRemoveCorpse || mStepEnded == timer().Now()) return;
    if (TutorialWaitingForSlotClick && manager().CurrentBattle().IsActing()) return;         // nothing would come of it
    const bool wasAwaited = TutorialWaitingForSlotClick;
    if (auto callback = mSlotClickCB) callback(*this);
    if (wasAwaited) EndStep(TutorialWaitingForSlotClick);
}

// The next step may wait for this very slot: the same tap does not end that one, too.
void cmpCreatureSlot::EndStep(bool& awaited) {
    if (!std::exchange(awaited, false)) return;
    mStepEnded = timer().Now();
    tutorialActionComplete();
}

void cmpCreatureSlot::DefendClicked() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    if (mSlotInst.Creature()) runAction(std::make_shared<cCreatureDefendBattleAction>(mSlotInst.At.Team, mSlotInst.At.Slot));
    EndStep(TutorialWaitingDefend);
}

void cmpCreatureSlot::RemoveCorpseClicked() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    if (IsMine()) {
        runAction(std::make_shared<cRemoveCorpseBattleAction>(mSlotInst.At.Team, mSlotInst.At.Slot));
        if (!CleanedUp()) Play(mCorpseRemovedEffect, *mEffectLayer, CORPSE_REMOVED);
    }
    EndStep(TutorialWaitingForRemoveCorpse);
}

void cmpCreatureSlot::ShowTooltipOfCreature() {
    const cCreatureInst* creature = mSlotInst.Creature();
    if (!creature) return;
    if (IsMine()) cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_MOUSEOVER);
    if (!Tooltip()) {
        const cCardBattle& battle = manager().CurrentBattle();
        const eTeam team = mSlotInst.At.Team;
        SetTooltip(ui::New<cmpCardTooltip>(creature->DefId, true, team, battle.IsCardFoil(creature->DefId, team),
                                           battle.IsCardLimitedEdition(creature->DefId, team)));
    }
    static_cast<cmpCardTooltip&>(*Tooltip()).UpdateCreatureSlotTooltip(*creature);
}

// ---- display

void cmpCreatureSlot::UpdateDisplay(bool targetHighlight) {
    if (CleanedUp()) return;
    ShowDamage();
    ShowActions();
    ShowCard();
    constexpr ui::Filter AI_TARGET{.colour = 0xFFFF0099, .blur = 12, .strength = 20};
    mBackground->filters.assign(mSlotInst.IsCurrentAITarget, AI_TARGET);
    ShowHighlight(mSelected || targetHighlight);
}

void cmpCreatureSlot::ShowDamage() {
    constexpr double HALF_A_NUMBER = 28;                // all of it on this card: the next one is near
    const auto within = [](double length) { return HALF_A_NUMBER + RandomPart() * (length - 2 * HALF_A_NUMBER); };
    int sum = 0;
    eDamageTypes type = NO_DAMAGE;
    for (auto& queue = mSlotInst.DamageTakenToDisplay; !queue.empty(); queue.pop_back()) {
        sum += queue.back().Amount;
        type = queue.back().Type;
        floatDamage(*mFloats, queue.back().Amount, within(CMP_WIDTH), within(CMP_HEIGHT));
    }
    if (sum == 0 || mHitOrHealEffect.IsPlaying()) return;
    Play(mHitOrHealEffect, *mEffectLayer, sum < 0 ? HEALED : type == MAGICAL ? effects::MAGIC_HIT : effects::HIT);
}

void cmpCreatureSlot::ShowActions() {
    cCreatureInst* creature = mSlotInst.Creature();
    const bool hasActed = creature && std::exchange(creature->UsedTurnEffect, false);
    if (!mSlotInst.StateChangesToDisplay.empty() || hasActed) Play(mActivityEffect, *mCard, ACTIVITY);
    mSlotInst.StateChangesToDisplay.clear();
    if (std::exchange(mSlotInst.ShowRemoveCorpseSwf, false)) Play(mCorpseRemovedEffect, *mEffectLayer, CORPSE_REMOVED);

    if (!creature) return;
    const bool isSlow = creature->AbilityValue(SLOW) > 0;
    if (isSlow && !mSlowShown) Play(mSlowEffect, *mEffectLayer, SLOWED);
    mSlowShown = isSlow;
}

void cmpCreatureSlot::ShowCard() {
    for (auto& button : {mRemoveCorpseButton, mDefendButton}) {
        timer().KillTweens(button);
        button->visible = false;
        button->SetRight(0);
    }
    const cCreatureInst* creature = mSlotInst.Creature();
    mDefendingMark->visible = mCancelDefendImage->visible = creature && creature->SetToDefend;
    if (!std::exchange(mCard->visible, bool(creature)) && creature) LandCard();
    if (!creature) SetTooltip(nullptr);
    if (mSlotInst.HasCorpse()) return ShowCorpse(*creature);

    mCard->filters.clear();
    mTombstone->visible = false;
    if (!creature) return;
    DrawFace(*creature);
    if (IsMine() && cConstants::FEATURE_ENABLED_SET_AGGRESSION && mSelected && manager().Condition_CanCreatureDefend(mSlotInst))
        SlideOut(*mDefendButton);
}

void cmpCreatureSlot::LandCard() {
    constexpr double ABOVE = 24, SECONDS = .2;
    mCard->y = -ABOVE;
    mCard->alpha = 0;
    timer().Animate(mCard, SECONDS).To<&ui::Node::y>(0).To<&ui::Node::alpha>(1);
}

void cmpCreatureSlot::ShowCorpse(const cCreatureInst& corpse) {
    DrawFace(corpse);
    mCard->filters = {cQuorvansUiConstants::ColorFilterDisabled};
    if (!mTombstoneEffect.IsPlaying() && !mTombstone->visible)
        Play(mTombstoneEffect, *mEffectLayer, TOMBSTONE, [this] { mTombstone->visible = mSlotInst.HasCorpse(); });
    mRemoveCorpseButton->SetEnabled(manager().CurrentBattle().Hero(mSlotInst.At.Team).Mana >= cConstants::REMOVE_CORPSE_COST);
    if (IsMine() && cConstants::FEATURE_ENABLED_REMOVE_CORPSE && mSelected) SlideOut(*mRemoveCorpseButton);
}

void cmpCreatureSlot::DrawFace(const cCreatureInst& creature) {
    if (mCard->CachedCreatureInstString == creature.toString()) return;
    mCard->UpdateWithCreatureInst(creature);
    if (Tooltip() && Tooltip()->visible) static_cast<cmpCardTooltip&>(*Tooltip()).UpdateCreatureSlotTooltip(creature);     // it is being read
}

void cmpCreatureSlot::SlideOut(cKivoImage& button) {
    constexpr double GAP = 6, SECONDS = .5;
    button.visible = true;
    timer().Animate(&button, SECONDS).To<&cKivoComponent::Right, &cKivoComponent::SetRight>(CMP_WIDTH + GAP);
}

void cmpCreatureSlot::ShowHighlight(bool on) {
    if (on == mHighlighted) return;
    mHighlighted = on;
    MouseOverSound = on ? cKivoSounds::MOUSE_DEFAULT_MOUSEOVER : cKivoSounds::NONE;
    mHighlightEffect.Stop();
    if (!on) return;
    constexpr double CLIP_EDGE = 16;                    // the light lies outside of the card
    mHighlightEffect.Play(*mBackground, HIGHLIGHT, {.Scale = CARD_SCALE, .X = -CLIP_EDGE * CARD_SCALE, .Y = -CLIP_EDGE * CARD_SCALE});
}

void cmpCreatureSlot::Play(cEffect& effect, ui::Node& layer, const cEffectDef& def, std::function<void()> done) {
    effect.Play(layer, def, {.Scale = CARD_SCALE}, std::move(done));
}
