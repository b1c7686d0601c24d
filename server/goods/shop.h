// What the store sells for coins and gems. An identifier names it: "cnewpack_3" is pack 3 for coins.
#pragma once
#include "store/cAccount.h"

struct cBundleDef;
struct cTournamentCreditStoreDef;

struct cPrice {
    int Coins = 0, Gems = 0;
};
void pay(cAccount& account, cPrice price);              // both or, with too little of one, a refusal
cJson buy(cAccount& account, const std::string& identifier);        // what the client shows; the goods come by mail

// ---- whoever has been paid for something hands it over. These return what the client shows.
void sendGoods(cAccount& account, const std::string& identifier, const cJson& goods = nullptr);
int giveCredits(cAccount& account, const cTournamentCreditStoreDef& pack);            // the first purchase, which counts by then, is worth twice as much
cJson openPacks(cAccount& account, const std::vector<int>& packs);  // a list of cards for each
cJson sendBundle(cAccount& account, const std::string& identifier, const cBundleDef& bundle);       // but for its gems
