/*
 * Converts between character positions, code points and UTF-8 bytes. Counting and slicing rest on
 * one test, that a byte of the form 10xxxxxx continues a character, and they take the text as it
 * is; Decode is the one that checks it.
 */
#include "utf8.h"
#include <algorithm>

namespace ui {

static bool isFirstByte(char byte) { return (byte & 0xC0) != 0x80; }

std::size_t CountCharacters(std::string_view text) { return std::size_t(std::ranges::count_if(text, isFirstByte)); }

std::size_t ByteOf(std::string_view text, std::size_t character) {
    // The count goes down only at first bytes, because && skips the decrement for the others.
    for (std::size_t at = 0; at < text.size(); ++at)
        if (isFirstByte(text[at]) && character-- == 0) return at;
    return text.size();
}

std::string CharactersBetween(std::string_view text, std::size_t from, std::size_t to) {
    std::size_t first = ByteOf(text, from);
    return std::string(text.substr(first, ByteOf(text, to) - first));
}

std::u32string Decode(std::string_view text) {
    std::u32string characters;
    for (std::size_t at = 0; at < text.size();) {
        auto lead = static_cast<unsigned char>(text[at]);
        std::size_t length = lead < 0x80 ? 1 : lead >= 0xF0 ? 4 : lead >= 0xE0 ? 3 : 2;
        // A continuation byte cannot lead, C0 and C1 could only begin overlong forms, and F5
        // upwards lies past 0x10FFFF.
        if ((lead >= 0x80 && lead < 0xC2) || lead > 0xF4 || at + length > text.size()) break;
        // The mask drops the length bits: for 0xE2, of length 3, 0x7F >> 3 is 0x0F and leaves 2.
        char32_t character = length == 1 ? lead : lead & (0x7Fu >> length);
        auto rest = text.substr(at + 1, length - 1);
        if (std::ranges::any_of(rest, isFirstByte)) break;
        for (char byte : rest) character = character << 6 | (byte & 0x3F);
        bool isSurrogate = character >= 0xD800 && character < 0xE000;
        // The least value that needs each length. E0 80 80 would give 0, which is below 0x800, and
        // so ends the decoding.
        constexpr char32_t SMALLEST[] = {0, 0, 0x80, 0x800, 0x10000};
        if (isSurrogate || character < SMALLEST[length] || character > 0x10FFFF) break;
        characters += character;
        at += length;
    }
    return characters;
}

// The value is not checked here. 0x20AC takes the three-byte branch and becomes E2 82 AC.
void Append(std::string& text, char32_t character) {
    auto rest = [&](int shift) { text += char(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) text += char(character);
    else if (character < 0x800) text += char(0xC0 | character >> 6), rest(0);
    else if (character < 0x10000) text += char(0xE0 | character >> 12), rest(6), rest(0);
    else text += char(0xF0 | character >> 18), rest(12), rest(6), rest(0);
}

}
