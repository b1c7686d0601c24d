/*
 * Checks how texts are looked up by key and language, and how durations, ranks and function
 * strings are turned into text or taken apart. The fixture sets the global language and then loads
 * a small table through a callback. Since that state outlives a test, English is loaded both
 * before and after each one.
 */
#include "cGlobals.h"
#include "cUtils.h"
#include <gtest/gtest.h>

class Texts : public ::testing::Test {
protected:
    void SetUp() override { Use("eng"); }
    void TearDown() override { Use("eng"); }

    static void Use(const std::string& language) {
        cGlobals::Language = language;
        // The one German name gets a table with a single key; any other name gets the English
        // table, so a lookup can miss in one and hit in the other.
        cGlobals::InitLocalizationData([](const std::string& name) -> std::string {
            if (name == "localizations.id.ger") return "id,key,text\r\n1,hello,Hallo\r\n";
            return "id,key,text\r\n"
                   "1,hello,Hello\r\n"
                   "2,quoted,\"Say \"\"hi\"\", all\"\r\n"
                   "3,lines,\"One\r\nTwo\"\r\n"
                   "4,broken\\n,Up\\nDown\r\n"
                   " , ,\r\n"
                   "5,empty\r\n"
                   "6,age_hours,[value] h\r\n7,time_in_seconds,[seconds] s\r\n"
                   "8,standing_0_suffix,th\r\n9,standing_1_suffix,st\r\n10,standing_2_suffix,nd\r\n11,standing_3_suffix,rd\r\n"
                   "1,hello,Hello!";
        });
    }
};

TEST_F(Texts, ReadQuotedFieldsAndLines) {
    EXPECT_EQ(L("hello"), "Hello!") << "the last of two records holds";
    // Doubled quotes inside a quoted field stay doubled unless the second argument is true.
    EXPECT_EQ(L("quoted"), "Say \"\"hi\"\", all");
    EXPECT_EQ(L("quoted", true), "Say \"hi\", all");
    EXPECT_EQ(L("lines"), "One\nTwo");
    EXPECT_EQ(L("broken\\n"), "Up\nDown");
    EXPECT_EQ(L("empty"), "");
    EXPECT_EQ(L("key"), "[key]") << "the first record names the columns";
}

TEST_F(Texts, FallBackToEnglish) {
    Use("ger");
    EXPECT_EQ(L("hello"), "Hallo");
    EXPECT_EQ(L("lines"), "One\nTwo");
    // L falls back to English, but Lexists answers for the current language alone.
    EXPECT_FALSE(Lexists("lines"));
    Use("eng");
    EXPECT_TRUE(Lexists("lines"));
    Use("ger");
    EXPECT_EQ(L("hello"), "Hallo");
}

TEST_F(Texts, OfDurationsAndRanks) {
    EXPECT_EQ(ConvertSecondsToMSString(6000), "100:00");
    EXPECT_EQ(ConvertSecondsToHMString(59), "59 s");
    EXPECT_EQ(ConvertSecondsToHMString(3660), "01:01");
    EXPECT_EQ(ConvertSecondsToHMSString(48 * 3600 + 5), "48:00:05");
    // 49 hours are 2 days and 1 hour, and the hour is dropped.
    EXPECT_EQ(ConvertSecondsToHMSString(49 * 3600), "2 days");
    EXPECT_EQ(GetTimeDifferenceAsString(86400 + 3661), "01:01:01:01");
    // The result is in UTC, whatever the local time zone.
    EXPECT_EQ(GetIsoFormattedDate(1369420200), "2013-05-24 18:30:00");

    // The last two digits decide first: 111 ends in 11 and takes th, while 122 ends in 22 and
    // takes nd.
    const std::pair<int, const char*> ranks[] = {{1, "1st"}, {2, "2nd"}, {3, "3rd"}, {4, "4th"}, {11, "11th"}, {12, "12th"},
                                                 {13, "13th"}, {21, "21st"}, {111, "111th"}, {122, "122nd"}, {-1, "-1th"}};
    for (const auto& [rank, text] : ranks) EXPECT_EQ(GetRankString(rank), text);
}

TEST_F(Texts, NameFunctionsWithTheirArguments) {
    using cParams = std::vector<std::string>;
    // Arguments are trimmed and inner parentheses kept; without arguments the list holds one empty
    // string.
    const std::tuple<const char*, const char*, cParams> cases[] = {{"HasStars(3)", "HasStars", {"3"}},
                                                                   {"Between( a , (b) )", "Between", {"a", "(b)"}},
                                                                   {"Unlock()", "Unlock", {""}},
                                                                   {"Open(", "Open", {""}},
                                                                   {"Name", "", {""}}};
    for (const auto& [text, name, params] : cases) {
        EXPECT_EQ(SplitFunctionString(text).functionName, name) << text;
        EXPECT_EQ(SplitFunctionString(text).params, params) << text;
    }
}
