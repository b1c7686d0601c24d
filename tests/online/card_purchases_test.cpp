// Cards that are bought for decks.
#include "cDeckDef.h"
#include "cGameServerTest.h"
#include "smartfox/clients/cZonePlayerClient.h"

struct cCardPurchaseTest : cGameServerTest {
    cCardPurchaseTest() { Connect(); }
    cZonePlayerClient& Client() { return mConnections->ZonePlayerClient; }
};

TEST_F(cCardPurchaseTest, PricesStayUntilTheNextOnesAreThere) {
    EXPECT_EQ(Client().DeckManagerCardExpireTime(), -1);
    EXPECT_EQ(whatIsThrown([&] { Client().GetDeckManagerCardCost(3); }), "Deck manager cost not found for card 3");
    Client().SendGetDeckManagerCardPrices();
    EXPECT_FALSE(mIsInputOn);
    Answer("C.d", cSfsObject().PutInt("m", 500).PutText("A", "[[3,20],[4,0]]"));
    EXPECT_TRUE(mIsInputOn);
    Client().SendGetDeckManagerCardPrices();
    EXPECT_EQ(Client().GetDeckManagerCardCost(3) + Client().GetDeckManagerCardCost(4), 20);
    EXPECT_EQ(Client().DeckManagerCardExpireTime(), 500);
    Answer("C.d", cSfsObject().PutInt("m", 900).PutText("A", "[[4,7]]"));
    EXPECT_EQ(Client().GetDeckManagerCardCost(4), 7);
    EXPECT_NE(whatIsThrown([&] { Client().GetDeckManagerCardCost(3); }), "");
}

TEST_F(cCardPurchaseTest, NothingCanBeTappedUntilTheCardsAreInTheRecord) {
    std::string told;
    Client().OnPurchaseCB = [&](const cJson& details) { told = details.dump(); };
    cDeckDef deck(std::string("Theirs"));
    deck.Deck = {30, 30}, deck.Sideboard = {31};
    Client().SendPurchaseMissingCards(deck, {{30, 2}}, 45);
    EXPECT_EQ(Sent().back().Data, cSfsObject().PutText("w", "[[30,2]]").PutInt("x", 45).PutText("y", "[30,30]").PutText("z", "[31]"));
    Answer("C.s", cSfsObject().PutText("o", R"([[1,4,[0,0,"missingcards",[[[30,2]]]]]])").PutText("p", "[[],[30,30],[31]]").PutInt("q", 8));
    EXPECT_FALSE(mIsInputOn);
    EXPECT_EQ(told, "");
    mScene.Answer();
    EXPECT_TRUE(mIsInputOn);
    EXPECT_EQ(told, "[[],[30,30],[31]]");
    EXPECT_EQ(mPlayer.NumberOfCardOwned(30), 2);
    EXPECT_EQ(mPlayer.Honor, 8);
}
