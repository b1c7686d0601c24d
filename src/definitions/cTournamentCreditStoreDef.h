// Tournament credits, for real money, coins or gems.
#pragma once
#include "cPortalOffer.h"

struct cTournamentCreditStoreDef : public cPortalOffer {
    explicit cTournamentCreditStoreDef(const cJson& object);

    int TournamentCreditAmount = 0, BonusGemAmount = 0;
    bool ShowMostPopularFlag = false, ShowBestValueFlag = false;
    int Price1 = 0, Price2 = 0;                         // coins and gems; offered only above 0
};
