// How the map's popups draw a reward, and what they call it.
#pragma once
#include "cBattleReward.h"
#include "cKivoImage.h"
#include "cKivoLabel.h"
#include <string>

class cQuorvansKivoFactory;

struct cRewardSizes {                                   // a card's in percent, others as a part of their picture
    double Card, Essence, Money, Stone;
    bool IsMoneySmall = false;                          // as in the header
    double Slant = 0;                                   // degrees, of cards and gems
    bool IsExplained = true;                            // by a tooltip
};
ui::Ref<cKivoComponent> rewardPicture(cQuorvansKivoFactory&, const cBattleReward&, const cRewardSizes&);
// "x3" in the lower right corner of a picture, or so far beyond it.
ui::Ref<cKivoLabel> writeAmount(cQuorvansKivoFactory&, cKivoComponent& picture, int amount, double size, ui::Point beyond = {});

bool isMoney(const cBattleReward&);
std::string rewardName(const cBattleReward&);           // "Gems", or the card's own
std::string countedRewardName(const cBattleReward&);    // "10 gems"; one stone goes without its number
std::string rewardDescription(const cBattleReward&, const std::string& ofCards, const std::string& ofMoney);   // its own, or that of its kind
