/*
 * Reads zip archives that lie whole in memory. The constructor finds the end record, walks the
 * list of entries and checks every place and size, but unpacks nothing. Read relies on those
 * checks: it takes an entry's bytes by index, inflates them if needed and compares their checksum.
 * Faults in the archive end in refuse, which throws cGameError.
 */
#include "cArchive.h"
#include "cGameError.h"
#include <fstream>
#include <algorithm>
#include <zlib.h>

namespace {

constexpr std::size_t MAX_UNPACKED = std::size_t{512} << 20;    // of one archive: the largest pack unpacks to a tenth of it

[[noreturn]] void refuse(const std::string& fault) { throw cGameError("Damaged archive: " + fault); }

// `size` bytes from `offset`, all of which must exist.
std::string_view part(std::string_view bytes, std::size_t offset, std::size_t size) {
    // Subtracts instead of adding, since offset + size could wrap round. Of 100 bytes, offset 90
    // leaves 10, so a size of 20 is refused.
    if (offset > bytes.size() || size > bytes.size() - offset) refuse("it ends too early");
    return bytes.substr(offset, size);
}

// Zip numbers begin with their lowest byte, so the loop runs from the last byte down: 34 12 (hex)
// gives 0x1234. The cast keeps bytes from 0x80 up from turning negative. The record must already
// be long enough, and size at most 4.
std::uint32_t number(std::string_view record, std::size_t offset, std::size_t size) {
    std::uint32_t value = 0;
    for (std::size_t i = size; i-- > 0;) value = value << 8 | static_cast<unsigned char>(record[offset + i]);
    return value;
}

// A record begins with its signature; `size` counts its fixed fields.
std::string_view record(std::string_view bytes, std::size_t offset, std::size_t size, std::string_view signature) {
    const std::string_view found = part(bytes, offset, size);
    if (!found.starts_with(signature)) refuse("a record is missing");
    return found;
}

std::string inflated(std::string_view packed, std::size_t size) {
    std::string content(size, '\0');
    z_stream stream{};
    // The negative window size asks zlib for raw deflate data, as zip stores it, without a zlib
    // header.
    if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) throw std::bad_alloc();
    // zlib declares its input as not const but does not write to it, so the cast does no harm.
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = static_cast<uInt>(packed.size());
    stream.next_out = reinterpret_cast<Bytef*>(content.data());
    stream.avail_out = static_cast<uInt>(size);
    const int result = inflate(&stream, Z_FINISH);
    inflateEnd(&stream);
    // Both tests are needed: the first catches data that is broken or longer than size, the second
    // data that ends before filling it.
    if (result != Z_STREAM_END || stream.avail_out != 0) refuse("an entry does not unpack to its size");
    return content;
}

} // namespace

cArchive::cEntry::cEntry(std::string_view path, std::size_t size) : Path(path), Size(size) {
    const std::size_t slash = path.rfind('/') + 1;              // 0 when there is none
    const std::size_t dot = path.rfind('.');
    // A dot before the last slash belongs to a folder, so "a.b/readme" keeps an empty Name and
    // Extension. "maps/Level.1.JSON" gives "Level.1" and "json".
    if (dot == std::string_view::npos || dot < slash) return;
    Name = path.substr(slash, dot - slash);
    Extension = path.substr(dot + 1);
    for (char& c : Extension) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
}

cArchive::cArchive(std::string bytes) : mBytes(std::move(bytes)) {
    constexpr std::size_t END_SIZE = 22, LISTED_SIZE = 46, LOCAL_SIZE = 30;
    // Searches from the back, because the end record follows all entries. Bytes after its 22 fixed
    // ones are ignored.
    const std::size_t end = mBytes.rfind("PK\5\6");
    if (end == std::string::npos) refuse("its end is missing");
    const std::string_view last = part(mBytes, end, END_SIZE);
    std::size_t offset = number(last, 16, 4), unpacked = 0;

    for (std::uint32_t left = number(last, 10, 2); left > 0; --left) {
        const std::string_view listed = record(mBytes, offset, LISTED_SIZE, "PK\1\2");
        const std::uint32_t method = number(listed, 10, 2);
        const std::size_t packedSize = number(listed, 20, 4), size = number(listed, 24, 4), nameSize = number(listed, 28, 2);
        const std::string_view path = part(mBytes, offset + LISTED_SIZE, nameSize);
        // Steps over the name and two more fields of variable length to the next listed entry.
        // These steps must add up to the position of the end record, which is tested after the
        // loop.
        offset += LISTED_SIZE + nameSize + number(listed, 30, 2) + number(listed, 32, 2);

        const std::size_t start = number(listed, 42, 4);
        const std::string_view local = record(mBytes, start, LOCAL_SIZE, "PK\3\4");
        // The lengths come from the local record, as its extra field may differ from the listed
        // one. The sizes come from the list.
        const std::size_t content = start + LOCAL_SIZE + number(local, 26, 2) + number(local, 28, 2);
        // Called only for its check, so that Read can cut this range out later without another.
        part(mBytes, content, packedSize);

        if (method != 0 && method != Z_DEFLATED) refuse("an entry is packed in an unknown way");
        if (method == 0 && size != packedSize) refuse("an entry has two sizes");
        // Added up from the stated sizes before anything is unpacked, which also limits what
        // inflated will allocate.
        unpacked += size;
        if (unpacked > MAX_UNPACKED) refuse("it holds too much");
        mEntries.emplace_back(path, size);
        // Entry i and place i belong together. An offset, unlike a view, stays right when the
        // archive is copied or moved.
        mPlaces.push_back({content, packedSize, method == Z_DEFLATED, number(listed, 16, 4)});
    }
    if (offset != end) refuse("its list of entries is not complete");
}

std::string cArchive::Read(std::size_t index) const {
    std::string room;
    const std::string_view content = Read(index, room);
    // An unpacked entry already lies in room and is moved out; a stored one is copied from mBytes.
    return content.data() == room.data() ? std::move(room) : std::string(content);
}

// The view lasts only as long as its source: room for a deflated entry, this archive for a stored
// one. An index out of range throws std::out_of_range.
std::string_view cArchive::Read(std::size_t index, std::string& room) const {
    const cPlace& place = mPlaces.at(index);
    std::string_view content = std::string_view(mBytes).substr(place.Offset, place.PackedSize);
    if (place.Deflated) content = room = inflated(content, mEntries[index].Size);
    const auto sum = crc32(0, reinterpret_cast<const Bytef*>(content.data()), static_cast<uInt>(content.size()));
    if (sum != place.Sum) refuse("\"" + mEntries[index].Path + "\" has changed");
    return content;
}

std::map<std::string, std::string> readArchive(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw cGameError("There is no archive " + path.string());
    const cArchive archive(std::string(std::istreambuf_iterator<char>(file), {}));
    std::map<std::string, std::string> files;
    // Folder and extension are dropped from the key, so of "a/x.txt" and "b/x.json" the later one
    // remains, under "x".
    for (std::size_t i = 0; i < archive.Entries().size(); ++i) files[archive.Entries()[i].Name] = archive.Read(i);
    return files;
}
