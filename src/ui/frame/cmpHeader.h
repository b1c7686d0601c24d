#pragma once
#include "cEvent.h"
#include "cQuorvansKivoFactory.h"
#include <set>

// The bar above the screens: the way back, the player, what he owns, and the ways to his decks, heroes and cards. There is
// one, which moves from scene to scene.
class cmpHeader : public cKivoContainer {
public:
    cmpHeader();                                        // needs the clock
    std::string_view ClassName() const override { return "cmpHeader"; }
    void CleanUp() override;
    void Update();                                      // after each change of what it shows
    void LocalizationsChanged();

    std::function<void()> BackClickedCB;                // these two are forgotten when they are called
    std::function<void(bool fromTutorial)> StoreClickedCB;
    void SetBackButtonVisible(bool);
    void SetEnergyVisible(bool visible) { mEnergySection->visible = visible; }
    void SetTournamentCreditsVisible(bool visible) { mTournamentCredits.Pair->visible = visible; }

    void SetBackButtonEnabled(bool enabled) { mBackButton->SetEnabled(enabled); }
    void SetStoreButtonEnabled(bool enabled) { mShopButton->SetEnabled(enabled); }
    void SetHeroButtonEnabled(bool enabled) { mHeroesButton->SetEnabled(enabled); }
    void SetCollectionButtonEnabled(bool enabled) { mCollectionButton->SetEnabled(enabled); }
    void SetOptionsButtonEnabled(bool enabled) { mOptionsButton->SetEnabled(enabled); }

    // Rewards that are still flying toward the bar are not counted there yet.
    int DisplayOffsetCurrencyOne = 0, DisplayOffsetCurrencyTwo = 0, DisplayOffsetEnergy = 0;
    int DisplayEnergyInWorldMap = 0;                    // shown there in place of the real one
    cEvent<> EnergyUpdated;                             // some has come back with time
    std::function<void()> AccountHealthChangedCB;       // the player has played for long

private:
    struct cCount {
        ui::Ref<cKivoImage> Icon;
        ui::Ref<cKivoLabel> Amount;
        ui::Ref<cKivoHGroup> Pair;
    };
    void CreateProfileArea();
    void CreatePlayerInfo();
    cCount CreateCount(const std::string& imageName, double scale, cKivoCB clickCB);
    void CreateEnergySection();
    void CreateRightButtons();
    ui::Ref<cKivoImage> CreateRightButton(const std::string& imageName, const std::string& iconName, std::function<void()> clickCB);
    void FitShopLabel();
    void SetTooltips();
    int DisplayedEnergy() const;

    void BackClicked();
    void GemsClicked();
    void TournamentCreditsClicked();
    void StoreClicked();
    void DecksClicked();
    // Goes on at once, unless the scene first has to ask about changes that would be lost.
    void LeaveScene(const std::function<void()>& goOn);

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mBackButton, mPlayerIcon;
    ui::Ref<cKivoContainer> mProfileArea, mEnergySection;
    ui::Ref<cKivoLabel> mPlayerName, mEnergy;
    ui::Ref<cKivoVGroup> mPlayerInfo;
    cCount mCoins, mGems, mTournamentCredits;
    ui::Ref<cKivoImage> mEnergyIcon, mShopButton, mDecksButton, mHeroesButton, mCollectionButton, mOptionsButton;
};
