#include "cSmallGame.h"
#include "texts.h"
#include <gtest/gtest.h>

TEST(Cards, KeepTheirSubtypesInOrder) {
    const std::pair<const char*, cSubtypes> cases[] = {
        {" Knight,Human, ", {"knight", "human"}}, {"Knight, Human", {"knight", " human"}}, {"", {}}, {"Golem", {"golem"}}};
    for (const auto& [text, subtypes] : cases) {
        cSmallGame game;
        game.AddCard("Gear", {{"DefId", 1}, {"Subtype", text}});
        game.Load();
        EXPECT_EQ(*cGlobals::GameData->GetCardDef(1).Subtypes, subtypes) << text;
    }
    cSmallGame game;
    game.AddCard("Gear", {{"DefId", 1}, {"Subtype", "Knight, Human"}});
    game.Load();
    EXPECT_TRUE(cGlobals::GameData->GetCardDef(1).HasSubtype(" KNIGHT,"));
    EXPECT_FALSE(cGlobals::GameData->GetCardDef(1).HasSubtype("human"));
}

TEST(Cards, AreNamedInTheCurrentLanguage) {
    cSmallGame game;
    game.AddCard("Creature", {{"DefId", 1}, {"CardName", "Squire"}});
    game.Load();
    const auto use = [](const char* language) {
        cGlobals::Language = language;
        const auto files = [](const std::string& name) -> std::string {
            return name == "cards_fre" ? "1,\"Ecuyer\",Sert" : "id,key,text\r\n1,a,b";
        };
        cGlobals::InitLocalizationData(files);
        cGlobals::InitCardLocalization(files);
        return cGlobals::GameData->GetCardDef(1).CardNameLocalized();
    };
    EXPECT_EQ(use("eng"), "Squire");
    EXPECT_EQ(use("fre"), "Ecuyer");
    EXPECT_EQ(use("ger"), "Squire") << "its table has no name for the card";
    EXPECT_EQ(use("eng"), "Squire");
}

class Heroes : public ::testing::Test {
protected:
    Heroes() {
        mGame.AddCard("Creature", {{"DefId", 23}, {"CardName", "Wolf"}, {"Attack", 3}, {"Health", 4}});
        mGame.AddHero(
            {{"DefId", 79},
             {"Ability1Class", "cHeroAbilityNew_7"},
             {"Ability2Class", "cHeroAbility79_2"},
             {"Ability3Class", "cMobAbility_12"},
             {"Ability1Parameters", {{"Charges", 3}, {"ChargeModifier2", -1}, {"ManaCost2", 4}, {"Damage1", 5}, {"Damage2", 6}}},
             {"Ability2Parameters", {{"ManaCost", 1}, {"ManaCost2", 4}, {"CreatureID", 23}}},
             {"Perk2Parameters", {{"Amount", 8}}}});
        mGame.Load();
        for (const auto& [key, text] : std::initializer_list<std::pair<const char*, const char*>>{
                 {"card_23_name", "Wolf"},
                 {"hero_ability_new_7_name", "Bolt"},
                 {"hero_ability_level", " ([Level])"},
                 {"hero_ability_new_7_desc", "Deals [Damage], at best [Damage2]."},
                 {"hero_79_ability_2_desc", "Calls a [CreatureName], [Attack]/[Health], no. [CreatureID]."},
                 {"hero_stat_ability_mana_desc", "+[Mana] mana"},
                 {"hero_stat_ability_health_desc", "+[Health] health"}})
            cGlobals::EngLocData[key] = text;
    }
    const cHeroDef& Hero() const { return cGlobals::GameData->GetHeroDef(79); }
    cSmallGame mGame;
};

TEST_F(Heroes, DescribeTheirAbilities) {
    EXPECT_EQ(Hero().AbilityName(1), "Bolt");
    EXPECT_EQ(Hero().AbilityName(1, 2), "Bolt (2)");
    EXPECT_EQ(Hero().AbilityDescription(1), "Deals 5, at best 6.");
    EXPECT_EQ(Hero().AbilityDescription(1, 2), "Deals 6, at best 6.");
    EXPECT_EQ(Hero().AbilityDescription(1, 1, true), "[hero_ability_new_7_general_desc]");
    EXPECT_EQ(Hero().AbilityDescription(2), "Calls a Wolf, 3/4, no. 23.");
    EXPECT_EQ(Hero().AbilityDescription(4, 1), "+1 health");
    EXPECT_EQ(Hero().AbilityDescription(4, 2), "+1 mana");
    EXPECT_EQ(Hero().GetAbilityName(3), "[mob_ability_12_name]");
    const std::vector<std::string> icons{Hero().GetAbilityIcon(1), Hero().GetAbilityIcon(2), Hero().GetAbilityIcon(3),
                                         Hero().GetAbilityIcon(4)};
    EXPECT_EQ(icons, (std::vector<std::string>{"hero_ability_icon_new_7", "hero_ability_icon_79_2", "mob_ability_icon_12", ""}));
}

TEST_F(Heroes, KnowWhatAbilitiesAndUpgradesAreWorth) {
    EXPECT_EQ(Hero().GetAbilityManaCost(1, 1), 0);
    EXPECT_EQ(Hero().GetAbilityManaCost(1, 2), 4);
    EXPECT_EQ(Hero().GetAbilityManaCost(2, 2), 1) << "one cost for all levels goes first";
    EXPECT_EQ(Hero().GetAbilityChargeCost(1, 1), 3);
    EXPECT_EQ(Hero().GetAbilityChargeCost(1, 2), 2);
    EXPECT_EQ(Hero().GetAbilityChargeCost(2, 1), 0);
    EXPECT_EQ(Hero().HealthAtLevel(3), 27);
    EXPECT_EQ(Hero().ManaAtLevel(0), 4);
    EXPECT_EQ(Hero().GetPerkParameterInteger("Amount", 2), 8);
    EXPECT_EQ(errorOf([&] { Hero().GetPerkParameterInteger("Amount", 4); }),
              "Error getting parameter for perk: Invalid perk id.  Perk: '4'");
}

TEST(HeroLoading, NeedsUpgradesOfAllButOpponents) {
    cSmallGame game;
    game.AddHero({{"Ability4Parameters", cJson::object()}});
    EXPECT_EQ(errorOf([&] { game.Load(); }),
              "JSON Parse Error: Object cHeroDef.Ability4Parameters is lacking the property Health1");
    game["cardDefs"]["Hero"][0]["IsMob"] = "1";
    game.Load();
    EXPECT_TRUE(cGlobals::GameData->GetHeroDef(0).IsMob);
}
