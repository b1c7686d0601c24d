// A zip archive in memory. Nothing that it says of itself is trusted.
#pragma once
#include <cstddef>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class cArchive {
public:
    struct cEntry {
        explicit cEntry(std::string_view path, std::size_t size = 0);
        std::string Path;
        std::string Name;                               // between the last "/" and the last "."
        std::string Extension;                          // lower case, without the dot
        std::size_t Size;                               // unpacked
    };
    // Reads the table of contents; throws cGameError when the archive is short, damaged or holds too much.
    explicit cArchive(std::string bytes);
    const std::vector<cEntry>& Entries() const { return mEntries; }
    std::string Read(std::size_t index) const;          // unpacks one entry and checks its sum
    std::string_view Read(std::size_t index, std::string& room) const;  // the same, in `room` only if it does not lie here unpacked
private:
    struct cPlace { std::size_t Offset, PackedSize; bool Deflated; std::uint32_t Sum; };
    std::string mBytes;
    std::vector<cEntry> mEntries;
    std::vector<cPlace> mPlaces;
};
std::map<std::string, std::string> readArchive(const std::filesystem::path& file);     // all that it holds, by name
