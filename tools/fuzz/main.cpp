// fuzz [SECONDS] [FIRST SEED]: feeds damaged messages to whatever reads them. A reader may refuse one with an error
// of the game's own family; anything else is a fault. Seeds only count up, so the same call shows it again.
#include "Bitmap.h"
#include "ClipFile.h"
#include "amf3.h"
#include "cArchive.h"
#include "cGameError.h"
#include "cSfsMessage.h"
#include "json.h"
#include "cUtils.h"
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <random>

namespace {
struct cTarget {
    const char* Name;
    std::vector<std::string> Samples;
    std::function<void(const std::string& bytes)> Read;
};

void expectSame(const std::string& one, const std::string& other) {
    if (one != other) throw std::logic_error("It is not the same once written and read again");
}

cJson exampleReply() {
    const cJson record{"Mira", 1400000000.5, -1, {{{2, {25, {23, 1}}}}}, {{{0, -1, 0, cJson::array(), 0, false}}}};
    return {{AMF_CLASS, "cServiceResult"}, {"result", "OK"}, {"message", ""}, {"serverTime", 1400000000},
            {"data", {{"playerData", record}, {"mailbox", {{7, 3, {25, 2}}, {8, 3, {26}}}}, {"flags", nullptr}}}};
}

std::filesystem::path site() { return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "site"; }
std::string smallestFile(const std::string& folder) {
    std::string smallest;
    for (const auto& entry : std::filesystem::directory_iterator(site() / folder))
        if (entry.is_regular_file() && (smallest.empty() || entry.file_size() < smallest.size())) smallest = readFile(entry.path());
    return smallest;
}
std::string smallestPacked(const std::string& archive, std::string_view beginning) {
    std::string smallest;
    for (const auto& [name, bytes] : readArchive(site() / archive))
        if (bytes.starts_with(beginning) && (smallest.empty() || bytes.size() < smallest.size())) smallest = bytes;
    return smallest;
}

std::vector<cTarget> targets() {
    const std::string archive = smallestFile("assets/zip");
    const cJson reply = exampleReply();
    const cSfsObject values = cSfsObject().PutInt("a", 1).PutShort("!", 3).PutText("f", reply.dump()).PutIntArray("i", {1, 2, 3}).Put("n", {})
        .PutArray("r", {cSfsObject().PutBool("q", true).PutDouble("d", 0.5), 7, "text", cSfsArray{1.5f}}).Put("t", std::vector<std::string>{"a", "b"});
    const std::string message = cSfsMessage::Request("H.d", values).Encode(), packed = cSfsMessage::Request("H.d", values).Encode(0);
    return {
        {"AMF3 message", {encodeAmfReply({"/1/onResult", "null", reply}), encodeAmfCall({"A.b", "/1", {reply, reply}})},
         [](const std::string& bytes) {
             const std::string value = encodeAmf3(decodeAmfMessage(bytes).Body);
             expectSame(encodeAmf3(decodeAmf3(value)), value);
         }},
        {"game-server message", {message + message, message + packed, packed},
         [](const std::string& bytes) {
             cSfsReceiver receiver;
             for (receiver.Add(bytes); const auto read = receiver.Next();) {
                 cSfsReceiver again;
                 again.Add(read->Encode(0));
                 expectSame(again.Next().value().Encode(), read->Encode());
             }
         }},
        {"archive", {archive.substr(0, 4096), archive},
         [](const std::string& bytes) {
             const cArchive read(bytes);
             for (std::size_t i = 0; i < std::min<std::size_t>(read.Entries().size(), 20); ++i) (void)read.Read(i);
         }},
        {"clip", {smallestFile("assets/swf")}, [](const std::string& bytes) { (void)ui::ClipFile::Decode(bytes)->Frame(0); }},
        {"picture", {smallestPacked("assets/zip/assets_initial.zip", "\x89PNG"), smallestFile("assets/loader/card_sets/alpha")},
         [](const std::string& bytes) { (void)ui::Bitmap::Decode(std::as_bytes(std::span(bytes))); }},
    };
}

std::string damaged(std::string bytes, std::mt19937& random) {
    const auto below = [&](std::size_t end) { return random() % std::max<std::size_t>(end, 1); };
    for (auto changes = 1 + below(4); changes > 0 && !bytes.empty(); --changes) {
        const std::size_t at = below(bytes.size()), length = below(std::min<std::size_t>(16, bytes.size() - at));
        switch (below(5)) {
        case 0: bytes[at] = char(random()); break;
        case 1: bytes[at] = char(bytes[at] ^ 1 << below(8)); break;
        case 2: bytes.erase(at, length); break;
        case 3: bytes.insert(at, bytes.substr(below(bytes.size()), length)); break;
        default: bytes.resize(at);
        }
    }
    return bytes;
}
}

int main(int count, char** arguments) {
    const std::chrono::duration<double> time(count > 1 ? std::atof(arguments[1]) : 10);
    auto seed = std::uint32_t(count > 2 ? std::atol(arguments[2]) : 0);
    const std::vector<cTarget> all = targets();
    std::vector<int> accepted(all.size());
    const auto start = std::chrono::steady_clock::now();
    const std::uint32_t first = seed;
    for (; std::chrono::steady_clock::now() - start < time; ++seed) {
        std::mt19937 random(seed);
        const cTarget& target = all[seed % all.size()];
        const std::string bytes = damaged(target.Samples[random() % target.Samples.size()], random);
        try {
            target.Read(bytes);
            ++accepted[seed % all.size()];
        } catch (const cGameError&) {
        } catch (const std::exception& error) {
            std::printf("Seed %u, %s: %s\n", seed, target.Name, error.what());
            return 1;
        }
    }
    std::printf("%u damaged messages read without a fault.\n", seed - first);
    for (std::size_t i = 0; i < all.size(); ++i) std::printf("  %s: %d still made sense\n", all[i].Name, accepted[i]);
}
