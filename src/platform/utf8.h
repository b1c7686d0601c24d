// Texts are bytes of UTF-8; editors count characters.
#pragma once
#include <cstddef>
#include <string>
#include <string_view>

namespace ui {

std::size_t CountCharacters(std::string_view);
std::size_t ByteOf(std::string_view, std::size_t character);            // its length, for characters past the end
std::string CharactersBetween(std::string_view, std::size_t from, std::size_t to);
std::u32string Decode(std::string_view);                // ends before the first byte that is no UTF-8
void Append(std::string&, char32_t);

}
