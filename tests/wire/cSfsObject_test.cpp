#include "bytes.h"
#include "cSfsObject.h"
#include <gtest/gtest.h>

namespace {
cSfsObject everything() {
    return cSfsObject()
        .PutBool("q", true).PutByte("b", -1).PutShort("!", 0x1410).PutInt("a", -70000).PutLong("l", 1ll << 40)
        .PutDouble("d", 0.25).PutText("f", "[\"Zoë\"]").PutIntArray("i", {1, -2, 3})
        .PutObject("o", cSfsObject().PutText("", "")).PutObjects("r", {cSfsObject(), cSfsObject().PutInt("a", 1)});
}

TEST(SfsObject, ComesBackWithItsTypes) {
    cSfsReceiver receiver;
    receiver.Add(encodeSfsMessage(everything()));
    EXPECT_EQ(receiver.Next(), everything());
    EXPECT_EQ(receiver.Next(), std::nullopt);
}

TEST(SfsObject, ReadsWholeNumbersOfAnyWidth) {
    const cSfsObject message = everything();
    EXPECT_EQ(message.GetInt("b"), -1);
    EXPECT_EQ(message.GetInt("!"), 0x1410);
    EXPECT_EQ(message.GetLong("a"), -70000);
    for (const char* key : {"q", "l", "d", "f", "missing"}) EXPECT_THROW(message.GetInt(key), cGameError) << key;
    EXPECT_THROW(message.GetText("a"), cGameError);
}

TEST(SfsReceiver, TakesMessagesInPieces) {
    std::string stream;
    for (int i = 0; i < 20; ++i)
        stream += encodeSfsMessage(cSfsObject().PutInt("n", i).PutText("t", std::string(std::size_t(i) * 10, 'x')));
    for (std::size_t piece : {1, 7, 100, 10000}) {
        cSfsReceiver receiver;
        int next = 0;
        for (std::size_t at = 0; at < stream.size(); at += piece) {
            receiver.Add(std::string_view(stream).substr(at, piece));
            while (const auto message = receiver.Next()) EXPECT_EQ(message->GetInt("n"), next++);
        }
        EXPECT_EQ(next, 20);
    }
}

TEST(SfsReceiver, RefusesGarbage) {
    using namespace std::string_literals;
    std::string deep = "\0\0\0\0"s;
    for (int i = 0; i < 100; ++i) deep = "\0\0\0\1\0\0\0\0\x08"s + deep;
    for (const std::string& content : {""s, "\0\0\0\0x"s, "\0\0\0\1\0\0\0\1a\x0a\0"s, "\0\0\0\1\0\0\0\1a\x06\xff\xff\xff\xff"s,
                                       "\0\0\0\1\0\0\0\1a\x07\x7f\xff\xff\xff"s, "\xff\xff\xff\xff"s, deep}) {
        std::string bytes;
        appendNumber(bytes, std::uint32_t(content.size()));
        cSfsReceiver receiver;
        receiver.Add(bytes + content);
        EXPECT_THROW(receiver.Next(), cWireError) << ::testing::PrintToString(content);
    }
    cSfsReceiver receiver;
    receiver.Add("\x00\x10\x00\x01"s);
    EXPECT_THROW(receiver.Next(), cWireError);          // before the rest of it has come
}
}
