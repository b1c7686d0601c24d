// What both codecs share: numbers in network order, and every length checked before it is believed.
#pragma once
#include "cGameError.h"
#include <bit>
#include <concepts>

// Bytes that are no message. What they held is not repeated: it may be a password or a token.
class cWireError : public cGameError {
public:
    using cGameError::cGameError;
};

class cByteReader {
public:
    explicit cByteReader(std::string_view bytes) : mBytes(bytes) {}

    std::size_t Left() const { return mBytes.size(); }
    std::string_view Take(std::size_t length) {
        if (length > mBytes.size()) throw cWireError("A message ends too early");
        const std::string_view taken = mBytes.substr(0, length);
        mBytes.remove_prefix(length);
        return taken;
    }
    template<std::unsigned_integral T> T Number() {
        std::uint64_t number = 0;
        for (char byte : Take(sizeof(T))) number = number << 8 | std::uint8_t(byte);
        return T(number);
    }
    double Double() { return std::bit_cast<double>(Number<std::uint64_t>()); }
    std::string Text(std::size_t length);               // refuses what is not UTF-8

private:
    std::string_view mBytes;
};

template<std::unsigned_integral T> void appendNumber(std::string& bytes, T number) {
    for (int shift = 8 * int(sizeof(T)) - 8; shift >= 0; shift -= 8) bytes += char(std::uint64_t{number} >> shift);
}
inline void appendDouble(std::string& bytes, double number) { appendNumber(bytes, std::bit_cast<std::uint64_t>(number)); }
