/*
 * Builds packets from messages and takes them apart again. Encode writes the object, compresses it
 * if it is long enough, and puts flags and size in front; cSfsReceiver goes the other way. The
 * receiver keeps the bytes of an unfinished packet between calls, so its user adds what arrives
 * and then calls Next until it gives none.
 */
#include "cSfsMessage.h"
#include "bytes.h"
#include <boost/uuid/detail/md5.hpp>
#include <zlib.h>

using namespace eSfsKey;

namespace {
enum eFlag : std::uint8_t { IS_PACKET = 0x80, IS_ENCRYPTED = 0x40, IS_COMPRESSED = 0x20, HAS_LONG_SIZE = 0x08 };
constexpr const char *CONTROLLER = "c", *ACTION = "a", *PARAMETERS = "p";
constexpr std::uint8_t OBJECT = 18;

std::string deflated(const std::string& content) {
    // The bound is the most that compression can need, so there is always room; size then holds
    // what was really used.
    uLongf size = compressBound(content.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(content.data()), content.size(), Z_BEST_SPEED);
    packed.resize(size);
    return packed;
}

std::string inflated(std::string_view packed, std::size_t longest) {
    z_stream stream{};
    if (inflateInit(&stream) != Z_OK) throw std::bad_alloc();
    // Frees zlib's state on every way out, the exceptions below included.
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = uInt(packed.size());
    std::string content;
    for (int result = Z_OK; result != Z_STREAM_END;) {
        char part[4096];
        stream.next_out = reinterpret_cast<Bytef*>(part);
        stream.avail_out = sizeof part;
        result = inflate(&stream, Z_NO_FLUSH);
        // Input that stops before the stream's end lands here too, since inflate reports that it
        // cannot go on.
        if (result != Z_OK && result != Z_STREAM_END) throw cWireError("A message is garbled");
        content.append(part, sizeof part - stream.avail_out);
        // Checked after each part, so a small packet that unpacks to very much is stopped at most
        // 4096 bytes past the limit.
        if (content.size() > longest) throw cWireError("A message is too long");
    }
    if (stream.avail_in) throw cWireError("A message does not end where it says");
    return content;
}

cSfsMessage read(std::string_view content) {
    cByteReader in(content);
    if (in.Number<std::uint8_t>() != OBJECT) throw cWireError("A message is no object");
    const cSfsObject message = cSfsObject::Read(in);
    if (in.Left()) throw cWireError("A message does not end where it says");
    try {
        const std::int64_t controller = message.GetLong(CONTROLLER), action = message.GetLong(ACTION);
        // A command must come from controller 1 and all else from controller 0, so action 13 from
        // controller 0 is UNKNOWN. So is 65549, which would turn into 13 if it were cut to 16 bits
        // unchecked.
        const bool isCommand = action == cSfsMessage::COMMAND, isKnown = controller == isCommand && action == std::int16_t(action);
        return {isKnown ? cSfsMessage::eKind(action) : cSfsMessage::UNKNOWN, message.GetObject(PARAMETERS)};
    } catch (const cGameError&) {
        // Makes a missing value the same kind of error as any other malformed message.
        throw cWireError("A message does not say what it is");
    }
}
}

cSfsMessage cSfsMessage::Request(std::string command, cSfsObject parameters, int room) {
    cSfsObject data;
    data.PutText(COMMAND_NAME, std::move(command)).PutInt(ROOM, room).PutObject(DATA, std::move(parameters));
    return {COMMAND, std::move(data)};
}
cSfsMessage cSfsMessage::Answer(std::string command, cSfsObject parameters, int room) {
    cSfsMessage answer = Request(std::move(command), std::move(parameters), room);
    // A request states its room even when it is NO_ROOM; an answer leaves it out, and Room() reads
    // both alike.
    if (room == NO_ROOM) answer.Data.Remove(ROOM);
    return answer;
}

std::string cSfsMessage::Encode(std::size_t compressAbove, std::size_t longest) const {
    std::string content(1, char(OBJECT));
    cSfsObject().PutByte(CONTROLLER, Kind == COMMAND).PutShort(ACTION, Kind).PutObject(PARAMETERS, Data).Append(content);
    // Measured before compression, as the receiver also limits the unpacked size. This is no
    // cWireError, because the message is our own.
    if (content.size() > longest) throw cGameError("A message is longer than the game server takes", {{"kind", int(Kind)}});
    std::uint8_t flags = IS_PACKET;
    if (content.size() > compressAbove) {
        content = deflated(content);
        flags |= IS_COMPRESSED;
    }
    std::string packet;
    // The size after compression decides: 65535 bytes still fit the short form, 65536 need the
    // long one.
    if (content.size() > 0xffff) {
        packet += char(flags | HAS_LONG_SIZE);
        appendNumber(packet, std::uint32_t(content.size()));
    } else {
        packet += char(flags);
        appendNumber(packet, std::uint16_t(content.size()));
    }
    return packet += content;
}

std::string sfsLoginDigest(const std::string& sessionToken, const std::string& loginToken) {
    const std::string text = sessionToken + loginToken;
    boost::uuids::detail::md5 hash;
    hash.process_bytes(text.data(), text.size());
    boost::uuids::detail::md5::digest_type digest;
    hash.get_digest(digest);
    std::string hex;
    for (const unsigned int word : digest)
        for (int shift = 28; shift >= 0; shift -= 4) hex += "0123456789abcdef"[word >> shift & 15];
    return hex;
}

std::optional<cSfsMessage> cSfsReceiver::Next() {
    // Reads from a view and moves mRead only after a whole message, so an early return loses
    // nothing and the next call starts at the flags again. After a cWireError the same bytes are
    // still in front.
    cByteReader in(std::string_view(mBytes).substr(mRead));
    if (!in.Left()) return std::nullopt;
    const auto flags = in.Number<std::uint8_t>();
    if (!(flags & IS_PACKET) || flags & IS_ENCRYPTED) throw cWireError("This is no message");
    const bool isLong = flags & HAS_LONG_SIZE;
    if (in.Left() < (isLong ? 4 : 2)) return std::nullopt;
    const std::size_t length = isLong ? in.Number<std::uint32_t>() : in.Number<std::uint16_t>();
    // Checked before waiting for the content, or a huge stated length would keep the buffer
    // growing.
    if (length > mLongest) throw cWireError("A message is too long");
    if (in.Left() < length) return std::nullopt;

    const std::string_view content = in.Take(length);
    cSfsMessage message = flags & IS_COMPRESSED ? read(inflated(content, mLongest)) : read(content);
    mRead = mBytes.size() - in.Left();
    // With three packets of 100 bytes, the first leaves the buffer alone (100 of 300 read) and the
    // second cuts off 200. The content is a view into mBytes, so this must come after the message
    // is read.
    if (mRead > mBytes.size() / 2) {                    // now and then, lest every short message moves all that follow
        mBytes.erase(0, mRead);
        mRead = 0;
    }
    return message;
}
