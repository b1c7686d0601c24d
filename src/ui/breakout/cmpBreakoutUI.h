#pragma once
#include "frame/cQuorvansKivoFactory.h"

class cmpBreakout;

// The sideshow in its frame: the way into a game, how it stands, and the way back after it.
class cmpBreakoutUI : public cKivoContainer {
public:
    cmpBreakoutUI();
    std::string_view ClassName() const override { return "cmpBreakoutUI"; }
    void CleanUp() override;
    const ui::Ref<cmpBreakout>& Game() const { return mGame; }

    // ---- called by the game
    void Update();                                      // each frame of play
    void PaddleAbilitiesChanged();
    void GameStateUpdated();

private:
    ui::Ref<cKivoContainer> CreateLayer();
    void CreateMenu();
    void CreateCredits();
    void CreateFooter();
    ui::Ref<cKivoLabel> CreateBadge(const char* imageName);
    ui::Ref<cKivoLabel> CreateCount(const char* captionKey, ui::TextStyle::Align align, double captionX, double x, const char* start);
    void CreatePauseDisplay();
    void CreateGame();
    void PlayClicked();
    void TypeGameOver();
    void ShowNewGame();
    static ui::Tween<cKivoComponent> Fade(cKivoComponent& part, double alpha);         // hidden at the end, if that is 0

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoContainer> mMenu, mGameLayer, mFooter, mPaused;
    ui::Ref<cKivoHGroup> mStrength, mHeldItems;         // in the footer
    ui::Ref<cKivoLabel> mScore, mLevel, mAttack, mHealth, mMultiplier, mGameOver;
    ui::Ref<cmpBreakout> mGame;
};
