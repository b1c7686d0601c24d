// One card set, with its sale calendar.
#pragma once
#include "json.h"
#include <optional>
#include <string>
#include <vector>

// The offer for a set that is announced but not yet launched.
struct cExpansionPresaleBundleDef {
    explicit cExpansionPresaleBundleDef(const cJson& object);

    int Price2 = 0;                                     // gems
    cJson CardAmounts;
    std::string Quorvans;
    std::vector<int> BonusCards;
    int DisplayRows = 0, DisplayCols = 0, BonusTournamentCredits = 0;
};

struct cExpansionDef {
    enum eState { STATE_NORMAL, STATE_PRESALE, STATE_COMING_SOON };

    explicit cExpansionDef(const cJson& object);
    void RecalculateTimes();                            // the dates stay 0 until the server's time zone is known
    eState State() const;
    bool HasBeenSoldInBundles() const;                  // as two sets are, which no pack holds

    int DefId = 0, NumCards = 0;
    std::string ExpansionName;
    std::int64_t HypeStartDateUtc = 0, PresaleDateUtc = 0, LaunchDateUtc = 0;
    bool DisplayNew = false, GrantToBetaPlayers = false, DynamicallyPriceGems = false;
    bool ShowInCollection = false, ShowInPackStore = false, ShowInSingleStore = false, ShowInDynamicMarket = false;
    bool ShowInDeckManager = false, ShowInDeckManagerUnowned = false;
    std::optional<cExpansionPresaleBundleDef> PresaleBundle;
    std::vector<int> PacksForSale;                      // in store order; the last one is the set's standard pack
    std::vector<int> MultipacksForSale;

private:
    std::string mHypeStartDateUtcString, mPresaleDateUtcString, mLaunchDateUtcString;
};
