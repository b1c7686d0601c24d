// After a battle on the operator's tablet, whose device can ask for a rating and show advertisements. Elsewhere nothing happens.
#pragma once
#include "frame/cmpPopup.h"

void askForRating();                                    // now and then, of who has won
void queueInterstitial();                               // for who has no energy left, twice a day

// An advertisement of the device's own, over the whole game.
class cmpChartboostShowInterstitial : public cmpPopup {
public:
    cmpChartboostShowInterstitial();
    std::string_view ClassName() const override { return "cmpChartboostShowInterstitial"; }
};
