#pragma once
#include "cConstants.h"
#include "cEvent.h"
#include "cKivoContainer.h"
#include "texts.h"

// The bar above the screens: the way back, the player, what he owns, and the ways to his decks, heroes and cards. There is
// one, which moves from scene to scene.
class cmpHeader : public cKivoContainer {
public:
    cmpHeader() : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(68)) {}
    std::string_view ClassName() const override { return "cmpHeader"; }

    std::function<void()> BackClickedCB;                // these two are forgotten when they are called
    std::function<void(bool fromTutorial)> StoreClickedCB;
    void SetBackButtonVisible(bool) {}
    void SetEnergyVisible(bool) {}
    void SetStoreButtonEnabled(bool) {}
    void Update() {}                                    // after each change of what it shows

    // Rewards that are still flying toward the bar are not counted there yet.
    int DisplayOffsetCurrencyOne = 0, DisplayOffsetCurrencyTwo = 0, DisplayOffsetEnergy = 0;
    int DisplayEnergyInWorldMap = 0;                    // shown there in place of the real one
    cEvent<> EnergyUpdated;                             // some has come back with time
    std::function<void()> AccountHealthChangedCB;       // the player has played for long
};
