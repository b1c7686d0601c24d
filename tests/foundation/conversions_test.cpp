#include "cGameError.h"
#include "cParams.h"
#include "json.h"
#include <gtest/gtest.h>

TEST(Conversions, ReadEachKindOfValueInTheirOwnWay) {
    struct cCase {
        const char* Value;
        int AsInt, WholeOrZero, ParseInt;
        bool AsFlag, IsAboveZero, EqualsOne;
        const char* AsText;
    };
    const cCase cases[] = {
        {"3", 3, 3, 3, true, true, false, "3"},
        {"1.0", 1, 1, 1, true, true, true, "1"},
        {"-2.5", -2, 0, -2, true, false, false, "-2.5"},
        {"4294967297", 1, 0, 1, true, true, false, "4294967297"},
        {"1e300", 0, 0, 1, true, true, false, "1e+300"},
        {"\"1\"", 1, 0, 1, true, true, true, "1"},
        {"\" 0x1F \"", 31, 0, 31, true, true, false, " 0x1F "},
        {"\"12 cards\"", 0, 0, 12, true, false, false, "12 cards"},
        {"\"0\"", 0, 0, 0, true, false, false, "0"},
        {"\"\"", 0, 0, 0, false, false, false, ""},
        {"true", 1, 0, 0, true, true, true, "true"},
        {"null", 0, 0, 0, false, false, false, ""},
        {"[]", 0, 0, 0, true, false, false, "[]"},
    };
    for (const cCase& c : cases) {
        SCOPED_TRACE(c.Value);
        const cJson value = parseJson(c.Value);
        EXPECT_EQ(asInt(value), c.AsInt);
        EXPECT_EQ(wholeOrZero(value), c.WholeOrZero);
        EXPECT_EQ(parseInt(value), c.ParseInt);
        EXPECT_EQ(asFlag(value), c.AsFlag);
        EXPECT_EQ(isAboveZero(value), c.IsAboveZero);
        EXPECT_EQ(equalsOne(value), c.EqualsOne);
        EXPECT_EQ(asText(value), c.AsText);
    }
}

TEST(Conversions, WriteNumbersAsBothPeersDo) {
    const std::pair<double, const char*> cases[] = {{3, "3"}, {-0.0, "0"}, {1.5, "1.5"}, {0.1 + 0.2, "0.30000000000000004"},
                                                    {100000, "100000"}, {2147483648, "2147483648"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(numberText(number), text);
}

TEST(Json, RefusesFaultsAndDeepNesting) {
    EXPECT_NO_THROW(parseJson(std::string(60, '[') + std::string(60, ']')));
    for (const std::string& text : {std::string(), std::string("{\"a\":"), std::string("[1] 2"), std::string("1e999"), std::string("\"\xff\""),
                                    std::string(100, '[') + std::string(100, ']'), std::string(1000000, '[')})
        EXPECT_THROW(parseJson(text), cGameError) << text.substr(0, 20);
}

TEST(Params, AnswerOnlyForWhatIsThere) {
    const cParams params(parseJson(R"({"Damage": 2, "Half": 2.5, "Zero": 0, "Kind": "beast", "Blank": "", "None": null})"));
    EXPECT_EQ(params.GetParameterInteger("Damage", "card 1"), 2);
    EXPECT_EQ(params.GetParameterInteger("Half", "card 1"), 0);
    EXPECT_EQ(params.GetParameterInteger("Kind", "card 1"), 0);
    EXPECT_EQ(params.GetParameterString("Kind", "card 1"), "beast");
    EXPECT_EQ(params.GetParameterString("Damage", "card 1"), "");
    EXPECT_THROW(params.GetParameterInteger("None", "card 1"), cGameError);
    EXPECT_THROW(params.GetParameterString("Blank", "card 1"), cGameError);
    try {
        cParams({{.Key = "Damage", .Number = 2}}).GetParameterInteger("Heal", "card 7");
        FAIL();
    } catch (const cGameError& error) {
        EXPECT_STREQ(error.what(), "Error getting parameter on card 7. Tried to get: 'Heal' current parameters:  'Damage' = 2.");
    }
}
