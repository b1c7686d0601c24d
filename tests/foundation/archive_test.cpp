#include "cArchive.h"
#include "cGameError.h"
#include "cUtils.h"
#include <gtest/gtest.h>

namespace {
std::string pack() { return readFile(SOURCE_DIR "/tests/foundation/pack.zip"); }

std::size_t unpack(const std::string& bytes) {          // all of it; throws cGameError or nothing at all
    const cArchive archive(bytes);
    std::size_t size = 0;
    for (std::size_t i = 0; i < archive.Entries().size(); ++i) size += archive.Read(i).size();
    return size;
}
} // namespace

TEST(Archive, UnpacksStoredAndDeflatedEntries) {
    const cArchive archive(pack());
    ASSERT_EQ(archive.Entries().size(), 3u);
    EXPECT_EQ(archive.Entries()[0].Name, "");           // a folder
    EXPECT_EQ(archive.Entries()[1].Name, "Wolf.old");
    EXPECT_EQ(archive.Entries()[1].Extension, "png");
    EXPECT_EQ(archive.Read(1), "plain");
    EXPECT_EQ(archive.Read(2).size(), 603u);
    std::string room;
    EXPECT_EQ(archive.Read(1, room), "plain");
    EXPECT_TRUE(room.empty()) << "it is read where it lies";
    EXPECT_EQ(archive.Read(2, room).data(), room.data());
}

TEST(Archive, RefusesWhatIsShortOrChanged) {
    const std::string whole = pack();
    for (std::size_t size = 0; size < whole.size(); ++size) EXPECT_THROW(unpack(whole.substr(0, size)), cGameError) << size;

    for (std::size_t at = 0; at < whole.size(); ++at)
        for (const char change : {'\x01', '\x80', '\xff'}) {
            std::string changed = whole;
            changed[at] = static_cast<char>(changed[at] ^ change);
            try {
                EXPECT_EQ(unpack(changed), unpack(whole)) << "byte " << at;
            } catch (const cGameError&) {}
        }
}

TEST(Base64, GivesEachByteAsACharacter) {
    const std::pair<const char*, const char*> cases[] = {{"YWJj", "abc"}, {"YQ==", "a"}, {"", ""}, {"6Q==", "\u00e9"}};
    for (const auto& [coded, text] : cases) EXPECT_EQ(decrypt(coded), text);
    for (const char* broken : {"YQ", "YQ=", "Y===", "YW Jj", "YQ==YQ=="}) EXPECT_THROW(decrypt(broken), cGameError) << broken;
}
