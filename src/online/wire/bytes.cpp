/*
 * Takes a text of a given length off the front of the bytes and refuses it unless it is valid
 * UTF-8.
 */
#include "bytes.h"

namespace {
// Neither overlong forms, nor halves of surrogate pairs, nor anything above U+10FFFF.
bool isUtf8(std::string_view text) {
    while (!text.empty()) {
        const auto first = std::uint8_t(text[0]);
        const int marks = std::countl_one(first);       // none, or as many as there are bytes
        // A single mark belongs to a following byte and cannot begin a character.
        const std::size_t length = marks == 0 ? 1 : marks == 1 || marks > 4 ? 0 : std::size_t(marks);
        if (length == 0 || length > text.size()) return false;
        // Cuts the marks off: c3 a9 leaves 3, then 3 << 6 | 0x29 = 0xe9.
        char32_t code = length == 1 ? first : first & (0x7fu >> length);
        for (std::size_t i = 1; i < length; ++i) {
            if ((text[i] & 0xc0) != 0x80) return false;
            code = code << 6 | (text[i] & 0x3f);
        }
        constexpr char32_t lowest[]{0, 0, 0x80, 0x800, 0x10000};
        // The bytes c0 80 give 0, below the 0x80 that two bytes must reach.
        if (code < lowest[length] || code > 0x10ffff || (code >= 0xd800 && code < 0xe000)) return false;
        text.remove_prefix(length);
    }
    return true;
}
}

std::string cByteReader::Text(std::size_t length) {
    const std::string_view text = Take(length);
    if (!isUtf8(text)) throw cWireError("A message holds a garbled text");
    return std::string(text);
}
