#pragma once
#include "frame/sceneBase.h"
#include "scenedataCrafting.h"

class cBoxLabel;
class cQuorvansHSlider;
class cmpCraftingCircle;
class cmpCraftingPanel;
class rdrCraftingEssence;
class rdrCraftingStone;
struct cCraftingData;
struct cCraftingLevelDef;
struct cCraftingOption;
struct cEssenceAmount;
struct cStoneDef;

// A stone and essences become a card. The game server says which cards may come of them, and then draws one.
class sceneCrafting : public sceneBase {
public:
    explicit sceneCrafting(std::shared_ptr<scenedataCrafting> data);
    std::string_view ClassName() const override { return "sceneCrafting"; }
    void CleanUp() override;

private:
    void CreateButtons();
    void CreateStoneFooter();
    void CreateEssenceFooter();
    void ExplainFirstVisit();

    // ---- the recipe
    void StoneClicked(rdrCraftingStone&);
    void AddStone();
    void EssenceClicked(rdrCraftingEssence&);
    void AmountChanged(int value, bool fromBarClick);
    void UseEssence(int amount);
    void SetBar(int maxAmount, int amount);
    void Reset();
    int MinEssence() const;                             // below it nothing comes of a recipe
    std::vector<cEssenceAmount> EssencesUsed() const;
    int TotalEssenceUsed() const;

    // ---- what comes of it
    void AskSoon();
    void AskIfDue();
    void AskForOptions();
    void OptionsKnown(std::vector<cCraftingOption> options);
    void ConfirmCraft();
    void Craft();
    void CardCrafted(int card, int xpGained, const cCraftingData& crafting);
    void QueueLevelUp(const cCraftingLevelDef& level);

    void ShowFooter(bool ofStones);
    void SetLocked(bool);

    const cCraftingLevelDef* mCraftingLevelDef;
    const cStoneDef* mSelectedStoneDef = nullptr;       // in the circle
    ui::Ref<rdrCraftingStone> mSelectedStoneRenderer;   // these two are highlighted
    ui::Ref<rdrCraftingEssence> mSelectedEssenceRenderer;
    bool mUpdatingEssenceBar = false;                   // by the screen itself
    bool mIsQuestionDue = false;                        // once the player has closed the popup before a craft
    cTimer mUpdatePreviewTimer;

    ui::Ref<cmpCraftingCircle> mCircle;
    ui::Ref<cmpCraftingPanel> mPanel;
    ui::Ref<cKivoImage> mResetButton, mCraftButton, mStonesButton, mEssencesButton, mAddStoneButton;
    ui::Ref<cKivoContainer> mStoneFooter, mEssenceFooter;
    ui::Ref<cKivoHGrid> mStoneGrid, mEssenceGrid;
    ui::Ref<cBoxLabel> mStoneDescription;
    ui::Ref<cKivoLabel> mAmount;
    ui::Ref<cQuorvansHSlider> mEssenceBar;
};
