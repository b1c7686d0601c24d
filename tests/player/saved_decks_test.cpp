// Which saved decks may fight other players.
#include "cPlayerScene.h"
#include "goods/decks.h"
#include <gtest/gtest.h>

TEST(SavedDecks, FightWithWhatTheirOwnerHas) {
    constexpr int GUEST = 7, NOBODYS = 9, OPPONENT = 100;
    cPlayerScene scene;
    cPlayerData record = cPlayerData::ConstructInitialPlayer("Mira", {.LoginTime = cPlayerScene::NOW});
    record.HeroData.GetHero(GUEST).UnlockedExpireTime = cPlayerScene::NOW + 10;
    const cPlayerData player = savedPlayer(cAccount(), record.CreateSerializedObject());           // has two copies of card 25
    cDeckRules rules;
    rules.MinDeckSize = 2;
    const auto may = [&](std::vector<int> cards, std::vector<int> sideboard, int hero) {
        cDeckDef deck(std::string("Any"));
        deck.Deck = std::move(cards);
        deck.Sideboard = std::move(sideboard);
        deck.HeroId = hero;
        return mayFight(player, deck, rules);
    };
    EXPECT_TRUE(may({25, 25, 23}, {26}, 0));
    EXPECT_FALSE(may({25, 25}, {25}, 0)) << "the sideboard needs copies of its own";
    EXPECT_FALSE(may({25, 40}, {}, 0));
    EXPECT_FALSE(may({25, 77777}, {}, 0));
    EXPECT_FALSE(may({25}, {}, 0)) << "the rules want two cards";
    for (const int hero : {NOBODYS, OPPONENT, 77777, -1}) EXPECT_FALSE(may({25, 25}, {}, hero)) << hero;
    EXPECT_TRUE(may({25, 25}, {}, GUEST));
    scene.Pass(10);
    EXPECT_FALSE(may({25, 25}, {}, GUEST)) << "he has left";
    record.DeckData.GetDeckByIndex(0)->HeroId = GUEST;
    EXPECT_EQ(savedPlayer(cAccount(), record.CreateSerializedObject()).DeckData.GetDeckByIndex(0)->HeroId, 0);
}
