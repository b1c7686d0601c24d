#include "bytes.h"
#include "cSfsRoom.h"
#include "cUtils.h"
#include "json.h"
#include <gtest/gtest.h>

namespace {
const cJson& known() {
    static const cJson content = parseJson(readFile(SOURCE_DIR "/tests/wire/messages.json"));
    return content;
}
std::string bytesOf(const cJson& message) {
    const std::string hex = asText(message.at("hex"));
    std::string bytes;
    for (std::size_t i = 0; i < hex.size(); i += 2) bytes += char(std::stoi(hex.substr(i, 2), nullptr, 16));
    return bytes;
}

cSfsObject objectOf(const cJson& entries);
cSfsValue valueOf(const std::string& type, const cJson& value) {
    if (type == "bool") return value.get<bool>();
    if (type == "byte") return value.get<std::int8_t>();
    if (type == "short") return value.get<std::int16_t>();
    if (type == "int") return value.get<std::int32_t>();
    if (type == "long") return value.get<std::int64_t>();
    if (type == "float") return value.get<float>();
    if (type == "double") return value.get<double>();
    if (type == "utf" || type == "text") return value.get<std::string>();
    if (type == "bools") return value.get<std::vector<bool>>();
    if (type == "bytes") {
        std::vector<std::int8_t> bytes;
        for (const int byte : value) bytes.push_back(std::int8_t(byte));
        return bytes;
    }
    if (type == "shorts") return value.get<std::vector<std::int16_t>>();
    if (type == "ints") return value.get<std::vector<std::int32_t>>();
    if (type == "longs") return value.get<std::vector<std::int64_t>>();
    if (type == "floats") return value.get<std::vector<float>>();
    if (type == "doubles") return value.get<std::vector<double>>();
    if (type == "utfs") return value.get<std::vector<std::string>>();
    if (type == "object") return objectOf(value);
    if (type == "null") return {};
    cSfsArray array;
    for (const cJson& entry : value) array.push_back(valueOf(entry[0], entry[1]));
    return array;
}
cSfsObject objectOf(const cJson& entries) {
    cSfsObject object;
    for (const cJson& entry : entries) object.Put(asText(entry[0]), valueOf(entry[1], entry[2]));
    return object;
}

std::vector<cSfsMessage> readAll(const std::string& bytes) {
    cSfsReceiver receiver;
    std::vector<cSfsMessage> messages;
    for (receiver.Add(bytes); auto message = receiver.Next();) messages.push_back(std::move(*message));
    return messages;
}
const cJson& called(const cJson& name) { return *std::ranges::find(known().at("messages"), name, [](const cJson& m) { return m.at("name"); }); }
}

TEST(SfsMessage, SpeaksAsTheOriginalLibraryDoes) {
    for (const cJson& message : known().at("messages")) {
        const std::string bytes = bytesOf(message);
        const cSfsMessage expected{cSfsMessage::eKind(message.at("action")), objectOf(message.at("values"))};
        const std::vector<cSfsMessage> read = readAll(bytes);
        ASSERT_EQ(read.size(), 1u) << message.at("name");
        EXPECT_EQ(read[0].Kind, expected.Kind) << message.at("name");
        EXPECT_EQ(read[0].Data, expected.Data) << message.at("name");
        const bool hasShortTextInLongForm = message.at("name") == "every type";       // read, never written
        if (!hasShortTextInLongForm) EXPECT_TRUE(expected.Encode() == bytes) << message.at("name");
    }
    for (const cJson& message : known().at("accepted")) {
        const std::vector<cSfsMessage> read = readAll(bytesOf(message));
        ASSERT_EQ(read.size(), 1u) << message.at("name");
        EXPECT_EQ(read[0].Data, objectOf(called(message.at("as")).at("values"))) << message.at("name");
    }
    EXPECT_EQ(sfsLoginDigest("0123456789abcdef0123456789abcdef", "secret-token"), objectOf(called("login as player 42 with the token \"secret-token\"").at("values")).GetText("pw"));
}

TEST(SfsMessage, RefusesWhatIsNone) {
    for (const cJson& message : known().at("refused")) EXPECT_THROW(readAll(bytesOf(message)), cWireError) << message.at("name");

    std::string nested(40, '\x11'), deep;                // lists in lists
    for (const char type : nested) deep += std::string{type, 0, 1};
    std::string content = "\x12" + std::string("\0\1\0\1x", 5) + deep + std::string(1, '\0'), packet = "\x80";
    appendNumber(packet, std::uint16_t(content.size()));
    EXPECT_THROW(readAll(packet + content), cWireError);

    const std::string bomb = cSfsMessage::Request("C.p", cSfsObject().PutText("a", std::string(cSfsReceiver::LONGEST_MESSAGE, 'a'))).Encode(0);
    EXPECT_LT(bomb.size(), 10'000u);
    EXPECT_THROW(readAll(bomb), cWireError);
    EXPECT_THROW(readAll(std::string("\x88\x00\x10\x00\x01", 5)), cWireError) << "before the rest of it has come";
}

TEST(SfsMessage, CarriesLongTextsAndPacksLongMessages) {
    for (const std::size_t length : {0, 300, 0x7fff, 0x8000, 0x12345}) {
        const cSfsMessage message = cSfsMessage::Answer("g.a", cSfsObject().PutText("o", std::string(length, 'x')));
        for (const std::size_t threshold : {std::size_t{300}, cSfsMessage::NEVER}) {
            const std::string bytes = message.Encode(threshold);
            EXPECT_EQ(readAll(bytes).at(0).Data, message.Data) << length;
            EXPECT_EQ(bytes.size() < length, threshold == 300 && length >= 300) << length;
        }
    }
    EXPECT_THROW(cSfsMessage::Answer("a.a", cSfsObject().PutIntArray("x", std::vector<int>(0x8000))).Encode(), cGameError);
}

TEST(SfsMessage, ArrivesInPieces) {
    std::string stream;
    for (int i = 0; i < 20; ++i)
        stream += cSfsMessage::Answer("a.a", cSfsObject().PutText("t", std::string(std::size_t(i) * 40, 'x')), i).Encode(i % 2 ? 100 : cSfsMessage::NEVER);
    for (const std::size_t piece : {1, 7, 100, 10000}) {
        cSfsReceiver receiver;
        int next = 0;
        for (std::size_t at = 0; at < stream.size(); at += piece) {
            receiver.Add(std::string_view(stream).substr(at, piece));
            while (const auto message = receiver.Next()) EXPECT_EQ(message->Room(), next++);
        }
        EXPECT_EQ(next, 20);
    }
}

TEST(SfsObject, ReadsWholeNumbersOfAnyWidth) {
    const cSfsObject values = cSfsObject().PutByte("b", -1).PutShort("!", 0x1410).PutInt("a", -70000).PutLong("l", 1ll << 40).PutBool("q", true)
        .PutDouble("d", 0.25).PutText("f", "");
    EXPECT_EQ(values.GetInt("b"), -1);
    EXPECT_EQ(values.GetInt("!"), 0x1410);
    EXPECT_EQ(values.GetLong("a"), -70000);
    for (const char* key : {"q", "l", "d", "f", "missing"}) EXPECT_THROW(values.GetInt(key), cGameError) << key;
    EXPECT_THROW(values.GetText("a"), cGameError);
}

TEST(SfsRoom, KeepsTheTypesOfItsVariables) {
    const cSfsObject variables = cSfsObject().PutInt("LadderId", 3).PutText("c", "Welcome").PutBool("g", true).PutDouble("x", 0.5)
        .PutObject("o", cSfsObject().PutInt("a", 1)).PutArray("r", {1, "two"});
    const cSfsRoom room = cSfsRoom::Read(cSfsRoom{9, 1, "Arena3", "Arena3", variables, 1000}.Encode());
    EXPECT_EQ(room.Variables, variables);
    EXPECT_EQ(room.Name + room.Group + std::to_string(room.Users), "Arena3Arena31");
    EXPECT_EQ(cSfsRoom{.Variables = cSfsObject().PutByte("a", 5)}.Encode().back(), cSfsRoom{.Variables = cSfsObject().PutInt("a", 5)}.Encode().back());
    EXPECT_THROW(cSfsRoom::Read({9, "Arena3"}), cGameError);

    cSfsObject changing = variables;
    applySfsVariables(changing, readSfsVariables(cSfsRoom::EncodeVariables(cSfsObject().PutInt("new", 1).PutText("c", "Changed").Put("x", {}))));
    EXPECT_FALSE(changing.Has("x"));
    EXPECT_EQ(changing.GetText("c"), "Changed");
    EXPECT_EQ(changing.GetInt("new"), 1);
}
