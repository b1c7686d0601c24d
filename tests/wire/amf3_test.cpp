#include "amf3.h"
#include "bytes.h"
#include "json.h"
#include <gtest/gtest.h>

using namespace std::string_literals;

namespace {
cJson again(const cJson& value) { return decodeAmf3(encodeAmf3(value)); }

TEST(Amf3, WritesAsThePublicFormatDoes) {
    const std::vector<std::pair<cJson, std::string>> cases{
        {nullptr, "\x01"s},
        {false, "\x02"s},
        {true, "\x03"s},
        {0, "\x04\x00"s},
        {0x7f, "\x04\x7f"s},
        {0x80, "\x04\x81\x00"s},
        {0x3fff, "\x04\xff\x7f"s},
        {0x4000, "\x04\x81\x80\x00"s},
        {0x1fffff, "\x04\xff\xff\x7f"s},
        {0x200000, "\x04\x80\xc0\x80\x00"s},
        {0xfffffff, "\x04\xbf\xff\xff\xff"s},
        {-1, "\x04\xff\xff\xff\xff"s},
        {-0x10000000, "\x04\xc0\x80\x80\x00"s},
        {0x10000000, "\x05\x41\xb0\x00\x00\x00\x00\x00\x00"s},
        {0.5, "\x05\x3f\xe0\x00\x00\x00\x00\x00\x00"s},
        {"", "\x06\x01"s},
        {{"ab", "", "ab"}, "\x09\x07\x01\x06\x05\x61\x62\x06\x01\x06\x00"s},
        {{{"a", 1}}, "\x0a\x0b\x01\x03\x61\x04\x01\x01"s},
        {{{AMF_CLASS, "K"}, {"a", 1}}, "\x0a\x13\x03K\x03\x61\x04\x01"s},
        {{{{"a", 1}}, {{"a", 2}}}, "\x09\x05\x01\x0a\x0b\x01\x03\x61\x04\x01\x01\x0a\x01\x00\x04\x02\x01"s},
    };
    for (const auto& [value, bytes] : cases) {
        EXPECT_EQ(encodeAmf3(value), bytes) << value;
        EXPECT_EQ(decodeAmf3(bytes), value) << value;
    }
}

TEST(Amf3, WholeNumbersStayWhole) {
    const cJson back = again({1400000000, -0x10000001, 3.0, 1e300, 1400000000.25});
    EXPECT_TRUE(back[0].is_number_integer() && back[1].is_number_integer() && back[2].is_number_integer());
    EXPECT_EQ(back, cJson({1400000000, -0x10000001, 3, 1e300, 1400000000.25}));
}

TEST(Amf3, KeepsTypedObjectsApartByClassAndMembers) {
    const cJson value{{{AMF_CLASS, "A"}, {"x", 1}}, {{AMF_CLASS, "B"}, {"x", 2}}, {{AMF_CLASS, "A"}, {"y", 3}},
                      {{AMF_CLASS, "A"}, {"x", {{AMF_CLASS, "A"}, {"x", cJson::object()}}}}};
    EXPECT_EQ(again(value), value);
}

TEST(Amf3, ReadsWhatOthersWrite) {
    const std::vector<std::pair<std::string, cJson>> cases{
        {"\x00"s, nullptr},                                                     // undefined
        {"\x09\x03\x03\x61\x04\x07\x01\x04\x08"s, {{"a", 7}, {"0", 8}}},         // a list whose members have names, too
        {"\x09\x05\x01\x09\x03\x01\x04\x05\x09\x02"s, {{5}, {5}}},               // the second is the first once more
        {"\x0a\x1b\x01\x03\x61\x04\x01\x03\x62\x04\x02\x01"s, {{"a", 1}, {"b", 2}}},  // fixed and further members
    };
    for (const auto& [bytes, value] : cases) EXPECT_EQ(decodeAmf3(bytes), value) << value;
}

TEST(Amf3, RefusesGarbage) {
    std::string deep, doubling = "\x09\x81\x01\x01"s;                           // a list of 64 lists, each twice the one before
    for (int i = 0; i < 100; ++i) deep += "\x09\x03\x01"s;
    doubling += "\x09\x05\x01\x04\x01\x04\x01"s;
    for (char i = 1; i < 60; ++i) doubling += "\x09\x05\x01\x09"s + char(2 * i) + "\x09"s + char(2 * i);
    const std::vector<std::string> cases{
        ""s, "\x04"s, "\x05\x00"s, "\x06\x0b\x61"s, "\x0c\x01"s, "\x04\x01\x04"s,
        "\x06\x00"s, "\x09\x02"s, "\x0a\x05"s,                                  // places that no table has
        "\x09\x03\x01\x09\x00"s,                                                // a list that holds itself
        "\x06\x05\xc0\x80"s, "\x06\x07\xed\xa0\x80"s, "\x06\x03\xff"s,          // not UTF-8
        "\x0a\x0b\x01\x03\x61\x04\x01\x03\x61\x04\x02\x01"s,                    // the same member twice
        "\x0a\x13\x01\x01\x04\x01"s,                                            // a member without a name
        "\x0a\x07\x03\x61"s,                                                    // an object that writes itself
        "\x09\xff\xff\xff\xff\x01"s, deep, doubling,
    };
    for (const std::string& bytes : cases) EXPECT_THROW(decodeAmf3(bytes), cWireError) << ::testing::PrintToString(bytes);
}

TEST(AmfMessage, CarriesCallsAndReplies) {
    const cAmfMessage call{"cQuorvansSyncService.SetPlayerData", "/7", {12, "token", {"text", "text"}, nullptr}};
    const std::string bytes = encodeAmfCall(call);
    EXPECT_EQ(bytes.substr(0, 8), "\x00\x03\x00\x00\x00\x01\x00\x22"s);
    EXPECT_EQ(decodeAmfMessage(bytes).Target, call.Target);
    EXPECT_EQ(decodeAmfMessage(bytes).Response, call.Response);
    EXPECT_EQ(decodeAmfMessage(bytes).Body, call.Body);

    const cJson result{
        {AMF_CLASS, "cServiceResult"}, {"result", "OK"}, {"message", ""}, {"data", cJson::object()}, {"serverTime", 1400000000}};
    std::string reply = encodeAmfReply({"/7/onResult", "null", result});
    EXPECT_EQ(decodeAmfMessage(reply).Body, result);

    reply[1] = 0;                                                               // an older version, a length left open
    const std::size_t length = 6 + 2 + 11 + 2 + 4;
    reply.replace(length, 4, "\xff\xff\xff\xff");
    EXPECT_EQ(decodeAmfMessage(reply).Body, result);
    reply[length] = 0;
    EXPECT_THROW(decodeAmfMessage(reply), cWireError);
    for (std::size_t cut = 0; cut < bytes.size(); ++cut) EXPECT_THROW(decodeAmfMessage(bytes.substr(0, cut)), cWireError);
}
}
