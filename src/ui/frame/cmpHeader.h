#pragma once
#include "cEvent.h"
#include "cQuorvansKivoFactory.h"
#include "iScheduler.h"
#include "playerNames.h"

class cmpCraftingBar;
class cmpTipIcon;
struct cDeckDef;

// What the bar shows in the deck editor.
struct cHeaderDeckEditor {
    const cDeckDef& Deck;
    bool IsEditable;                                    // the deck's name
    std::function<void(const std::string& name)> NameChangedCB;
    std::function<void()> TipClickedCB;
    std::function<void()> ExportClickedCB;              // of a button that only developers have
    bool IsTournament = false;                          // its countdown takes the place of the name
};

// The bar above the screens: the way back, the player, what he owns, and the ways to his decks, heroes and cards. There is
// one, which moves from scene to scene.
class cmpHeader : public cKivoContainer {
public:
    cmpHeader();                                        // needs the clock
    std::string_view ClassName() const override { return "cmpHeader"; }
    void CleanUp() override;
    void Update();                                      // after each change of what it shows
    void StartAnew();                                   // forgets what a former player's game has left on it
    void LocalizationsChanged();

    std::function<void()> BackClickedCB;                // these two are forgotten when they are called
    std::function<void(bool fromTutorial)> StoreClickedCB;
    std::function<void(bool hide)> HideUnownedCardsChangedCB;
    void SetBackButtonVisible(bool);
    void SetEnergyVisible(bool visible) { mEnergySection->visible = visible; }
    void SetTournamentCreditsVisible(bool visible) { mTournamentCredits.Pair->visible = visible; }

    void SetBackButtonEnabled(bool enabled) { mBackButton->SetEnabled(enabled); }
    void SetStoreButtonEnabled(bool enabled) { mShopButton->SetEnabled(enabled); }
    void SetHeroButtonEnabled(bool enabled) { mHeroesButton->SetEnabled(enabled); }
    void SetCollectionButtonEnabled(bool enabled) { mCollectionButton->SetEnabled(enabled); }
    void SetOptionsButtonEnabled(bool enabled) { mOptionsButton->SetEnabled(enabled); }

    // ---- what screens turn it into. Off shows again what on has hidden.
    void SetCraftingMode(bool);
    void SetCollectionMode(bool);
    bool IsHidingUnownedCards() const;
    void SetCollectionStoreMode(bool);
    void SetGuildMode(bool);
    void SetUnlockedCardsVisible(bool visible) { mUnlockedCards.Paper->visible = visible; }
    void SetUnlockedCardsText(const std::string& text);
    void ShowCollection(int expansionId);               // how much of a set the player has
    void ShowCompleteCollection(bool inDynamicMarket);
    void ShowDeckEditorComponents(const cHeaderDeckEditor&);
    void HideDeckEditorComponents();
    std::string EditorDeckName() const { return mDeckName ? mDeckName->Text() : ""; }
    void SetEditorDeckName(const std::string& name);
    void SetEditorDeckNameEnabled(bool);
    void ShowEditorTip();
    void HideEditorTip();

    // ---- what may be tapped
    enum eTutorialMode { MODE_DEFAULT, MODE_GO_TO_STORE, MODE_GO_BACK, MODE_DISABLED, MODE_TUTORIAL_DEFAULT };     // the last: only options
    void SetTutorialMode(eTutorialMode);
    void SetTournamentMode(bool);                       // the player stays where he is
    void SetTutorialDisabledOverlayVisible(bool);       // covers everything

    // Rewards that are still flying toward the bar are not counted there yet.
    ui::Point PlaceOfCounter(int cmpHeader::*heldBack) const;           // on the stage, of what one of these is held back from
    int DisplayOffsetCurrencyOne = 0, DisplayOffsetCurrencyTwo = 0, DisplayOffsetEnergy = 0;
    int DisplayEnergyInWorldMap = 0;                    // shown there in place of the real one

    // ---- each second
    cEvent<> EnergyUpdated;                             // some has come back with time
    std::function<void()> AccountHealthChangedCB;       // the player has played for long
    void StartUnhealthyTimer();                         // once he has read that

protected:
    ~cmpHeader() override;

private:
    struct cCount {
        ui::Ref<cKivoImage> Icon;
        ui::Ref<cKivoLabel> Amount;
        ui::Ref<cKivoHGroup> Pair;
    };
    struct cNote {                                      // in the middle of the bar, where screens show one at most
        ui::Ref<cKivoImage> Paper;
        ui::Ref<cKivoLabel> Caption, Time;
    };
    void CreateProfileArea();
    void CreatePlayerInfo();
    cCount CreateCount(const std::string& imageName, double scale, cKivoCB clickCB);
    void CreateEnergySection();
    void CreateRightButtons();
    ui::Ref<cKivoImage> CreateRightButton(const std::string& imageName, const std::string& iconName, std::function<void()> clickCB);
    void CreateCraftingBar();
    void CreateCollectionParts();
    ui::Ref<cKivoImage> CreatePaper(ui::Node& parent);
    cNote CreateNote();
    void CreateTournamentCountdown();
    void FitShopLabel();
    void SetTexts();
    void SetPlayerVisible(bool);
    void ShowSet(const std::string& iconName, int owned, int all);
    int DisplayedEnergy() const;
    void UpdateCraftingLevel();

    void BackClicked();
    void GemsClicked();
    void TournamentCreditsClicked();
    void StoreClicked();
    void DecksClicked();
    // Goes on at once, unless the scene first has to ask about changes that would be lost.
    void LeaveScene(const std::function<void()>& goOn);

    void SecondPassedCB();
    void WatchPlayTime();
    void CountEnergy(std::int64_t now);
    void UpdateEnergyTooltip();
    void CountTournament(std::int64_t now);

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mBackButton, mPlayerIcon, mPlayTimeNotifier;
    ui::Ref<cKivoContainer> mProfileArea, mEnergySection;
    ui::Ref<cKivoLabel> mPlayerName, mEnergy;
    ui::Ref<cKivoVGroup> mPlayerInfo;
    cCount mCoins, mGems, mTournamentCredits;
    ui::Ref<cKivoImage> mEnergyIcon, mShopButton, mDecksButton, mHeroesButton, mCollectionButton, mOptionsButton;

    ui::Ref<cmpCraftingBar> mCraftingBar;
    ui::Ref<cKivoImage> mCraftingHelp;
    ui::Ref<cKivoCheckBox> mHideUnowned;
    ui::Ref<cKivoContainer> mSetStatistics;
    ui::Ref<cKivoImage> mSetIcon;
    ui::Ref<cKivoLabel> mSetCount;
    cNote mStoreRefresh, mSeason, mUnlockedCards;
    ui::Ref<cKivoComponent> mNextDayButton;             // only administrators have it
    ui::Ref<cKivoVGroup> mTournamentCountdown;
    ui::Ref<cKivoLabel> mTournamentStatus, mTournamentTime;

    ui::Ref<cKivoContainer> mDeckEditor;                // these three only in the deck editor
    ui::Ref<cKivoLabel> mDeckName;
    ui::Ref<cmpTipIcon> mTipIcon;

    ui::Ref<cKivoRectangle> mTutorialOverlay;
    eTutorialMode mTutorialMode = MODE_DEFAULT;

    cListener mSecondPassed;
    std::string mTimeToNextEnergy = "00:00";
    ePlayerAccountHealth mLastAccountHealth = ePlayerAccountHealth::Normal;
    int mSecondsBetweenReminders = 0;                   // none before the player has played for too long
    cTimer mReminder;
};
