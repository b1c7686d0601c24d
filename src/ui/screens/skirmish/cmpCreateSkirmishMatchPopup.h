#pragma once
#include "cEvent.h"
#include "cKivoSwf.h"
#include "frame/cDropDownMenu.h"
#include "frame/cmpPopup.h"
#include "popups/cmpCurrentDeck.h"

// Opens a match of the player's own and waits for somebody to join it. The battle's coin toss takes its place then.
class cmpCreateSkirmishMatchPopup : public cmpPopup {
public:
    explicit cmpCreateSkirmishMatchPopup(std::function<void(const std::string& deckName)> deckSelectedCB);
    std::string_view ClassName() const override { return "cmpCreateSkirmishMatchPopup"; }
    void CleanUp() override;

private:
    void CreateChoices(std::function<void(const std::string&)> deckSelectedCB);
    void CreateMenus();
    void CreateWaiting();
    void CreateMatch();
    void CreateMatchCB();
    void CancelMatch();
    void HeroesRotatedCB();
    void ShowWaiting(bool on);
    void Close();

    ui::Ref<cKivoImage> mFrame;
    ui::Ref<cKivoContainer> mCreateContainer, mWaitingContainer;
    ui::Ref<cmpCurrentDeck> mDeckTile;
    ui::Ref<cDropDownMenu> mPlayerMenu, mRuleMenu;
    ui::Ref<cKivoLabel> mSeconds;
    ui::Ref<cKivoSwf> mSearching;
    ui::Timer mCountUpTimer;
    int mTicks = 0;
    std::string mPlayerFilter, mRuleFilter;
    cListener mHeroesRotated;
};
