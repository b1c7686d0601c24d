#include "cmpDynamicCard.h"
#include "cBattleMgr.h"
#include "cCreatureInst.h"
#include "cGearInst.h"
#include "cPerformanceConfig.h"
#include "cPlayerDataMgr.h"
#include "frame/cQuorvansUiConstants.h"
#include "cResourceMgr.h"
#include "cWorldInst.h"
#include "cardParts.h"

using ui::Ref;
using Look = cQuorvansUiConstants;

namespace {

constexpr double BORDER = cmpDynamicCard::CARD_BORDER_SIZE;
constexpr std::uint32_t CHANGED_COST = 0x00FFFF, WOUNDED = 0xFF8185;
constexpr int FADE_ALPHA = 0x7F;

void centre(ui::Node& node) {
    node.x = (cmpDynamicCard::CARD_WIDTH - node.Width()) / 2;
    node.y = (cmpDynamicCard::CARD_HEIGHT - node.Height()) / 2;
}

} // namespace

void cmpDynamicCard::cNumber::Show(int value, std::uint32_t colour) const {
    Label->SetText(std::to_string(value));
    Label->SetColour(colour);
    Label->x = Box.x + (Box.w - Label->TextWidth()) / 2;
    Label->y = Box.y + (Box.h - Label->TextHeight()) / 2;
}

cmpDynamicCard::cmpDynamicCard(bool inGame, eTeam team, double scale) : mIsInGame(inGame), mTeam(team) {
    mFace = Add(ui::New<ui::Node>());
    mHighlightLayer = mFace->Add(ui::New<ui::Node>());
    mPicture = mFace->Add(ui::New<ui::Node>());
    for (auto* layer : {&mArt, &mTopFade, &mBottomFade, &mFrame}) *layer = mPicture->Add(ui::New<ui::Picture>());
    mArt->y = mTopFade->y = BORDER;
    for (auto& fade : {mTopFade, mBottomFade}) fade->x = BORDER, fade->scaleX = CARD_WIDTH - 2 * BORDER;
    mBadge = mFace->Add(ui::New<ui::Picture>());
    mBadgeNumber = mFace->Add(cardNumber(100));

    mForeground = mFace->Add(ui::New<ui::Node>());
    mNames = mForeground->Add(ui::New<cCardNames>(1, 21, 18));
    mNames->Faction->alpha = .75;
    mDescription = mForeground->Add(cardDescription());
    mDescription->x = BORDER;
    const double foot = CARD_HEIGHT - 5 - 46;
    for (auto [number, box] : {std::pair{&mCost, ui::Rect{211, 9, 40, 40}}, {&mAttack, {27, foot, 32, 46}},
                               {&mHealth, {CARD_WIDTH - 27. - 32, foot, 32, 46}}})
        *number = {mForeground->Add(cardNumber()), box};
    mIcons = mForeground->Add(ui::New<ui::Node>());
    mFoilLayer = mForeground->Add(ui::New<ui::Node>());
    mNotImplemented = mForeground->Add(cardPicture("NotImplemented"));
    mNeedsTweaks = mForeground->Add(cardPicture("NeedsTweaks"));
    mSickness = mFace->Add(cardPicture("summoningSickness"));
    for (auto& mark : {mNotImplemented, mNeedsTweaks, mSickness, mBadge}) {
        centre(*mark);
        mark->visible = false;
    }
    mNotImplemented->alpha = mNeedsTweaks->alpha = .8;
    mBadge->filters = mSickness->filters = {Look::DropShadow};
    hand = true;
    pointerChildren = false;
    ResizeDynamicCard(scale);
}

void cmpDynamicCard::CleanUp() {
    SafeCleanUpSwf(mFoilSwf);
    SafeCleanUpSwf(mHighlightSwf);
    cKivoComponent::CleanUp();
}

// ---- drawing

void cmpDynamicCard::UpdateWithCreatureInst(const cCreatureInst& creature, bool ignoreStates) {
    UpdateCard(creature.CreatureDef, {.Creature = &creature, .IgnoreStates = ignoreStates});
}

void cmpDynamicCard::UpdateCard(const cCardDef& card, const cCardShown& shown) {
    mCardDef = &card;
    mState = shown.Creature ? shown.Creature->GetDisplayState() : "";
    if (shown.Creature) CachedCreatureInstString = shown.Creature->toString();
    if (shown.Gear) CachedGearInstString = shown.Gear->toString();
    ShowArt(true);
    mFrame->image = cGlobals::CardCache->GetCardFrame(card);
    mNotImplemented->visible = !card.CardCreated;
    mNeedsTweaks->visible = card.CardNeedsWork();
    ShowTexts(shown);
    ShowCost(shown);
    ShowStats(shown);
    ShowIcons(shown.Creature);
    ShowBadges(shown);
}

void cmpDynamicCard::ShowArt(bool loadWhatIsMissing) {
    const cCardCache::cArt art = cCardCache::FindArt(*mCardDef, mState);
    mArt->image = art.Image;
    mArt->x = (CARD_WIDTH - mArt->Width()) / 2;
    if (art.Missing.empty() || !loadWhatIsMissing) return;
    cResourceMgr::GetInstance().LoadAssets({art.Missing}, Bind([this](bool success) {
        if (success) ShowArt(false);                    // of the card that it shows by then
    }));
}

void cmpDynamicCard::ShowTexts(const cCardShown& shown) {
    // The battle knows the copies in its decks. Later, lists and popups must not go on asking it.
    const bool asksBattle = mIsInGame && cGlobals::BattleManager;
    const int id = mCardDef->DefId;
    const bool isLimited = asksBattle ? manager().CurrentBattle().IsCardLimitedEdition(id, mTeam)
                                      : shown.PlayerData && shown.PlayerData->IsLimitedEditionCard(id);
    const bool isFoil = asksBattle ? manager().CurrentBattle().IsCardFoil(id, mTeam) : shown.PlayerData && shown.PlayerData->IsFoilCard(id);
    if (!isFoil) SafeCleanUpSwf(mFoilSwf);
    else if (!mFoilSwf && cGlobals::PerformanceConfig->DynamicCardFoilSwfEnabled)
        mFoilSwf = cGlobals::SwfCache->Show(*mFoilLayer, "assets/swf/foil", 1, ui::Blend::Overlay);

    mNames->Show(mCardDef->CardNameLocalized(), shown.Creature ? shown.Creature->Quorvan : mCardDef->Quorvan, isLimited);
    mTopFade->image = cardFade(titleFadeHeight(*mNames->Name), true, FADE_ALPHA);
    showDescription(*mDescription, mCardDef->DescriptionLocalized());
    mBottomFade->image = cardFade(mDescription->TextHeight() + 60, false, FADE_ALPHA);
    mBottomFade->y = mDescription->y = CARD_HEIGHT - mBottomFade->Height();
}

void cmpDynamicCard::ShowCost(const cCardShown& shown) {
    CardCost = mCardDef->ManaCost;
    if (mIsInGame && shown.InHand) CardCost = manager().GetModifiedCardCost(*mCardDef, mTeam);
    else if (mIsInGame && shown.Creature) CardCost = shown.Creature->ManaCost;
    else if (mIsInGame && shown.Gear) CardCost = shown.Gear->ManaCost;
    const bool isChanged = mIsInGame && shown.InHand && CardCost != mCardDef->ManaCost;
    mCost.Show(CardCost, isChanged ? CHANGED_COST : Look::COLOR_WHITE);
}

void cmpDynamicCard::ShowStats(const cCardShown& shown) {
    const auto* card = dynamic_cast<const cCreatureCardDef*>(mCardDef);
    const auto* world = dynamic_cast<const cWorldCardDef*>(mCardDef);
    mAttack.Label->visible = card;
    mHealth.Label->visible = card || world;
    if (world) mHealth.Show(world->TurnDuration);
    if (!card) return;
    const cCreatureInst* creature = shown.Creature;
    const int health = creature ? std::max(0, creature->Health) : card->Health;
    mAttack.Show(creature ? std::max(0, creature->Attack()) : card->Attack);
    mHealth.Show(health, creature && health != creature->MaxHealth() ? WOUNDED : Look::COLOR_WHITE);
}

void cmpDynamicCard::ShowIcons(const cCreatureInst* creature) {
    mIcons->CleanUp();
    mIcons->Remove();
    mIcons = mForeground->Add(ui::New<ui::Node>(), 2);
    const auto* card = dynamic_cast<const cCreatureCardDef*>(mCardDef);
    if (!card) return;
    const auto levelOf = [&](eAbilities name) {
        return creature && creature->IsAlive ? creature->AbilityValue(name) : card->Abilities[std::size_t(name)];
    };
    const auto show = [&](auto names, bool atRight) {
        constexpr int IN_COLUMN = 6;
        constexpr double MARGIN = 12, TOP = 60, SIDE = 34, DOWN = SIDE - 3, ACROSS = SIDE - 4;
        std::vector<Ref<ui::Node>> icons;
        for (eAbilities name : names)
            if (const int level = levelOf(name); level > 0) icons.push_back(mIcons->Add(abilityIcon(name, level)));
        const int columns = (int(icons.size()) + IN_COLUMN - 1) / IN_COLUMN;
        const double left = atRight ? CARD_WIDTH - MARGIN - SIDE - (columns - 1) * ACROSS : MARGIN;
        for (int i = 0; i < int(icons.size()); ++i) {
            icons[std::size_t(i)]->x = left + i / IN_COLUMN * ACROSS;
            icons[std::size_t(i)]->y = TOP + i % IN_COLUMN * DOWN;
        }
    };
    if (creature) {
        show(ALL_POSITIVE_ABILITIES, true);
        show(ALL_STATUS_EFFECTS, false);
        return;
    }
    std::array<eAbilities, std::size_t(ALL_ABILITIES)> all;
    for (std::size_t i = 0; i < all.size(); ++i) all[i] = eAbilities(i);
    show(all, true);
}

void cmpDynamicCard::ShowBadges(const cCardShown& shown) {
    const cCreatureInst* creature = shown.Creature;
    const int tribute = creature ? creature->Tribute() : 0;
    const bool isSick = creature && tribute <= 0 && !shown.IgnoreStates && creature->HasSummoningSickness;
    const int slow = creature && tribute <= 0 && !shown.IgnoreStates && !isSick ? creature->AbilityValue(SLOW) : 0;
    const int turnsLeft = shown.World ? shown.World->TurnsLeft : 0;
    const int number = std::max({tribute, slow, turnsLeft});

    mSickness->visible = isSick;
    mBadge->visible = mBadgeNumber->visible = number > 0;
    if (number > 0) {
        mBadge->image = cResourceMgr::GetInstance().getBitmapAsset(tribute > 0 ? "tribute" : "clock");
        mBadgeNumber->SetText(std::to_string(number));
        centre(*mBadge);
        centre(*mBadgeNumber);
    }
    const bool isIdle = isSick || tribute > 0 || slow > 0;
    mPicture->colour = mForeground->colour = cKivoConstants::ButtonColorTransforms(isIdle ? eKivoButtonState::DISABLED : eKivoButtonState::NORMAL);
}

// ---- use

void cmpDynamicCard::UpdateCardHighlighted(bool on) {
    if (on == mHighlighted) return;
    mHighlighted = on;
    if (!on) SafeCleanUpSwf(mHighlightSwf);
    else mHighlightSwf = cGlobals::SwfCache->Show(*mHighlightLayer, "assets/swf/card_highlighted_gpu");
}

void cmpDynamicCard::ResizeDynamicCard(double scale) {
    SCALE = scale / 100;
    mFace->scaleX = mFace->scaleY = SCALE;
}

double cmpDynamicCard::NameBottom() const { return (mNames->Name->y + mNames->Name->TextHeight()) * SCALE; }

void cmpDynamicCard::ReturedToCache() {
    SafeCleanUpSwf(mFoilSwf);
    UpdateCardHighlighted(false);
    SetEnabled(true);
    SetIsButton(false);
    for (auto setCallback : {&cKivoComponent::SetCustomClickCB, &cKivoComponent::SetCustomMouseOverCB, &cKivoComponent::SetCustomMouseOutCB,
                             &cKivoComponent::SetCustomMouseDownCB, &cKivoComponent::SetCustomMouseUpCB, &cKivoComponent::SetCustomMouseMoveCB})
        (this->*setCallback)(nullptr);
    SetTooltip(nullptr);
    SetTooltipFunction(nullptr);
    filters.clear();
    colour = {};
    ComponentData = nullptr;
    ResetAlignmentProperties();
}
