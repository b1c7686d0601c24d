#pragma once
#include "cCardCache.h"
#include "cCardNames.h"
#include "cSwfCache.h"
#include "Picture.h"

class cPlayerDataMgr;
struct cCreatureInst;
struct cGearInst;
struct cWorldInst;

// What a live face shows beside the card itself.
struct cCardShown {
    const cCreatureInst* Creature = nullptr;            // in play
    const cGearInst* Gear = nullptr;
    bool IgnoreStates = false;                          // neither summoning sickness nor slowness
    bool InHand = false;                                // with the cost as it is at the moment
    const cPlayerDataMgr* PlayerData = nullptr;         // outside of battles: whose copies may be foil or limited
    const cWorldInst* World = nullptr;
};

// A card that changes with the battle: its numbers, icons and badges are drawn live.
class cmpDynamicCard : public cKivoComponent {
public:
    static constexpr int CARD_WIDTH = cCardCache::CARD_WIDTH, CARD_HEIGHT = cCardCache::CARD_HEIGHT;
    static constexpr int CARD_BORDER_SIZE = cCardCache::CARD_BORDER_SIZE;

    cmpDynamicCard(bool inGame, eTeam team, double scale);              // in per cent; empty until its first update
    std::string_view ClassName() const override { return "cmpDynamicCard"; }
    void CleanUp() override;

    void UpdateCard(const cCardDef& card, const cCardShown& shown = {});
    void UpdateWithCreatureInst(const cCreatureInst& creature, bool ignoreStates = false);
    void UpdateCardHighlighted(bool on);
    void ResizeDynamicCard(double scale);
    void ReturedToCache();                              // nothing of its borrower stays

    double Width() const override { return CARD_WIDTH * SCALE; }
    double Height() const override { return CARD_HEIGHT * SCALE; }
    const cCardDef* CardDef() const { return mCardDef; }                // drawn last; null before
    const ui::Ref<cKivoLabel>& CardNameLabel() const { return mNames->Name; }   // to be coloured. It is laid out at full size
    double NameBottom() const;                          // below the name is room for more
    double SCALE = 1;                                   // changed by `ResizeDynamicCard` alone
    int CardCost = 0;
    std::string CachedCreatureInstString, CachedGearInstString;         // state texts of what was drawn last

private:
    void ShowArt(bool waitsForIt);
    void ShowTexts(const cCardShown&);
    void ShowDescription();
    void ShowCost(const cCardShown&);
    void ShowStats(const cCardShown&);
    void ShowIcons(const cCreatureInst*);
    void ShowBadges(const cCardShown&);

    const bool mIsInGame;
    const eTeam mTeam;
    bool mHighlighted = false;
    const cCardDef* mCardDef = nullptr;
    std::string mState;

    ui::Ref<ui::Node> mFace;                            // all of the card, laid out at full size
    ui::Ref<ui::Node> mHighlightLayer, mPicture, mForeground, mIcons, mFoilLayer;
    ui::Ref<cKivoComponent> mHighlightFrame;            // in place of the animation, made when first needed
    ui::Ref<ui::Picture> mArt, mTopFade, mBottomFade, mFrame, mBadge, mSickness, mNotImplemented, mNeedsTweaks;
    ui::Ref<cCardNames> mNames;
    ui::Ref<cKivoLabel> mDescription, mCost, mAttack, mHealth, mBadgeNumber;
    ui::Ref<cKivoSwf> mFoilSwf, mHighlightSwf;
};
