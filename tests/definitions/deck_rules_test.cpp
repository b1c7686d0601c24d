#include "cDeckDef.h"
#include "cDeckRules.h"
#include "cLadderRules.h"
#include "cSmallGame.h"
#include "texts.h"
#include <gtest/gtest.h>

class DeckRules : public ::testing::Test {
protected:
    // Card 1 is common and LIGHT, 2 unaligned, 3 DARK and rare, 4 ANCIENT and epic, 5 LIGHT, legendary and of another set,
    // 6 a token, 7 of a set without a record; 5001 is the second form of 1. Hero 0 is LIGHT, 1 unaligned.
    DeckRules() {
        mGame.AddCard("Creature", {{"DefId", 1}, {"CardName", "Squire"}, {"Quorvan", "light"}, {"ManaCost", 2}});
        mGame.AddCard("Spell", {{"DefId", 2}, {"CardName", "Spark"}, {"ManaCost", 1}});
        mGame.AddCard("Gear", {{"DefId", 3}, {"Quorvan", "DARK"}, {"Rarity", "RARE"}, {"ManaCost", 3}});
        mGame.AddCard("World", {{"DefId", 4}, {"Quorvan", "ANCIENT"}, {"Rarity", "EPIC"}, {"ManaCost", 5}});
        mGame.AddCard("Creature",
                      {{"DefId", 5}, {"Quorvan", "LIGHT"}, {"Rarity", "LEGENDARY"}, {"Expansion", "EVE"}, {"ManaCost", 9}});
        mGame.AddCard("Creature", {{"DefId", 6}, {"CardName", "Imp"}, {"Rarity", "TOKEN"}});
        mGame.AddCard("Spell", {{"DefId", 7}, {"Expansion", "promo"}});
        mGame.AddCard("Creature", {{"DefId", 5001}, {"Quorvan", "LIGHT"}, {"ManaCost", 2}});
        mGame.AddHero({{"DefId", 0}, {"Quorvan", "LIGHT"}});
        mGame.AddHero({{"DefId", 1}});
        mGame["expansionDefs"]["Expansions"] = {expansionNamed(0, "Alpha"), expansionNamed(2, "eve")};
    }

    const cDeckRules& Rule(const std::string& fields) {
        mGame["deckRules"].clear();
        mGame.AddDeckRule(cJson::parse(fields));
        mGame.Load();
        return cGlobals::GameData->GetDeckRule(0);
    }
    static cDeckDef Deck(int hero, std::vector<int> cards) {
        cDeckDef deck("");
        deck.HeroId = hero;
        deck.Deck = std::move(cards);
        return deck;
    }
    static std::string TextOf(const cDeckValidationResult& result) {
        return std::to_string(result.Result) + (result.Data.empty() ? "" : " " + result.Data.dump());
    }

    cSmallGame mGame;
};

TEST_F(DeckRules, JudgeDecks) {
    const struct {
        const char* Rule;
        int Hero;
        std::vector<int> Cards;
        const char* Result;
    } cases[] = {
        {"{}", 0, {1, 2, 3, 4, 5, 7}, "1"},
        {R"({"MinDeckSize": 2})", 0, {1}, "7"},
        {R"({"MaxDeckSize": 2})", 0, {1, 1, 1}, "8"},
        {R"({"MaxDeckSize": -1})", 0, {}, "8"},
        {R"({"SpecificHero": 1})", 0, {1}, R"(12 {"RequiredHeroName":"[hero_1_name]"})"},
        {R"({"HeroQuorvan": "dark"})", 0, {1}, R"(2 {"HeroId":0})"},
        {R"({"SpecificHero": 0, "HeroQuorvan": "DARK"})", 0, {1}, R"(12 {"RequiredHeroName":"[hero_0_name]"})"},
        {R"({"MaxQuorvans": 1})", 0, {1, 2, 3}, "19"},
        {R"({"MaxQuorvans": 2})", 0, {1, 2, 3}, "1"},
        {"{}", 0, {1, 6}, R"(0 {"CardId":"Imp"})"},
        {R"({"MaxRarities": [-1, -1, 0]})", 0, {1, 3}, R"(3 {"Rarity":2})"},
        {R"({"MaxRarities": [1, -1, -1, -1, -1]})", 0, {3, 1, 2}, R"(5 {"Rarity":"COMMON"})"},
        {R"({"MaxCopiesOfSingleCard": 2})", 0, {1, 1}, "1"},
        {R"({"MaxCopiesOfSingleCard": 2})", 0, {1, 1, 1}, R"(4 {"CardName":"[card_1_name]"})"},
        {R"({"MaxCopiesOfSingleCard": 2})", 0, {1, 1, 5001}, R"(4 {"CardName":"[card_5001_name]"})"},
        {R"({"MaxCopiesOfSingleCard": 2})", 0, {1, 5001, 5001}, R"(4 {"CardName":"[card_5001_name]"})"},
        {R"({"MaxCreatureCards": 1})", 0, {2, 1, 1}, "13"},
        {R"({"MaxSpellCards": 0, "MaxGearCards": 0})", 0, {3, 2}, "14"},
        {R"({"MaxGearCards": 0})", 0, {3}, "15"},
        {R"({"MaxRuneCards": 0})", 0, {4}, "16"},
        {R"({"QuorvanOnlyCards": true})", 0, {1, 2, 4}, R"(6 {"CardId":4})"},
        {R"({"AllianceOnlyCards": true})", 0, {1, 4, 3}, R"(10 {"CardId":3})"},
        {R"({"AllianceOnlyCards": true})", 0, {1, 2}, R"(10 {"CardId":2})"},
        {R"({"AllianceOnlyCards": true})", 1, {2, 1}, R"(10 {"CardId":1})"},
        {R"({"MinManaCardCost": 2, "MaxManaCardCost": 8})", 0, {1, 4, 2}, R"(9 {"CardId":2})"},
        {R"({"MinManaCardCost": 2, "MaxManaCardCost": 8})", 0, {1, 4, 5}, R"(9 {"CardId":5})"},
        {R"({"AllowedSetDefIds": [2]})", 0, {5, 1}, R"(17 {"CardId":1})"},
        {R"({"AllowedSetDefIds": [0, 2]})", 0, {5, 1, 7}, R"(17 {"CardId":7})"},
        {R"({"BannedCards": [1]})", 0, {5001, 1}, R"(18 {"CardId":1})"},
        {R"({"MaxNumUnalignedCards": 1})", 0, {2, 2, 1}, "11"},
        {R"({"MaxNumUnalignedCards": 1, "BannedCards": [1]})", 0, {2, 2, 1}, R"(18 {"CardId":1})"},
    };
    for (const auto& [rule, hero, cards, result] : cases)
        EXPECT_EQ(TextOf(Rule(rule).IsDeckValid(Deck(hero, cards))), result) << rule;
}

TEST_F(DeckRules, CountTheCardThatIsAboutToBeAdded) {
    const cDeckRules& rule = Rule(R"({"MaxCopiesOfSingleCard": 2, "MaxSpellCards": 1})");
    EXPECT_TRUE(rule.IsCardValid(1, {1}, 0, true).IsValid());
    EXPECT_EQ(rule.IsCardValid(1, {1, 1}, 0, true).Result, cDeckValidationResult::INVALID_CARD_TOO_MANY_COPIES);
    EXPECT_EQ(rule.IsCardValid(2, {2}, 0, true).Result, cDeckValidationResult::INVALID_CARD_TOO_MANY_SPELLS);
    EXPECT_EQ(errorOf([&] { rule.IsCardValid(99, {}, 0); }),
              R"(Missing card def | {"defId":99,"functionName":"cDefDataMgr.GetCardDef"})");
}

TEST_F(DeckRules, DependOnThePlayer) {
    const cDeckRules& rule = Rule(R"({"MaxDeckSize": 0, "SpecificHero": 1, "BannedCards": [1]})");
    mGame.Player.Admin = true;
    EXPECT_TRUE(rule.IsDeckValid(Deck(0, {1})).IsValid());
    EXPECT_TRUE(rule.IsCardValid(1, {}, 0).IsValid());
    mGame.Player.Admin = false;
    EXPECT_TRUE(rule.IsHeroValid(1));
    mGame.Player.Level = 25;
    EXPECT_FALSE(rule.IsHeroValid(1)) << "four abilities, together above 99";
}

TEST_F(DeckRules, NameTheFactionsOfADeck) {
    Rule("{}");
    const cDeckDef deck = Deck(1, {3, 2, 1, 3});
    EXPECT_EQ(cDeckRules::getDeckQuorvans(&deck), (std::vector<std::string>{"dark", "light"}));
    EXPECT_TRUE(cDeckRules::getDeckQuorvans(nullptr).empty());
}

TEST_F(DeckRules, AreShownWithBrokenOnesInRed) {
    for (const auto& [key, text] :
         std::initializer_list<std::pair<const char*, const char*>>{{"deck_size", "[min] to [max] cards"},
                                                                    {"max_rarities", "At most"},
                                                                    {"max_rarities_rare", "[amount] rare"},
                                                                    {"max_rarities_epic", "[amount] epic"},
                                                                    {"max_copies", "[amount] copies"},
                                                                    {"mana_cost", "Mana"},
                                                                    {"mana_cost_max", "up to [amount]"},
                                                                    {"allowed_sets", "Sets"},
                                                                    {"banned_cards", "Without"},
                                                                    {"quorvan_limit", "[amount] factions"},
                                                                    {"max_spells", "[amount] spells"},
                                                                    {"hero_quorvan", "Hero of [quorvan]"}})
        cGlobals::EngLocData["deck_manager_rules_popup_rule_" + std::string(key)] = text;
    const auto black = [](const std::string& line) { return "<font color='#000000'>" + line + "</font><br>"; };
    const auto red = [](const std::string& line) { return "<font color='#FF0000'>" + line + "</font><br>"; };

    const cDeckRules& rule = Rule(R"({"MaxDeckSize": 3, "HeroQuorvan": "LIGHT", "MaxRarities": [-1, -1, 0, 1, -1],
        "MaxCopiesOfSingleCard": 3, "MaxManaCardCost": 8, "MaxSpellCards": 1, "AllowedSetDefIds": [0, 2], "BannedCards": [1, 2],
        "MaxQuorvans": 1})");
    const std::string sets = "Sets [set_0_name],[set_2_name]";
    EXPECT_EQ(rule.GetFormattedRules(), black("0 to 3 cards") + black("Hero of [quorvan_name_light]") +
                                            black("At most 0 rare, 1 epic") + black("3 copies") + black("Mana up to 8") +
                                            black("1 spells") + black(sets) + black("Without Squire, Spark") +
                                            black("1 factions"));
    const cDeckDef deck = Deck(0, {5, 3, 2, 7});
    EXPECT_EQ(rule.GetFormattedRules(&deck), red("0 to 3 cards") + black("Hero of [quorvan_name_light]") +
                                                 red("At most 0 rare, 1 epic") + black("3 copies") + red("Mana up to 8") +
                                                 red("1 spells") + red(sets) + red("Without Squire, Spark") + red("1 factions"));
    EXPECT_EQ(Rule(R"({"MaxCopiesOfSingleCard": 4})").GetFormattedRules(), black("0 to 60 cards"))
        << "the usual copies go without saying";
}

TEST_F(DeckRules, OfLaddersAreFoundByTheirIndex) {
    mGame["ladderDefs"]["Ladders"]["Ladder3"] = {
        {"DeckRuleDefId", 0}, {"DisplayColor", "0xFF8000"}, {"Enabled", true}, {"EnergyCost", 2}};
    mGame["ladderDefs"]["Ladders"]["Ladder4"] = {{"DeckRuleDefId", 8}};
    Rule(R"({"MinDeckSize": 30})");
    const cLadderRules ladder = cLadderRules::GetLadderRules(3);
    EXPECT_EQ(ladder.DeckRules.MinDeckSize, 30);
    EXPECT_EQ(ladder.DisplayColor, 0xFF8000);
    EXPECT_EQ(ladder.LadderName, "[ladder_3_name]");
    EXPECT_TRUE(ladder.Enabled && !ladder.IsLiveplay && ladder.EnergyCost == 2);
    EXPECT_EQ(errorOf([] { cLadderRules::GetLadderRules(4); }), "Deck rule 8 does not exist");
    EXPECT_EQ(errorOf([] { cLadderRules::GetLadderRules(10); }), "Error, not implemented: cLadderRules.GetLadderRules(10)");
}

TEST_F(DeckRules, LetOneDeckIntoALadder) {
    Rule("{}");
    const cJson slots = cJson::parse(R"(["Mine", [1, 1, 2], 1, [3], 3, -1])");
    cDeckDef former(slots), deck("New");
    EXPECT_EQ(former.CreateSerializedObject(), slots);
    mGame.Player.LadderDeck = &former;
    deck.EnrollInLadder(-1);
    EXPECT_EQ(former.EnrolledLadderId, 3);
    deck.EnrollInLadder(3);
    EXPECT_EQ(former.EnrolledLadderId, -1);
    EXPECT_EQ(deck.CreateSerializedObject(), cJson::parse(R"(["New", [], 0, [], 3, -1])"));
}
